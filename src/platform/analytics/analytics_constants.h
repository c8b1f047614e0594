/*
 * Gives the rest of the program one place for the texts that leave it as event and parameter
 * names, together with the default destination mask and a level limit. The code only declares
 * constants: it has no state, no order of calls and no object to create. The nested structs group
 * the names by their receiver or purpose, so one constant name can stand for different texts, and
 * the struct in front of it decides which is sent. Changing a text starts a new event or parameter
 * at the receiver, while data under the old name stays there.
 */
#pragma once

#include "platform/analytics/analytics_type.h"

namespace platform {

// The names of events and parameters that the services know.
struct AnalyticsConstants {
    // The overloads of LogEvent that take no mask use this one. The hub compares it with the type
    // of each sender and skips a sender that it does not select, so one of a third type gets an
    // event only when the caller names that type. The union has to remain a constant expression,
    // or the constexpr no longer compiles.
    static constexpr ANALYTICS_TYPE DEFAULT_ANALYTICS_TYPE =
        ANALYTICS_TYPE::QUIVEL | ANALYTICS_TYPE::FIREBASE;
    // Up to this level, entering and clearing are events of their own.
    static constexpr int MAX_FUNNEL_LEVEL = 5;

    // This text is separate from AEO_Events::SESSION, which is "AEO_SESS". Counting one at the
    // receiver says nothing about the other.
    static constexpr const char* SESSION_EVENT = "session";
    static constexpr const char* AGREED_AD_TARGETING = "agreed_ad_targeting";
    static constexpr const char* AGREED_TOS = "agreed_tos";
    // AnalyticsHelper logs this with four values, the status and three pieces of text, and to
    // FIREBASE alone instead of the default mask.
    static constexpr const char* ACCOUNT_DELETION = "account_deletion";
    static constexpr const char* ENTER_LEVEL = "enter_level";
    static constexpr const char* CLEARED_LEVEL = "cleared_level";
    static constexpr const char* VID = "vid";
    static constexpr const char* IV = "iv";
    static constexpr const char* IT = "it";
    static constexpr const char* V = "v";

    // The keys of the action events.
    struct AEO_Events {
        // The constant's name does not appear in its text, so search for "AEO_SKAN" when tracing a
        // received event back to the code.
        static constexpr const char* FIRSTDAY_PLAY_TIME = "AEO_SKAN";
        static constexpr const char* PLAY_TIME = "AEO_PTIME";
        static constexpr const char* SESSION = "AEO_SESS";
        static constexpr const char* CLEAR_LEVEL = "AEO_LEVEL";
        static constexpr const char* CONTINUE = "AEO_CONT";
        static constexpr const char* INTERSTITIAL = "AEO_INADS";
        static constexpr const char* VIDEO = "AEO_RVADS";
        // The narrower purchase keys further down are not extensions of this text:
        // "AEO_PREMIUMPASS_PURCHASE" does not begin with "AEO_PURCHASE". A filter by prefix misses
        // them, yet it does catch "AEO_PURCHASE_CV30".
        static constexpr const char* PURCHASE = "AEO_PURCHASE";
        // This text and the next, "AEO_GETC" and "AEO_USEC", have the same type and length.
        // Swapping the constants compiles and shows up only in the reported data.
        static constexpr const char* GAIN_COIN_PRICE = "AEO_GETC";
        static constexpr const char* USE_COIN_PRICE = "AEO_USEC";
        static constexpr const char* PREMIUMPASS_PURCHASE = "AEO_PREMIUMPASS_PURCHASE";
        static constexpr const char* STARTER_BUNDLE_PURCHASE = "AEO_STARTER_BUNDLE_PURCHASE";
        static constexpr const char* NEW_HARD_LEVEL_BUNDLE_PURCHASE = "AEO_NEW_HARD_LEVEL_BUNDLE_PURCHASE";
        // A C++ name cannot begin with a digit, so the constant leads with COINS while the text
        // keeps 500 in front.
        static constexpr const char* COINS_500_PURCHASE = "AEO_500_COINS_PURCHASE";
        // Like the first-day key and the four special purchases above, this key has no partner in
        // AEO_CV30_Events. Code that pairs the two structs must allow for keys without one.
        static constexpr const char* USE_ITEM = "AEO_USE_ITEM";
    };

    // The keys of the boundary events that watch them.
    struct AEO_CV30_Events {
        // Each text in this struct is the key of the same constant in AEO_Events with "_CV30"
        // added: "AEO_PTIME" becomes "AEO_PTIME_CV30". Nothing derives one from the other, so a
        // changed key has to be changed in both structs. As the constants have equal names, a
        // wrong struct in front still compiles.
        static constexpr const char* PLAY_TIME = "AEO_PTIME_CV30";
        static constexpr const char* SESSION = "AEO_SESS_CV30";
        static constexpr const char* CLEAR_LEVEL = "AEO_LEVEL_CV30";
        static constexpr const char* CONTINUE = "AEO_CONT_CV30";
        static constexpr const char* INTERSTITIAL = "AEO_INADS_CV30";
        static constexpr const char* VIDEO = "AEO_RVADS_CV30";
        static constexpr const char* PURCHASE = "AEO_PURCHASE_CV30";
        static constexpr const char* GAIN_COIN_PRICE = "AEO_GETC_CV30";
        static constexpr const char* USE_COIN_PRICE = "AEO_USEC_CV30";
    };

