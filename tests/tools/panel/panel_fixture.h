/*
 * Adds to a game class the gestures a tester makes on the panel: opening a tab, finding an
 * element, tapping it, typing into it. OpenTab opens the panel if need be, OnPanel turns a path
 * into an object, and TapOn scrolls to it and taps its centre. The game is a template parameter,
 * so the same gestures serve different game classes.
 */
#pragma once

#include "engine/scene/input.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"
#include "support/driven_game.h"
#include "tools/panel/tinkerdeck_manager.h"

#include <gmock/gmock.h>

namespace tools {

// The testers' program, and a hand that knows its panel.
template <typename Game>
class WithPanel : public Game {
public:
    using Game::Game;
    using Game::HoldRightButton, Game::Key, Game::Running, Game::Tap, Game::Type, Game::Wait;

    static bool IsPanelOpen() { return TinkerdeckManager::Instance().IsActive(); }
    void OpenTab(const std::string& title) {
        if (!IsPanelOpen()) HoldRightButton(0.6);
        TapOn(*OnPanel("Tabs").Find(title));
    }

    // What the panel shows under that name or path.
    engine::SceneObject& OnPanel(const std::string& path) {
        engine::SceneObject& panel = *Running().Scene().Root().Find("TinkerdeckObject");
        for (const engine::LayoutRect* rect : panel.AllBelow<engine::LayoutRect>(engine::Search::Active)) {
            // The slash makes the path match whole names: "Set" doesn't find "Reset". Hidden
            // objects are skipped and the first match wins.
            if (rect->Object().FullName().ends_with("/" + path)) return rect->Object();
        }
        throw std::runtime_error("the panel shows no " + path);
    }
    // Scrolls it into sight first.
    void TapOn(engine::SceneObject& object) {
        Running().Scene().Settle();
        if (auto* const list = object.GetAbove<engine::ScrollView>()) {
            const engine::Rect window = list->Viewport().WorldArea();
            const engine::Vec2 place = object.Rect()->WorldArea().Centre();
            // Shifts the list by the distance between the two centres, which brings the object to
            // the middle of the window.
            if (!window.Contains(place))
                list->SetPosition(list->Position() - engine::Vec2{0, place.y - window.Centre().y});
            Wait(0.02);
        }
        // The area is asked for again, since scrolling has made the earlier place stale.
        Tap(object.Rect()->WorldArea().Centre());
    }
    void TapOn(const std::string& path) { TapOn(OnPanel(path)); }
    void TypeInto(const std::string& path, std::string_view text) {
        engine::SceneObject& field = OnPanel(path);
        // Emptied first, as typing would otherwise add to the old text.
        field.Get<engine::TextField>()->SetText("");
        TapOn(field);
        Type(text);
        Key("Return");
    }
};

class TestersGame : public WithPanel<program::DrivenGame> {
public:
    explicit TestersGame(const std::vector<std::string>& arguments) : WithPanel(arguments) { Wait(2); }
};

}  // namespace tools
