#pragma once

#include "engine/graphics/geometry.h"
#include "game/board/match/booster_type.h"
#include "game/play/records/tutorial_data.h"

#include <optional>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

// A level's tutorial as it is played. The table holds it as TutorialData.

namespace game {

// -- what a step lifts above the dimming

struct BoardMaskInfo {
    std::vector<TutorialCell> maskedTileCoords;  // none stands for the cells of the special pieces
};
// The only cells that can be tapped.
struct TileMaskInteractableInfo : BoardMaskInfo {};
struct TileMaskNotInteractableInfo : BoardMaskInfo {};
struct TileSideMaskInfo : BoardMaskInfo {
    enum class Side { Up, Right, Down, Left };
    Side side = Side::Up;
};

struct BoosterMaskInfo {
    BoosterType boosterType = BoosterType::NONE;
};
// The step waits for a tap on it.
struct BoosterActiveMaskInfo : BoosterMaskInfo {};
struct BoosterNotActiveMaskInfo : BoosterMaskInfo {};

// The goal panel.
struct MissionMaskInfo {};

using MaskInfo = std::variant<TileMaskInteractableInfo, TileMaskNotInteractableInfo, TileSideMaskInfo,
                              BoosterActiveMaskInfo, BoosterNotActiveMaskInfo, MissionMaskInfo>;

// None unless the mask is of that kind, or of one derived from it.
template <typename Kind, typename Mask>
auto* MaskAs(Mask& mask) {
    using Found = std::conditional_t<std::is_const_v<Mask>, const Kind, Kind>;
    return std::visit(
        []<typename Held>(Held& held) -> Found* {
            if constexpr (std::is_base_of_v<Kind, Held>) return &held;
            return nullptr;
        },
        mask);
}

// The hand or the arrow: at the booster's button if it has one, else at the cell, else at the position.
struct TutorialAnimInfo {
    TutoAnimType animType = TutoAnimType::HandClick;
    engine::Vec3 animRootPos = {};
    std::optional<TutorialCell> cell = {};
    BoosterType boosterType = BoosterType::NONE;
};

// One step.
struct TutorialInfo {
    TutorialInfo(std::string description, TutorialTrigger continueTrigger, TutorialTextPos textPos,
                 std::optional<TutorialAnimInfo> animation, std::vector<MaskInfo> masks);
    // The trigger follows from the first mask.
    TutorialInfo(std::string description, TutorialTextPos textPos, std::optional<TutorialAnimInfo> animation,
                 std::vector<MaskInfo> masks);

    // None when it has no mask of that kind.
    template <typename Kind>
    const Kind* FirstMask() const {
        for (const MaskInfo& mask : maskInfos) {
            if (const Kind* const found = MaskAs<Kind>(mask)) return found;
        }
        return nullptr;
    }
    std::optional<TutorialCell> AnimationCell() const {
        return tutorialAnimInfo ? tutorialAnimInfo->cell : std::nullopt;
    }

    std::string description;
    std::vector<MaskInfo> maskInfos;
    TutorialTextPos textPos;
    std::optional<TutorialAnimInfo> tutorialAnimInfo;
    TutorialTrigger continueTrigger;
};

struct Tutorial {
    using Type = TutorialData::Type;

    int levelIndex = 0;  // counts from 1
    Type type = Type::PLAY;
    std::vector<TutorialInfo> tutorialInfos;
};

}  // namespace game
