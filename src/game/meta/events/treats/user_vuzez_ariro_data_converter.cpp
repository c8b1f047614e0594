/*
 * Copies the treat event into its sync record and back. The base handles what all collect events
 * share, through Manager(); the index, tutorials, step states and reset flag are added here. Write
 * replaces the state of every step, even when the record has none.
 */
#include "game/meta/events/treats/user_vuzez_ariro_data_converter.h"

#include "foundation/diagnostics/debugger.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"

#include <fmt/format.h>

namespace game {

CollectEventController& UserVuzezAriroDataConverter::Manager() const {
    return VuzezAriroManager::Instance();
}

void UserVuzezAriroDataConverter::Read(UserVuzezAriroData& record) const {
    BaseUserCollectEventDataConverter::Read(record);
    const VuzezAriroManager& event = VuzezAriroManager::Instance();
    record.index = event.Index();
    record.hasShownInfoTutorial = event.HasShownInfoTutorial();
    record.hasShownPlayTutorial = event.HasShownPlayTutorial();
    // One number a step, in ladder order. They are appended, so the record must come with an empty
    // list.
    for (int step = 0; step < event.MissionCount(); ++step)
        record.rewardStateList.push_back(static_cast<int>(event.GetRewardState(step)));
    record.hasEverOpened = event.HasEverOpened();
    record.hasReservedReset = event.HasReservedReset();
}

// The event brings an index or a state into range when it reads it.
void UserVuzezAriroDataConverter::Write(const UserVuzezAriroData& record) {
    using RewardState = VuzezAriroManager::RewardState;
    VuzezAriroManager& event = VuzezAriroManager::Instance();
    event.SetIndex(record.index);
    BaseUserCollectEventDataConverter::Write(record);
    event.SetHasShownInfoTutorial(record.hasShownInfoTutorial);
    event.SetHasShownPlayTutorial(record.hasShownPlayTutorial);

    const std::vector<int>& states = record.rewardStateList;
    // An empty list is accepted silently; any other wrong length is reported, and the writing goes
    // on.
    if (!states.empty() && std::ssize(states) != event.MissionCount()) {
        foundation::Debugger::Error(
            fmt::format("vuzezAriroData.rewardStateList: expected {} states, found {}", event.MissionCount(),
                        states.size()));
    }
    // Missing states become NONE and surplus ones are ignored: three states on five steps leave
    // steps 3 and 4 at NONE.
    for (int step = 0; step < event.MissionCount(); ++step)
        event.SetRewardState(step, step < std::ssize(states) ? RewardState{states[step]} : RewardState::NONE);

    event.SetHasEverOpened(record.hasEverOpened);
    // Asked only after index and base data are in. A finished ladder shows full counts, whatever
    // the base has just written.
    if (event.IsAllClear()) {
        event.SetIconCount(event.GoalCount());
        event.SetPopupCount(event.GoalCount());
    }
    event.SetHasReservedReset(record.hasReservedReset);
}

}  // namespace game
