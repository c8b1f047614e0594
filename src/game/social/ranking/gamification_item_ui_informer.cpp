/*
 * Holds the two looks of a ranked row, one for the player's own and one for all others, and draws
 * a rank as a medal, a number or a dash. The looks store only names; sprites are fetched from the
 * cache when Bg or InnerBg is called.
 */
#include "game/social/ranking/gamification_item_ui_informer.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

using namespace engine;
using resources::SpriteCacheHelper;

const GamificationItemUIInfo GamificationItemUIInformer::Me{
    .bgName = "popup_chat_me",
    .innerBgName = "team_myteaminfo_list_bg_scale",
    .mainOutlineTextMaterialName = "Display SDF - Outline-205307",
    .subOutlineTextMaterialName = "Display SDF - Outline-205307",
    .mainTextColor = *ParseColor("#ffffff"),
    .subTextColor = *ParseColor("#226c00"),
};

const GamificationItemUIInfo GamificationItemUIInformer::Other{
    .bgName = "popup_inbox",
    .innerBgName = "team_teaminfo_list_bg_scale",
    .mainOutlineTextMaterialName = "Display SDF - Popup",
    .subOutlineTextMaterialName = "Display SDF - Outline-6b3b00",
    .mainTextColor = *ParseColor("#6a3802"),
    .subTextColor = *ParseColor("#9b5f1d"),
};

SpriteRef GamificationItemUIInfo::Bg() const {
    return SpriteCacheHelper::Get(bgName);
}

SpriteRef GamificationItemUIInfo::InnerBg() const {
    return SpriteCacheHelper::Get(innerBgName);
}

void GamificationItemUIInformer::SetRank(Image& rankBadge, TextLabel& rankText, int rank, int maximum,
                                         Medals medals) {
    // With medals hidden, ranks 1 to 3 fall through to the plain number.
    const bool hasMedal = medals == Medals::Shown && rank >= 1 && rank <= 3;
    // Set for every rank, so that a reused row loses the medal of its former player.
    rankBadge.Object().SetActive(hasMedal);
    if (rank < 1) return rankText.SetText("-");
    if (hasMedal) {
        rankBadge.SetSprite(SpriteCacheHelper::Get(fmt::format("badge_medal_{}", rank)));
        return rankText.SetText("");
    }
    // With a maximum of 100, rank 100 gives "100" and rank 101 gives "100+". Without the test for
    // noMaximum, which is -1, rank 7 would read "-1+".
    const bool isBeyond = maximum != noMaximum && rank > maximum;
    rankText.SetText(isBeyond ? fmt::format("{}+", maximum) : std::to_string(rank));
}

}  // namespace game