    // Of the store.
    struct IAP_Events {
        static constexpr const char* USE = "Tillward_Use";
        static constexpr const char* BUY = "Tillward_Buy";
        static constexpr const char* EARN = "Tillward_Earn";
        static constexpr const char* PREPARE_STORE = "Tillward_PrepareStore";
        // This is the same text as FirRecommendEvents::PURCHASE, so a receiver cannot tell which
        // constant was used. Compare such names as strings: comparing the pointers tests
        // addresses, and equal literals need not share one.
        static constexpr const char* PURCHASE = "purchase";
        static constexpr const char* RESTORE = "Tillward_Restore";
        // This name and "purchase" lack the prefix that the other store names share, so a filter
        // on that prefix leaves both out.
        static constexpr const char* INITIALIZED = "IAPHelper_Initialized";
    };

    // Of the attribution service.
    struct AFInAppEvents {
        // Event names and parameter keys stand together in this struct and have the same type. The
        // compiler therefore accepts a key such as "af_revenue" where an event name is meant, and
        // the caller has to pick the right kind.
        static constexpr const char* LEVEL_ACHIEVED = "af_level_achieved";
        static constexpr const char* ADD_PAYMENT_INFO = "af_add_payment_info";
        static constexpr const char* ADD_TO_CART = "af_add_to_cart";
        static constexpr const char* ADD_TO_WISH_LIST = "af_add_to_wishlist";
        static constexpr const char* COMPLETE_REGISTRATION = "af_complete_registration";
        // The text cannot be made from the other service's name by adding "af_": that one is
        // "tutorial_complete", this one ends in "completion". Look up both when reporting to both.
        static constexpr const char* TUTORIAL_COMPLETION = "af_tutorial_completion";
        static constexpr const char* INITIATED_CHECKOUT = "af_initiated_checkout";
        static constexpr const char* PURCHASE = "af_purchase";
        static constexpr const char* RATE = "af_rate";
        static constexpr const char* SEARCH = "af_search";
        static constexpr const char* SPENT_CREDIT = "af_spent_credits";
        static constexpr const char* ACHIEVEMENT_UNLOCKED = "af_achievement_unlocked";
        static constexpr const char* CONTENT_VIEW = "af_content_view";
        static constexpr const char* TRAVEL_BOOKING = "af_travel_booking";
        static constexpr const char* SHARE = "af_share";
        static constexpr const char* INVITE = "af_invite";
        static constexpr const char* LOGIN = "af_login";
        static constexpr const char* RE_ENGAGE = "af_re_engage";
        static constexpr const char* UPDATE = "af_update";
        static constexpr const char* OPENED_FROM_PUSH_NOTIFICATION = "af_opened_from_push_notification";
        static constexpr const char* LOCATION_CHANGED = "af_location_changed";
        static constexpr const char* LOCATION_COORDINATES = "af_location_coordinates";
        static constexpr const char* ORDER_ID = "af_order_id";
        static constexpr const char* LEVEL_CLEAR = "af_level_clear";
        // The level is part of the name here, so this is an event of its own beside
        // "af_level_clear" and not a value of it.
        static constexpr const char* LEVEL3_CLEAR = "af_level3_clear";
        // This has no "af_" in front, and it also differs from "ad_impression", the name in
        // FirRecommendEvents.
        static constexpr const char* IMPRESSION = "impression";
        static constexpr const char* AD_CLICKED = "af_ad_clicked";
        static constexpr const char* LEVEL = "af_level";
        static constexpr const char* SCORE = "af_score";
        static constexpr const char* SUCCESS = "af_success";
        static constexpr const char* PRICE = "af_price";
        static constexpr const char* CONTENT_TYPE = "af_content_type";
        static constexpr const char* CONTENT_ID = "af_content_id";
        static constexpr const char* CONTENT_LIST = "af_content_list";
        static constexpr const char* CURRENCY = "af_currency";
        static constexpr const char* QUANTITY = "af_quantity";
        static constexpr const char* REGSITRATION_METHOD = "af_registration_method";
        static constexpr const char* PAYMENT_INFO_AVAILIBLE = "af_payment_info_available";
        static constexpr const char* MAX_RATING_VALUE = "af_max_rating_value";
        static constexpr const char* RATING_VALUE = "af_rating_value";
        static constexpr const char* SEARCH_STRING = "af_search_string";
        static constexpr const char* DATE_A = "af_date_a";
        static constexpr const char* DATE_B = "af_date_b";
        static constexpr const char* DESTINATION_A = "af_destination_a";
        static constexpr const char* DESTINATION_B = "af_destination_b";
        static constexpr const char* DESCRIPTION = "af_description";
        static constexpr const char* CLASS = "af_class";
        static constexpr const char* EVENT_START = "af_event_start";
        static constexpr const char* EVENT_END = "af_event_end";
        // The texts of the two coordinates are shortened, to "af_lat" and "af_long", and cannot be
        // guessed from the constants.
        static constexpr const char* LATITUDE = "af_lat";
        static constexpr const char* LONGTITUDE = "af_long";
        static constexpr const char* CUSTOMER_USER_ID = "af_customer_user_id";
        static constexpr const char* VALIDATED = "af_validated";
        static constexpr const char* REVENUE = "af_revenue";
        static constexpr const char* RECEIPT_ID = "af_receipt_id";
        // The ten numbered keys run from 1 to 10 and say nothing about their content, so the code
        // that fills one and whoever reads the report must agree on its meaning. Sorted as text,
        // "af_param_10" comes before "af_param_2".
        static constexpr const char* PARAM_1 = "af_param_1";
        static constexpr const char* PARAM_2 = "af_param_2";
        static constexpr const char* PARAM_3 = "af_param_3";
        static constexpr const char* PARAM_4 = "af_param_4";
        static constexpr const char* PARAM_5 = "af_param_5";
        static constexpr const char* PARAM_6 = "af_param_6";
        static constexpr const char* PARAM_7 = "af_param_7";
        static constexpr const char* PARAM_8 = "af_param_8";
        static constexpr const char* PARAM_9 = "af_param_9";
        static constexpr const char* PARAM_10 = "af_param_10";
        static constexpr const char* TOTAL_CLEAR_COUNT = "af_total_clear_count";
        // From here to the end of the struct the texts begin with "ad_" and not "af_". The
        // constants do not show this: TYPE is "ad_type", whereas CONTENT_TYPE above is
        // "af_content_type".
        static constexpr const char* TYPE = "ad_type";
        static constexpr const char* NETWORK = "ad_network";
        static constexpr const char* ZONE = "ad_zone";
        static constexpr const char* STATUS = "ad_status";
        static constexpr const char* DELAY = "ad_delay";
    };

