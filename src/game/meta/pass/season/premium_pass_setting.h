#pragma once

#include "game/board/progress/level_difficulty_helper.h"
#include "game/meta/pass/season/premium_pass_documents.h"
#include "game/meta/sync/records/premium_pass_user_data.h"

#include <map>
#include <string>

namespace game {

// What a season is called. No template or picture knows it.
struct PremiumPassSeasonalUIData {
    PremiumPassSeasonalUIData(std::string title, std::string colorHexCode);

    std::string ColorTitle() const { return "<color=#" + colorHexCode + ">" + title + "</color>"; }
    // The popups share one font so far, and so one style.
    std::string StyleText(std::string_view /*fontPostfix*/) const { return ColorTitle(); }
    std::string StyleTitleInNormalPopup() const { return StyleText("NormalPopup"); }
    std::string StyleTitleInSpecialPrize() const { return StyleText("SpecialPrize"); }
    std::string StyleTitleInPurchasePopup() const { return StyleText("PurchasePopup"); }

    std::string title, colorHexCode;
};

struct PremiumPassSetting {
    static constexpr int UnlockLevel = 30;
    static constexpr int MaxHeart = 8;

    PremiumPassSetting();

    // The keys for a cleared level.
    std::map<Difficulty, int> deltaCollectDict{
        {Difficulty::NORMAL, 1}, {Difficulty::HARD, 3}, {Difficulty::SUPER_HARD, 5}};
    std::map<SeasonType, PremiumPassSeasonalUIData> seasonalUIData{
        {SeasonType::None, {"Rovudir Ovuz", "ffd200"}}};
    // A period's number is its place here, from 1. Where two overlap, the later one holds.
    std::vector<PremiumPassData> allSeasonData;
};

}  // namespace game
