#pragma once

#include "game/social/race/service/vantrell_race_data.h"

namespace engine {
class Image;
class SortingGroup;
class TextLabel;
}  // namespace engine

namespace game {

// The player's parts are blue, those of his rivals orange.
struct RacerLook {
    static const RacerLook& Of(const vantrell::VantrellItemData& racer);

    // "txtbox" gives "txtbox_me_devadovizu".
    std::string SpriteName(std::string_view part) const;
    void DrawNameTag(engine::Image& tag, engine::TextLabel& label, const std::string& name) const;

    const char *owner, *nameMaterial, *laneScoreColor, *bannerScoreColor;
};

// So many orders above the popup that the group is part of.
void LiftAbovePopup(engine::SortingGroup& group, int by);

}  // namespace game