    // Those that the analytics service recommends.
    struct FirRecommendEvents {
        // The service recognises a recommended event by its exact name. A text that differs by one
        // character is still accepted, but it counts as a custom event.
        static constexpr const char* AD_IMPRESSION = "ad_impression";
        static constexpr const char* EARN_VIRTUAL_CURRENCY = "earn_virtual_currency";
        static constexpr const char* JOIN_GROUP = "join_group";
        static constexpr const char* LOGIN = "login";
        static constexpr const char* PURCHASE = "purchase";
        static constexpr const char* REFUND = "refund";
        static constexpr const char* SEARCH = "search";
        static constexpr const char* SELECT_CONTENT = "select_content";
        static constexpr const char* SHARE = "share";
        static constexpr const char* SIGN_UP = "sign_up";
        static constexpr const char* SPEND_VIRTUAL_CURRENCY = "spend_virtual_currency";
        static constexpr const char* TUTORIAL_BEGIN = "tutorial_begin";
        static constexpr const char* TUTORIAL_COMPLETE = "tutorial_complete";
        static constexpr const char* ADD_PAYMENT_INFO = "add_payment_info";
        static constexpr const char* ADD_SHIPPING_INFO = "add_shipping_info";
        static constexpr const char* ADD_TO_CART = "add_to_cart";
        static constexpr const char* ADD_TO_WISHLIST = "add_to_wishlist";
        static constexpr const char* BEGIN_CHECKOUT = "begin_checkout";
        static constexpr const char* GENERATE_LEAD = "generate_lead";
        static constexpr const char* REMOVE_FROM_CART = "remove_from_cart";
        static constexpr const char* SELECT_ITEM = "select_item";
        static constexpr const char* SELECT_PROMOTION = "select_promotion";
        static constexpr const char* VIEW_CART = "view_cart";
        static constexpr const char* VIEW_ITEM = "view_item";
        static constexpr const char* VIEW_ITEM_LIST = "view_item_list";
        static constexpr const char* VIEW_PROMOTION = "view_promotion";
        // These level names are independent of ENTER_LEVEL and CLEARED_LEVEL, whose texts are
        // "enter_level" and "cleared_level". An event logged under one set does not appear under
        // the other.
        static constexpr const char* LEVEL_END = "level_end";
        static constexpr const char* LEVEL_START = "level_start";
        static constexpr const char* LEVEL_UP = "level_up";
        static constexpr const char* POST_SCORE = "post_score";
        static constexpr const char* UNLOCK_ACHIEVEMENT = "unlock_achievement";
    };
};

}  // namespace platform
