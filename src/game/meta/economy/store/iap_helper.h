#pragma once

#include "engine/core/moment.h"

#include <string>

namespace game {

class ShopItem;

enum class StorePage { Details, Review };

// What the game has to do with the phone's store: its prices, its pages, and whether the player has paid.
class IAPHelper {
public:
    // Gives each shop item the price of its product. False when a product has no shop item; those after it
    // keep their prices.
    static bool UpdateServerPrices();
    // These two last until the program ends.
    static void DisableCashPurchase();
    static void DisableShopItemByPriceID(const std::string& priceId);

    // The page of the app that the parameter names; without one, this game's.
    static void OpenStore(const std::string& storeParameter = "", StorePage page = StorePage::Details);
    static void SearchStore(const std::string& keyword);

    // Gives the packages, marks the player as a payer and counts the purchase, all in one write.
    static void GrantPurchase(const ShopItem& item);

    // Once at start-up.
    static void InitIsRich();
    // Has paid, owns something for good, or the control centre says so.
    static bool IsRich();
    static void SetIsRich(bool isRich);
    // In UTC; "never" until the first purchase.
    static engine::Moment FirstRichDateTime();
    // As it was at start-up.
    static bool IsRichOver24Hours();
    // Adds the catalogue's price, in whole dollars, to the platform's totals.
    static void SetPurchasedUserProperty(const ShopItem& item);
};

}  // namespace game
