/*
 * Keeps the transitions of the scene by key and connects the game's own with ui::PageManager. A
 * transition enters through AddTransition; SetTransition finds it, wraps it and installs it, and
 * TransitionOut does so anew each time before it raises the screen. A covered change therefore
 * calls TransitionOut first and ChangeWithAutoTransition after it.
 */
#include "game/ui/pages/page_changer.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/ui/pages/custom_transition.h"
#include "ui/page/page_manager.h"
#include "ui/screen/screen_registry.h"

namespace game {

using engine::Task;
using foundation::Debugger;

namespace {

struct KnownTransitions : foundation::Singleton<KnownTransitions> {
    ui::ScreenRegistry<ui::IPageTransition> pageTransition;
};

// The manager keeps its transition for good, while ours goes with its scene.
class SceneTransition final : public ui::IPageTransition {
public:
    explicit SceneTransition(ui::IPageTransition& transition) : transition(&transition) {}

    Task<> TransitionIn(ui::IPageHandler& page) override {
        // When the component is gone an empty task takes its place, so the page change goes on
        // without a cover.
        return transition ? transition->TransitionIn(page) : Task<>();
    }
    Task<> TransitionOut(ui::IPageHandler& page) override {
        return transition ? transition->TransitionOut(page) : Task<>();
    }

private:
    // A handle and not a plain pointer, since the manager may hold this wrapper longer than the
    // component lives.
    ui::InterfaceHandle<ui::IPageTransition> transition;
};

}  // namespace

void PageChanger::AddTransition(const std::string& key, ui::IPageTransition& transition) {
    KnownTransitions::Instance().pageTransition.Add(key, transition);
}

bool PageChanger::IsReadyForTransition() {
    return KnownTransitions::Instance().pageTransition.Count() > 0;
}

CustomTransition* PageChanger::SetTransition() {
    Debugger::Assert(
        IsReadyForTransition(),
        "Transition이 준비되지 않았습니다. Hierarchy의 [TransitionCanvas]가 없거나 안 켜져있을지도...");
    // The registry knows just the interface, while the caller needs the overload that takes a page
    // name. An entry of another class gives null here.
    auto* const transition = dynamic_cast<CustomTransition*>(
        KnownTransitions::Instance().pageTransition.Find(CustomTransition::Key));
    Debugger::Assert(transition != nullptr, "Error : NOT exist this transition");
    if (transition) ui::PageManager::SetTransition(std::make_shared<SceneTransition>(*transition));
    return transition;
}

CustomTransition* PageChanger::TransitionOut(const std::string& pageName) {
    CustomTransition* const transition = SetTransition();
    if (transition) transition->TransitionOut(pageName);
    return transition;
}

void PageChanger::ChangeWithAutoTransition(const std::string& pageName, ui::AnyValue param) {
    ui::PageManager::Change(pageName, std::move(param));
}

}  // namespace game
