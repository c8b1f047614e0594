/*
 * Draws the sections for the level's file, its size, and its moves and missions. Fields that
 * belong to the level write through the controller and report OnEdited; numbers that are only
 * input for a button are bound with Plain. The buttons that change the level or its file mostly
 * hand the work to the inspector, which runs the longer flows as routines. A routine can therefore
 * go on after the section that started it is gone.
 */
#include "tools/editor/sections/level_sections.h"

#include "engine/core/console.h"
#include "tools/editor/controls/file_browser.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/editor/sections/mission_drawer.h"

namespace tools {
namespace {

constexpr int descriptionLines = 3;

// For what is no part of the level.
Bound<int> Plain(int& number) {
    // Doesn't call OnEdited, so typing here doesn't count as a change to the level. The control
    // keeps a reference, so the number has to outlive it.
    return {[&number] { return number; }, [&number](int typed) { number = typed; }};
}

// Takes the inspector and not the section, which may be gone when the wait ends. Any result other
// than Saved leaves the current level in place.
engine::Task<> CreateNewLevelOnceSaved(EditInspector* inspector) {
    if (co_await inspector->CheckModifiedLevel() == Changes::Saved) inspector->CreateNewLevel();
}

}  // namespace

// Cuts before the third line break: four lines a, b, c, d become a, b, c. With fewer breaks the
// end becomes npos and the whole text is returned. The loop must stop at npos, because npos + 1 is
// 0 and the search would start over.
std::string OverviewComponent::Truncate(const std::string& text) {
    size_t end = 0;
    for (int line = 0; line < descriptionLines && end != text.npos; ++line)
        end = text.find('\n', line == 0 ? 0 : end + 1);
    return text.substr(0, end);
}

void OverviewComponent::DrawEditorUI() {
    EditGameController& level = Controller();
    // Wraps a setter so that OnEdited follows every write. The setter is copied into the control,
    // since the one passed in is a temporary.
    const auto edited = [this](auto write) {
        return [this, write](std::string text) {
            write(std::move(text));
            OnEdited();
        };
    };
    Body().Row("Folder").Entry("savePathInput",
                               {EditInspector::SavePath, [this](std::string typed) {
                                    Inspector().StartRoutine(Inspector().ChangeFolder(std::move(typed)));
                                }});
    Body().Row("Author").Text("authorInput", {[&] { return level.Author(); },
                                              edited([&](std::string name) { level.SetAuthor(name); })});
    // Cut on writing, so the text read back can be shorter than what was typed.
    Body().Text("descriptionInput", {[&] { return level.Description(); }, edited([&](std::string text) {
                                         level.SetDescription(Truncate(text));
                                     })},
                descriptionLines);

    // Set at each drawing, so until something is typed the author range covers just the current
    // level.
    typedIndex = firstOfAuthor = lastOfAuthor = Inspector().LevelIndex();
    const Form number = Body().Row("Level");
    number.Int("levelIndexInput", Plain(typedIndex));
    number.Button("Go", [this] { OnClickGo(); });

    const Form buttons = Body().Row();
    buttons.Button("New", [this] { OnClickNew(); });
    buttons.Button("Reset", [this] { OnClickReset(); });
    buttons.Button("Save", [this] { Inspector().SaveLevel(); });
    buttons.Button("Open folder", [this] { OnClickOpen(); });

    const Form authors = Body().Row("Author for");
    authors.Int("firstOfAuthor", Plain(firstOfAuthor));
    authors.Int("lastOfAuthor", Plain(lastOfAuthor));
    authors.Button("Set", [this] { OnClickSetAuthor(); });
}

// The flows are the inspector's: a new level ends this section.
void OverviewComponent::OnClickNew() const {
    Inspector().StartRoutine(CreateNewLevelOnceSaved(&Inspector()));
}

void OverviewComponent::OnClickReset() const {
    Inspector().StartRoutine(Inspector().InitializeLevel());
}

void OverviewComponent::OnClickGo() const {
    // Numbers below 1 end in a message. The number of the open level does nothing, so it isn't
    // loaded again over its edits.
    if (typedIndex < 1) return PopupUtility::Tell("error", "The levels begin at 1.");
    if (typedIndex != Inspector().LevelIndex())
        Inspector().StartRoutine(Inspector().ChangeLevelIndex(typedIndex));
}

// The author is read at the click, so a name typed just before is the one that is passed on.
void OverviewComponent::OnClickSetAuthor() const {
    Inspector().StartRoutine(Inspector().ChangeAuthors(firstOfAuthor, lastOfAuthor, Controller().Author()));
}

void OverviewComponent::OnClickOpen() const {
    engine::Console::Write(engine::ConsoleEntry::Log, "OnClickOpen: " + EditInspector::SavePath());
    if (!FileBrowser::OpenInFileBrowser(LevelFile::FolderOf(EditInspector::SavePath())))
        PopupUtility::Tell("error", "No file manager could be started.");
}

void ResizeComponent::DrawEditorUI() {
    EditInspector& inspector = Inspector();
    const Form size = Body().Row("Width x height");
    // The typed size is kept in the inspector, so it isn't lost with this section.
    size.Int("widthInput", Plain(inspector.width));
    size.Int("heightInput", Plain(inspector.height));
    size.Button("Resize", [this] { OnClickResize(); });

    // In the order of the options, each of which adds or removes in turn.
    const Form adding = Body().Row(), removing = Body().Row();
    // The numbers must match LevelUtility::ResizeOption, to which they are cast. For each side,
    // adding comes before removing: Left is 0 and 1, Right 2 and 3, Top 4 and 5, Bottom 6 and 7.
    // Each button captures its number before it is raised.
    for (int option = 0; const std::string side : {"Left", "Right", "Top", "Bottom"}) {
        for (const auto& [row, sign] : {std::pair(adding, "+ "), std::pair(removing, "- ")})
            row.Button(sign + side, [this, chosen = option++] { OnClickQuickResize(chosen); });
    }
}

void ResizeComponent::OnClickResize() const {
    Inspector().StartRoutine(Inspector().Resize(Inspector().width, Inspector().height));
}

void ResizeComponent::OnClickQuickResize(int option) const {
    Inspector().StartRoutine(Inspector().Resize(LevelUtility::ResizeOption(option)));
}

void ClearInfoComponent::DrawEditorUI() {
    EditGameController& level = Controller();
    Body().Row("Moves").Int("allowedMoveInput", {[&] { return level.AllowedMove(); },
                                                 [&, this](int moves) {
                                                     // An unchanged number returns early, so that it
                                                     // doesn't mark the level as edited.
                                                     if (moves == level.AllowedMove()) return;
                                                     level.SetAllowedMove(moves);
                                                     OnEdited();
                                                 }});
    // The drawer keeps a reference to the slot and replaces the mission there, so the list must
    // not be resized while the rows exist.
    for (board::Mission*& slot : level.Missions())
        MissionDrawer::Add(Body(), Inspector(), slot);
}

}  // namespace tools
