/*
 * Translates a tutorial step between its stored form, with plain numbers and flags, and its played
 * form, with optionals and a list of mask variants. Reading checks the numbers through UpTo, which
 * throws for one out of range. Writing flattens the masks by kind, so their order in a step may
 * differ after a round trip.
 */
#include "game/meta/tutorials/level/tutorial_converter.h"

#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

// The range runs from 0 to the last enumerator that the caller names, so an enumerator added after
// it is refused until the callers change. With a last value of 2, a stored 3 throws "is 3,
// expected 0 to 2" after the field's name.
template <typename Enum, typename Stored>
Enum UpTo(Enum last, Stored stored, const char* field) {
    const int number = static_cast<int>(stored);
    if (number < 0 || number > static_cast<int>(last))
        throw std::out_of_range(
            fmt::format("{} is {}, expected 0 to {}", field, number, static_cast<int>(last)));
    return static_cast<Enum>(number);
}

std::optional<TutorialAnimInfo> AnimationOf(const TutorialInfoData& data) {
    const TutoAnimType type = UpTo(TutoAnimType::None, data.animType, "animType");
    // None is the highest number that passes the check, and it means that the step has no
    // animation.
    if (type == TutoAnimType::None) return std::nullopt;
    // A booster number of 0 puts the animation at the stored cell; with another one the cell is
    // left empty.
    if (data.animBoosterType == 0) return TutorialAnimInfo{.animType = type, .cell = data.animPosition};
    return TutorialAnimInfo{
        .animType = type, .boosterType = UpTo(BoosterType::SHUFFLE, data.animBoosterType, "animBoosterType")};
}

// The board's mask goes first, then the boosters', then the goal's, so FirstMask sees them in that
// order.
std::vector<MaskInfo> MasksOf(const TutorialInfoData& data) {
    using enum MaskType;
    std::vector<MaskInfo> masks;
    const MaskType onBoard = UpTo(NotInteractable, data.boardMaskType, "boardMaskType");
    if (onBoard == Interactable) masks.push_back(TileMaskInteractableInfo{{data.boardMaskCoordinates}});
    if (onBoard == NotInteractable) masks.push_back(TileMaskNotInteractableInfo{{data.boardMaskCoordinates}});
    for (const TutorialInfoData::BoosterMask& stored : data.boosterMasks) {
        // The number is checked whatever the mask type is, so a bad one throws even where no mask
        // would be added.
        const BoosterType booster = UpTo(BoosterType::SHUFFLE, stored.boosterType, "boosterType");
        if (stored.maskType == Interactable) masks.push_back(BoosterActiveMaskInfo{{booster}});
        if (stored.maskType == NotInteractable) masks.push_back(BoosterNotActiveMaskInfo{{booster}});
    }
    if (data.isOnMissionMask) masks.push_back(MissionMaskInfo{});
    return masks;
}

template <typename Kind>
void StoreBoosterMasks(const TutorialInfo& info, MaskType maskType, TutorialInfoData& data) {
    for (const MaskInfo& mask : info.maskInfos) {
        if (const Kind* const button = MaskAs<Kind>(mask))
            data.boosterMasks.push_back({maskType, static_cast<int>(button->boosterType)});
    }
}

}  // namespace

TutorialInfo TutorialConverter::ConvertData2Info(const TutorialInfoData& data) {
    // The stored trigger is kept, not derived from the masks. Braces evaluate from left to right,
    // so with several bad numbers the trigger's is the one reported.
    return {data.description, UpTo(TutorialTrigger::CLICK_SKIP, data.continueTrigger, "continueTrigger"),
            UpTo(TutorialTextPos::BOTTOM_CLOSE, data.textPos, "textPos"), AnimationOf(data), MasksOf(data)};
}

TutorialInfoData TutorialConverter::ConvertInfo2Data(const TutorialInfo& info) {
    TutorialInfoData data;
    data.description = info.description;
    data.textPos = info.textPos;
    data.continueTrigger = info.continueTrigger;

    // A step without an animation is stored with the type None, which AnimationOf reads back as no
    // animation.
    const TutorialAnimInfo animation = info.tutorialAnimInfo.value_or(TutorialAnimInfo{TutoAnimType::None});
    data.animType = animation.animType;
    data.animPosition = animation.cell.value_or(TutorialCell());
    data.animBoosterType = static_cast<int>(animation.boosterType);

    // If a step has both kinds of board mask, the tappable one is stored, whichever comes first.
    if (const auto* const tappable = info.FirstMask<TileMaskInteractableInfo>()) {
        data.boardMaskType = MaskType::Interactable;
        data.boardMaskCoordinates = tappable->maskedTileCoords;
    } else if (const auto* const shown = info.FirstMask<TileMaskNotInteractableInfo>()) {
        data.boardMaskType = MaskType::NotInteractable;
        data.boardMaskCoordinates = shown->maskedTileCoords;
    }
    // All active buttons are written before the inactive ones, so a step that lists an inactive
    // one first comes back in the other order.
    StoreBoosterMasks<BoosterActiveMaskInfo>(info, MaskType::Interactable, data);
    StoreBoosterMasks<BoosterNotActiveMaskInfo>(info, MaskType::NotInteractable, data);
    data.isOnMissionMask = info.FirstMask<MissionMaskInfo>() != nullptr;
    return data;
}

}  // namespace game
