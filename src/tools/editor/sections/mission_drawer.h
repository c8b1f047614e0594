#pragma once

#include "engine/scene/component.h"
#include "tools/panel/form.h"

namespace board {
class GoalParameter;
class Mission;
class Tile;
}  // namespace board

namespace tools {

class EditInspector;

// One slot of a list of missions: its kind, and its goal as the designer types it or the board gives it.
class MissionDrawer final : public engine::Component {
public:
    using TileFilter = std::function<bool(const board::Tile&)>;

    // Adds a row for the slot. It counts on the tiles that pass the filter; without one, on all.
    static void Add(const Form& form, EditInspector& inspector, board::Mission*& slot,
                    TileFilter isCounted = {});

    MissionDrawer(EditInspector& inspector, board::Mission*& slot, TileFilter isCounted)
        : inspector(inspector), slot(slot), isCounted(std::move(isCounted)) {}

    void RefreshMissionCount();

private:
    void DrawMission();
    void ChooseMission(int option);
    void Count();
    // None for a mission whose count is that of the board in any case.
    board::GoalParameter* Goal() const;
    int OptionOf(const board::Mission* mission) const;

    EditInspector& inspector;
    board::Mission*& slot;
    TileFilter isCounted;
    board::Mission* unlisted = nullptr;  // the level's own, where the game's menu lacks it
};

}  // namespace tools
