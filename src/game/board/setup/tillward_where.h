/*
 * Gives each place one fixed spelling, as compile-time text that callers read straight from the
 * type. The struct keeps no state and has no methods. Every constant is a finished label except
 * the last, which is a pattern whose {0} has to be filled in before the text is of use.
 */
#pragma once

namespace game {

// Where in the game something was bought, earned or watched, as the logs call it.
struct TillwardWhere {
    static constexpr const char* Initial = "initial";
    static constexpr const char* Shop = "shop";
    static constexpr const char* ShopBooster = "shop_booster";
    // The text can differ from the constant's name, here and for FreeBoosterAd and RemindBoosterAd
    // among others, so look for the value when matching log entries.
    static constexpr const char* ShopHeart = "life";
    static constexpr const char* MainScene = "mainscene";
    static constexpr const char* PlayScene = "playscene";
    static constexpr const char* FreeBoosterAd = "fail";
    static constexpr const char* RemindBoosterAd = "remind";
    static constexpr const char* Continue = "continue";
    static constexpr const char* DailyReward = "daily_reward";
    static constexpr const char* ZazoviZarer = "event_zazovizarer";
    static constexpr const char* VuzezAriro = "event_vuzezariro";
    static constexpr const char* ZedoZariz = "event_zedozariz";
    static constexpr const char* PiggyBank = "piggybank";
    static constexpr const char* DailySpin = "daily_spin";
    static constexpr const char* DazeziDeda = "event_dazezideda";
    static constexpr const char* PremiumPassReward = "event_premiumpass";
    static constexpr const char* DevadOvizu = "event_devadovizu";
    static constexpr const char* TeamSceneFirstJoin = "teamscene_firstjoin";
    static constexpr const char* TeamSceneHelp = "teamscene_help";
    static constexpr const char* TeamSceneRecvHelp = "teamscene_recvhelp";
    static constexpr const char* TeamSceneCreate = "teamscene_create";
    static constexpr const char* MetaReward = "meta_reward";
    // With the bundle that the banner offers.
    static constexpr const char* BannerFormat = "banner_{0}";
};

}  // namespace game
