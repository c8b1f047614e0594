/*
 * Gives the editor's tests a running game with the editor open on a temporary folder, and the
 * gestures of a designer as short calls. The accessors lead from the editor's view through its
 * desk to the inspector and the open level. Tap, Type, Choose and the like go through the pointer
 * and keyboard, so they meet the same questions and hot keys as a user. A gesture that changes the
 * layout needs a little game time before the next one.
 */
#pragma once

#include "board/view/entity_view.h"
#include "board/view/tile_view.h"
#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text_field.h"
#include "support/driven_game.h"
#include "support/folders.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/board/edit_tool.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/page/edit_desk.h"
#include "tools/editor/page/edit_view.h"

#include <gmock/gmock.h>

namespace tools {

// The designer's editor on a folder of its own, which is empty at first: so it opens a new level 1.
class EditorTest : public testing::Test {
protected:
    EditorTest() { game.Wait(0.1); }

    EditDesk& Desk() const { return LevelEditorHelper::View()->Desk(); }
    EditInspector& Inspector() const { return Desk().Inspector(); }
    // Looked up at each call, so it is the level that is open now. A reference kept from before
    // another level was opened may no longer be that one.
    EditGameController& Level() const { return *Inspector().Controller(); }
    std::filesystem::path FileOf(int level) const { return LevelFile::GetFilename(folder.Path(), level); }
    void Put(int level, std::string_view text) const { LevelFile::SaveLevelData(text, FileOf(level)); }
    static std::string Shipped(int level) {
        return engine::ReadFile(LevelFile::GetFilename(SourceFolder() / "assets/levels", level)).value();
    }

    // Holds for the present layout; ask again after a resize or a scroll.
    engine::Vec2 At(int x, int y) const {
        return Desk().GameView().GetTileView(*Level().GetTile(x, y)).Object().WorldPosition().Flat();
    }
    // Scrolls it into sight and taps it.
    void Tap(engine::SceneObject& object) {
        scene.Settle();
        if (auto* const list = object.GetAbove<engine::ScrollView>()) {
            // Moves the list by the object's distance from the middle of the viewport. If the
            // object is at y -300 and the middle at 0, the position grows by 300.
            list->SetPosition(
                list->Position() -
                engine::Vec2{0, object.WorldPosition().y - list->Viewport().WorldArea().Centre().y});
            game.Wait(0.02);
        }
        // An object's position need not be the middle of its rectangle, so the rectangle is
        // preferred where there is one.
        game.Tap(object.Rect() ? object.Rect()->WorldArea().Centre() : object.WorldPosition().Flat());
    }
    // A section, or something in it.
    engine::SceneObject& Find(std::string_view section, std::string_view name = "") const {
        engine::SceneObject* const found = scene.Root().FindBelow(section);
        engine::SceneObject* const within = found && !name.empty() ? found->FindBelow(name) : found;
        if (!within)
            throw std::runtime_error("there is no " + std::string(section) + " " + std::string(name));
        return *within;
    }
    void Type(engine::SceneObject& field, std::string_view text) {
        Tap(field);
        game.Key("End");
        // Counts bytes, which are at least as many as the characters; the surplus Backspaces meet
        // an empty field.
        for (size_t left = field.Get<engine::TextField>()->Text().size(); left > 0; --left)
            game.Key("Backspace");
        game.Type(text);
        game.Key("Return");
    }
    void Choose(engine::SceneObject& dropdown, const std::string& option) {
        const auto& options = dropdown.Get<engine::Dropdown>()->Options();
        const auto index = static_cast<int>(std::ranges::find(options, option) - options.begin());
        // An unknown option gets the index one past the end. The assertion leaves this helper but
        // not the test that called it.
        ASSERT_LT(index, std::ssize(options)) << option;
        Tap(dropdown);
        // The list is looked up after the tap that opens it, and its children stand in the order
        // of the options.
        Tap(Find("ToolDropdownList", "Content").Child(index));
    }
    // By its row and column in the palette.
    void Pick(size_t row, size_t column) { Tap(Desk().Tool().Tools().at(7 * row + column)->Object()); }
    void RightClick(engine::Vec2 place) {
        input.MovePointer(place);
        for (const bool isHeld : {true, false}) {
            // A wait follows the press and the release, so that frames see the button in both
            // states.
            input.SetButton(engine::MouseButton::Second, isHeld);
            game.Wait(0.02);
        }
    }
    void Holding(const std::string& key, const std::function<void()>& action) {
        input.KeyDown(key);
        // Lets a frame see the key held before the action begins.
        game.Wait(0.02);
        action();
        input.KeyUp(key);
        game.Wait(0.02);
    }
    void Command(const std::string& key) {
        Holding("Left Ctrl", [&] { game.Key(key); });
    }
    // And agrees to lose what that takes away.
    void Resize(int width, int height) {
        // Started as a routine because it may stop at a question, which the next call answers.
        Inspector().StartRoutine(Inspector().Resize(width, height));
        AgreeToLoss();
    }
    void AgreeToLoss() {
        game.Wait(0.02);
        // The question comes only when something would be lost, so its absence is no failure.
        if (game.Offers("CANCEL")) game.Press("OK");
    }
    bool Says(std::string_view words) {
        return std::ranges::any_of(game.Look().texts,
                                   [&](const std::string& text) { return text.find(words) != text.npos; });
    }

    // The folder is declared before the game, which gets its path when built, and so it also
    // outlives the game. The references below are taken from the game and have to follow it.
    engine::TemporaryFolder folder;
    program::DrivenGame game{{"--editor", folder.Path()}};
    engine::Scene& scene = game.Running().Scene();
    engine::Input& input = scene.Input();
};

}  // namespace tools
