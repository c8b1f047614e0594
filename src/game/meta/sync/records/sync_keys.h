/*
 * Holds the storage names of the synced records as compile-time strings. A record type takes one
 * as its Kind, as UserPremiumPassData does with PremiumPassDataKey, so the text ties the saved
 * data to its type. Changing a text would leave what is stored under the old one unfound, while
 * renaming a constant touches only code.
 */
#pragma once

namespace game {

// What the cloud keeps each kind of record under.
struct SyncKeys {
    // This text and the next are all lower case, unlike those below; the case is part of the key.
    static constexpr const char* PlayDataKey = "playdata";
    static constexpr const char* WalletDataKey = "walletdata";
    static constexpr const char* DailyRewardDataKey = "dailyRewardData";
    static constexpr const char* PiggyBankDataKey = "piggyBankData";
    static constexpr const char* ZazoviZarerKey = "zazoviZarerData";
    static constexpr const char* VuzezAriroDataKey = "vuzezAriroData";
    static constexpr const char* ZedoZarizDataKey = "zedoZarizData";
    static constexpr const char* RateDataKey = "rateData";
    static constexpr const char* TeamDataKey = "teamData";
    static constexpr const char* NameDataKey = "nameData";
    static constexpr const char* BoosterDataKey = "boosterData";
    static constexpr const char* HeartDataKey = "heartData";
    static constexpr const char* BundleDataKey = "bundleData";
    static constexpr const char* DailySpinDataKey = "dailySpinData";
    static constexpr const char* PicnicBasketDataKey = "picnicBasketData";
    static constexpr const char* DazeziDedaDataKey = "dazeziDedaData";
    static constexpr const char* MetaDataKey = "metaData";
    static constexpr const char* DevadOvizuDataKey = "devadOvizuData";
    static constexpr const char* PremiumPassDataKey = "premiumPassData";
};

}  // namespace game
