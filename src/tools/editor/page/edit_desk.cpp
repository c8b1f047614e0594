/*
 * Connects the parts of the editor page: it introduces the inspector, the tool and the game view
 * to each other, builds the rows of buttons, and keeps the status line and the tooltip current
 * each frame. Initialize comes first, as it creates the buttons and listens for changed entities.
 * Importing and quitting both await the inspector's question about unsaved changes and go no
 * further when it answers Changes::Kept.
 */
#include "tools/editor/page/edit_desk.h"

#include "board/view/entity_view.h"
#include "engine/core/application.h"
#include "engine/core/console.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/scene/revokel_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "tools/editor/board/board_painter.h"
#include "tools/editor/board/copy_and_paste_handler.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/board/mini_map_canvas.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/editor/sheets/level_sheets.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/panel/form.h"

#include <algorithm>

#include <fmt/format.h>

namespace tools {
namespace {

using game::BoosterData;
using game::BoosterIndex;

// The label is for the button, the name for the console.
struct StartBooster {
    BoosterIndex index;
    const char *label, *name;
};

constexpr StartBooster startBoosters[]{
    {BoosterIndex::START_WITH_LINE_PIECE, "Line", "START_WITH_LINE_PIECE"},
    {BoosterIndex::START_WITH_BOMB_PIECE, "Bomb", "START_WITH_BOMB_PIECE"},
    {BoosterIndex::START_WITH_RAINBOW_PIECE, "Rainbow", "START_WITH_RAINBOW_PIECE"}};

}  // namespace

void EditDesk::Initialize(std::shared_ptr<const board::IGameInitializer> game,
                          std::shared_ptr<ILevelExporter> exporter, std::function<void()> play) {
    editInspector->Initialize(game, *editGameView, std::move(exporter));
    editTool->Initialize(game);
    editGameView->Initialize(*editInspector, *miniMapCanvas);
    // The painter and the paste handler are found on the game view's own object, so the scene has
    // to place them there.
    editGameView->Object().Get<BoardPainter>()->Initialize(*editTool);
    editGameView->Object().Get<EditGameViewCopyAndPasteHandler>()->Initialize(*editTool);
    // Forgetting the described place makes the next frame write the tooltip again, even if the
    // pointer rests on the tile that has just changed.
    changing = editGameView->OnEntityChanged.Add([this] { describedPlace.reset(); });
    AddButtons(std::move(play));
}

void EditDesk::ChangeBooster(BoosterIndex index) {
    // Read before the switch, as both the direction of the switch and the log line need the former
    // state.
    const bool wasSelected = BoosterData::IsReadyBoosterSelected(index);
    wasSelected ? BoosterData::ListOutReadyBooster(index) : BoosterData::ListUpReadyBooster(index);
    // An index outside the table is still switched; the log then shows its number instead of a
    // name.
    const auto* const known = std::ranges::find(startBoosters, index, &StartBooster::index);
    const std::string name =
        known != std::end(startBoosters) ? known->name : std::to_string(static_cast<int>(index));
    engine::Console::Write(engine::ConsoleEntry::Log, fmt::format("<color=lime>Booster {}: {}</color>",
                                                                  wasSelected ? "Removed" : "Added", name));
}

void EditDesk::AddButtons(std::function<void()> play) {
    const Form form(*buttons);
    form.Clear();
    // The callbacks outlive this function. Through this reference they capture the inspector
    // itself and not a local variable, so it only has to live as long as the buttons can be
    // pressed.
    EditInspector& inspector = *editInspector;
    const Form first = form.Row(), second = form.Row();
    first.Button("Play", std::move(play));
    first.Button("Check", [this] { Check(); });
    first.Button("Save", [&] { inspector.SaveLevel(); });
    first.Button("Undo", foundation::RevokelHelper::Undo);
    first.Button("Redo", foundation::RevokelHelper::Redo);
    first.Button("Previous", [&] { inspector.StartRoutine(inspector.MovePrevLevel()); });
    first.Button("Next", [&] { inspector.StartRoutine(inspector.MoveNextLevel()); });
    for (const StartBooster& booster : startBoosters) {
        // Capturing the booster by reference outlasts the loop because the table is static. The
        // new value of the check box is ignored, since ChangeBooster turns over whatever state is
        // stored.
        second.Check(booster.label, {[&] { return BoosterData::IsReadyBoosterSelected(booster.index); },
                                     [&](bool) { ChangeBooster(booster.index); }});
    }
    // The exporter is fetched at the click and not when the button is made.
    second.Button("Export", [&] { inspector.LevelExporter()->Export(EditInspector::SavePath()); });
    second.Button("Import", [this] { StartRoutine(Import()); });
    second.Button("Keys", HotKeyHelper::ShowList);
}

void EditDesk::AddButton(const std::string& text, std::function<void()> onClick) {
    // The button joins the last row, so AddButtons has to have made the rows before.
    Form(*buttons->Children().back()).Button(text, std::move(onClick));
}

void EditDesk::Check() {
    // A failed check ends here without a message from this method; after a pass the dialog shows
    // the warnings, or says that there is nothing to report.
    if (!editInspector->CheckLevelClearVerification()) return;
    const auto& warnings = editInspector->LastCheck().warningMessages;
    PopupUtility::Tell("CHECK", warnings.empty() ? "The level passes every check."
                                                 : fmt::format("{}", fmt::join(warnings, "\n")));
}

// The open level's file may be among those that are rewritten.
engine::Task<> EditDesk::Import() {
    // Asked before any file is rewritten, because the reload at the end replaces the board
    // together with its unsaved edits.
    if (co_await editInspector->CheckModifiedLevel() == Changes::Kept) co_return;
    co_await ReportOutcome("IMPORT", CustomLevelImporter::Import(EditInspector::SavePath()));
    // The import has been awaited, so this reads the file as the import left it.
    editInspector->LoadLevel(Dialogs::Hidden);
}

// Closing the window is a way out like any other.
engine::Task<> EditDesk::QuitOnceSaved() {
    if (co_await editInspector->CheckModifiedLevel() == Changes::Kept) co_return;
    // Without this, Quit would call the handler again, and a level whose changes were not saved
    // could still count as modified and hold up the exit once more.
    quitting.Cancel();
    engine::Application::Quit();
}

void EditDesk::WhenEnabled() {
    Form(*buttons).Redraw();
    // Leaving `ends` untouched lets the application close. With unsaved changes the exit is called
    // off at once, since the handler can't wait for an answer, and the routine quits later if the
    // designer agrees.
    quitting = engine::Application::OnQuit([this](bool& ends) {
        if (!editInspector->Modified()) return;
        ends = false;
        StartRoutine(QuitOnceSaved());
    });
}

// A test play begins with a saved level, or without the changes.
void EditDesk::WhenDisabled() {
    quitting.Cancel();
    // LateEachFrame reads and clears this when the desk is shown again.
    wasHidden = true;
}

// The history refers to the controller, and the pickers to its entities.
void EditDesk::WhenDestroyed() {
    foundation::RevokelHelper::Reset();
    PopupUtility::CloseCurrent();
}

void EditDesk::LateEachFrame() {
    // Until a level is there, neither the status line nor the tooltip has anything to describe.
    if (!editInspector->Controller()) return;
    // While they were hidden, the pieces have forgotten what they looked like.
    if (std::exchange(wasHidden, false)) {
        editTool->ShowAnew();
        editGameView->ShowAnew();
    }
    status->SetText(StatusLine());
    const engine::Input& input = GetScene().Input();
    // The exchange stores the present place and gives the former one. The tooltip is written anew
    // when the two differ, which is also so after a reset, as an empty place equals no position.
    // The wheel counts as well, because it can bring another tile under a pointer that hasn't
    // moved.
    if (std::exchange(describedPlace, input.PointerPosition()) != input.PointerPosition() ||
        input.Wheel() != 0)
        tooltip->SetText(Tooltip());
}

std::string EditDesk::StatusLine() const {
    std::string line =
        fmt::format("<b>Level {}</b>{}\n{}", editInspector->LevelIndex(),
                    editInspector->Modified() ? " (not saved)" : "", editInspector->File().ShortName());
    // These belong to the last check, so they stay until the next one even if the board has been
    // edited since.
    for (const std::string& warning : editInspector->LastCheck().warningMessages)
        line += "\n<color=#c2410c>" + warning + "</color>";
    return line;
}

std::string EditDesk::Tooltip() const {
    const board::Tile* const tile = editGameView->RaycastTile();
    // Off the board the pointer may be over the tool's entities, so those are asked instead; if
    // there is none either, the text stays empty.
    const board::EntityView* const view =
        tile ? editGameView->TopViewOn(*tile) : editTool->GetToolEntityByMousePosition();
    std::string text = tile ? fmt::format("({},{}) ", tile->X(), tile->Y()) : "";
    if (view) text += view->GetDisplayText();
    // Keeps the tooltip on one line: for tile (3,4) and a display text of two lines "a" and "b" it
    // reads "(3,4) a b".
    std::ranges::replace(text, '\n', ' ');
    return text;
}

void EditDesk::Describe(engine::Fields& fields) {
    // Initialize and the work of each frame use these members without asking whether they are set,
    // so all of them must be filled in by then.
    fields.Add("editTool", editTool)
        .Add("editGameView", editGameView)
        .Add("editInspector", editInspector)
        .Add("miniMapCanvas", miniMapCanvas)
        .Add("buttons", buttons)
        .Add("status", status)
        .Add("tooltip", tooltip);
}

}  // namespace tools
