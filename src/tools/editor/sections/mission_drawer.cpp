/*
 * Adds a form row that chooses the mission of one slot and edits its goal. The slot is a reference
 * to the owner's pointer, so a choice takes effect there at once. DrawMission counts and builds
 * the controls, ChooseMission replaces the mission and draws again, and RefreshMissionCount only
 * counts and updates what is shown.
 */
#include "tools/editor/sections/mission_drawer.h"

#include "board/model/rules/mission.h"
#include "engine/scene/scene_object.h"
#include "tools/editor/inspector/edit_inspector.h"

#include <algorithm>

namespace tools {

void MissionDrawer::Add(const Form& form, EditInspector& inspector, board::Mission*& slot,
                        TileFilter isCounted) {
    engine::SceneObject& row = form.Row().Object();
    row.SetName("MissionDrawer");
    auto& drawer = row.Add<MissionDrawer>(inspector, slot, std::move(isCounted));
    // A place equal to the menu's size means that the mission isn't on offer. It is remembered
    // before the first drawing, so it gets an option of its own and can be chosen again after
    // another.
    if (drawer.OptionOf(slot) == std::ssize(inspector.Controller()->Initializer().Missions()))
        drawer.unlisted = slot;
    drawer.DrawMission();
}

void MissionDrawer::RefreshMissionCount() {
    Count();
    Form(Object()).Redraw();
}

void MissionDrawer::DrawMission() {
    const Form row(Object());
    row.Clear();
    Count();
    std::vector<std::string> names;
    for (const auto& offered : inspector.Controller()->Initializer().Missions())
        names.push_back(offered.name);
    if (unlisted) names.push_back(unlisted->ToString());
    row.Choice("missionDropDown", names,
               {[this] { return OptionOf(slot); }, [this](int option) { ChooseMission(option); }});
    if (!slot) return;
    board::GoalParameter* const goal = Goal();
    // Without a goal parameter there is nothing to edit, so the row only shows what remains.
    if (!goal)
        return row.Label("missionCountText",
                         [this] { return std::to_string(slot->GetRemainCount(*inspector.Controller())); });

    // The goal belongs to the mission now in the slot; choosing another redraws the row, and these
    // controls go with it.
    row.Int("missionCountInput", {[goal] { return goal->Goal(); },
                                  [goal, this](int count) {
                                      // A goal that is calculated can't be typed over.
                                      if (goal->AutoCalculated() || count == goal->Goal()) return;
                                      goal->SetGoal(count);
                                      inspector.SetModified();
                                  }});
    row.Check("Auto", {[goal] { return goal->AutoCalculated(); },
                       [goal, this](bool isAuto) {
                           goal->SetAutoCalculated(isAuto);
                           RefreshMissionCount();
                           inspector.SetModified();
                       }});
}

void MissionDrawer::ChooseMission(int option) {
    const auto& menu = inspector.Controller()->Initializer().Missions();
    // With 6 missions on offer, options 0 to 5 come from the menu and 6 is the unlisted one.
    const board::Mission* const chosen =
        option < std::ssize(menu) ? menu[static_cast<size_t>(option)].value : unlisted;
    // An equal choice keeps the mission and doesn't mark the level. Otherwise the slot gets a
    // clone, so that editing its goal leaves the menu's mission alone.
    if (chosen ? !chosen->Equals(slot) : slot != nullptr) {
        slot = chosen ? chosen->Clone(inspector.Controller()->Arena()) : nullptr;
        inspector.SetModified();
    }
    DrawMission();
}

void MissionDrawer::Count() {
    if (!slot) return;
    std::vector<board::Tile*> tiles = inspector.Controller()->Tiles();
    // Works on a local list, so the controller's own tiles stay complete.
    if (isCounted) std::erase_if(tiles, [&](const board::Tile* tile) { return !isCounted(*tile); });
    slot->AfterInitialize(*inspector.Controller(), tiles);
}

board::GoalParameter* MissionDrawer::Goal() const {
    return slot ? dynamic_cast<board::GoalParameter*>(slot->GetParameter()) : nullptr;
}

// An empty slot reads as option 0, so the menu has to begin with the entry that has no mission. A
// mission that equals none gives the menu's size, which is where DrawMission puts the unlisted
// one.
int MissionDrawer::OptionOf(const board::Mission* mission) const {
    if (!mission) return 0;
    const auto& menu = inspector.Controller()->Initializer().Missions();
    const auto isIt = [&](const auto& offered) { return offered.value && offered.value->Equals(mission); };
    return static_cast<int>(std::ranges::find_if(menu, isIt) - menu.begin());
}

}  // namespace tools
