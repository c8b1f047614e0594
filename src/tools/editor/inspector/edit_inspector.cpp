/*
 * Leads the editor from level to level and keeps controller, file, index and modified flag in
 * step. Each new controller comes in through Adopt: by way of Open for loaded and blank levels,
 * which binds a file, or of ReplaceByEdit for resizes and reloads, which keeps the file. MoveBy,
 * ChangeLevelIndex and ChangeFolder first await CheckModifiedLevel and stop on Kept. Initialize
 * must come before all of these, since Adopt needs the view and the makers need the game.
 */
#include "tools/editor/inspector/edit_inspector.h"

#include "board/model/rules/editor_logger.h"
#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/scene/revokel_helper.h"
#include "tools/editor/inspector/level_dialogs.h"
#include "tools/editor/popups/popup_utility.h"

#include <fmt/format.h>

namespace tools {
namespace {

using namespace engine;

constexpr const char* lastIndexKey = "LAST_INDEX";
constexpr int highestIndex = 1'000'000;

// Holds one index outside the inspector, so that it is still there when the next inspector is
// made. -1 stands for none.
struct LevelToReopen : foundation::Singleton<LevelToReopen> {
    int index = -1;
};

}  // namespace

void EditInspector::Initialize(std::shared_ptr<const board::IGameInitializer> initializer,
                               IEditGameView& boardView, std::shared_ptr<ILevelExporter> exporter) {
    game = std::move(initializer);
    view = &boardView;
    levelExporter = std::move(exporter);
    // Reading the index also clears it, so it serves one Initialize; the next falls back on the
    // stored index.
    const int reopened = std::exchange(LevelToReopen::Instance().index, -1);
    SetLevelIndex(reopened != -1 ? reopened : StoredLevelIndex());
}

// -- where the designer works

int EditInspector::StoredLevelIndex() {
    return Preferences::Current().GetInt(lastIndexKey, 1);
}

void EditInspector::SetLevelIndex(int index) {
    // Out of range is clamped, not refused: -3 becomes 0. The result may thus differ from the
    // argument.
    lastIndex = std::clamp(index, 0, highestIndex);
    Preferences::Current().SetInt(lastIndexKey, lastIndex);
    Preferences::Current().Save();
}

std::string EditInspector::SavePath() {
    return Preferences::Current().GetString(StandAloneSavePath, DataFolder());
}

void EditInspector::SetSavePath(const std::string& path) {
    Preferences::Current().SetString(StandAloneSavePath, path);
}

int EditInspector::LastLevelIndex() {
    return LevelToReopen::Instance().index;
}

void EditInspector::SetLastLevelIndex(int index) {
    LevelToReopen::Instance().index = index;
}

// -- loading and saving

bool EditInspector::LoadLevel(Dialogs dialogs) {
    return LoadLevel(lastIndex, dialogs);
}

bool EditInspector::LoadLevel(int index, Dialogs dialogs) {
    if (!game) return false;
    const std::filesystem::path wanted = Folder().FileOf(index);
    if (!LevelFile::Exists(wanted)) {
        if (dialogs == Dialogs::Shown) LevelDialogs::TellOfMissing(wanted);
        return false;
    }
    std::unique_ptr<EditGameController> level;
    std::string leftOut;
    try {
        // The level is read into a local pointer, so a throw leaves the open controller, its file
        // and the index as they were.
        level = LevelFile::LoadLevelFromJsonFile(game, wanted, &leftOut);
    } catch (const std::exception& error) {
        board::EditorLogger::LogError(fmt::format("Exception Catched: {0}", error.what()));
        if (dialogs == Dialogs::Shown) LevelDialogs::TellOfDamaged(wanted, error.what());
        return false;
    }
    Open(index, std::move(level));
    if (!leftOut.empty() && dialogs == Dialogs::Shown) LevelDialogs::TellOfLeftOut(leftOut);
    return true;
}

void EditInspector::LoadFirstLevel(NewLevel inItsPlace) {
    const bool hasFile = Folder().Has(lastIndex);
    if (hasFile && LoadLevel(Dialogs::Shown)) return;
    // Both ways of making a level depend on this reset: FindEmptyIndex is given lastIndex, and
    // StartDefaultLevel takes its size from width and height.
    SetLevelIndex(0);
    width = defaultWidth;
    height = defaultHeight;
    // A damaged file is no reason to add a level to the game.
    if (hasFile || inItsPlace == NewLevel::Unsaved)
        CreateNewLevelWithoutSave();
    else
        CreateNewLevel();
}

bool EditInspector::SaveLevel() {
    if (!CheckLevelClearVerification()) return false;
    // Writes to the file that Open bound, even if the index or the folder has been set differently
    // since. The modified flag falls only after check and write have both succeeded.
    if (!LevelDialogs::TryOrTell([&] { file.Save(*controller); })) return false;
    Console::Write(ConsoleEntry::Log, "<color=lime>File Saved: " + file.Path().string() + "</color>");
    modified = false;
    return true;
}

// Ok gives Saved, or Kept if SaveLevel refuses; Cancel gives Dropped; no other answer lets the
// caller leave the level. Dropped doesn't clear the modified flag, which Open does once another
// level is there.
Task<Changes> EditInspector::CheckModifiedLevel() {
    if (!modified) co_return Changes::Saved;
    const DialogAnswer answer = co_await LevelDialogs::AskToSave(file.Name());
    if (answer == DialogAnswer::Cancel) co_return Changes::Dropped;
    co_return (answer == DialogAnswer::Ok && SaveLevel()) ? Changes::Saved : Changes::Kept;
}

std::optional<std::string> EditInspector::LoadCurrentLevelData() {
    const std::optional<std::string> text = ReadFile(file.Path());
    // Lets the next inspector's Initialize return to this level after the test play.
    if (text)
        SetLastLevelIndex(lastIndex);
    else
        LevelDialogs::TellOfMissing(file.Path());
    return text;
}

Task<> EditInspector::ChangeAuthors(int first, int last, std::string author) {
    // The open level may be among them.
    if (co_await CheckModifiedLevel() == Changes::Kept) co_return;
    const std::filesystem::path folder = std::filesystem::path(file.Name()).parent_path();
    const std::string question = fmt::format("Write the author \"{}\" into the levels {} to {} of\n{}",
                                             author, first, last, folder.string());
    if (!co_await LevelDialogs::Confirm(question)) co_return;
    PopupUtility::Tell("AUTHOR", Folder().ChangeAuthors(game, first, last, author));
    // The controller still holds the old author, so the level is read again. No dialog, as a level
    // that was never saved has no file to read.
    LoadLevel(Dialogs::Hidden);
}

// -- other levels

Task<> EditInspector::InitializeLevel() {
    if (co_await LevelDialogs::Confirm("정말로 리셋하시겠습니까?")) StartDefaultLevel(lastIndex);
}

void EditInspector::CreateNewLevel() {
    if (CreateNewLevelWithoutSave()) SaveLevel();
}

bool EditInspector::CreateNewLevelWithoutSave() {
    return StartDefaultLevel(FindEmptyIndex());
}

Task<> EditInspector::CheckAndCreateNewLevel() {
    if (co_await CheckModifiedLevel() != Changes::Kept) CreateNewLevel();
}

Task<> EditInspector::MoveBy(int step) {
    // Stepping stops at 1: from there, a step of -1 would give 0 and nothing is loaded. The index
    // is read after the wait, so it is the one current when the answer comes.
    if (co_await CheckModifiedLevel() != Changes::Kept && lastIndex + step >= 1)
        LoadLevel(lastIndex + step, Dialogs::Shown);
}

Task<> EditInspector::ChangeLevelIndex(int index) {
    if (co_await CheckModifiedLevel() == Changes::Kept) co_return;
    if (Folder().Has(index))
        LoadLevel(index, Dialogs::Shown);
    else
        StartDefaultLevel(index);
}

Task<> EditInspector::ChangeFolder(std::string path) {
    path = Trim(path);
    // Tested from left to right, so an empty or unchanged path never brings up the question about
    // unsaved changes.
    if (path.empty() || path == SavePath() || co_await CheckModifiedLevel() == Changes::Kept) co_return;
    SetSavePath(path);
    const std::set<int> levels = Folder().Levels();
    // The set is sorted, so its first entry is the lowest: with levels 3, 4 and 8, index 5 becomes
    // 3, while 4 stays.
    if (!levels.contains(lastIndex)) SetLevelIndex(levels.empty() ? 1 : *levels.begin());
    LoadFirstLevel(NewLevel::Unsaved);
}

bool EditInspector::StartDefaultLevel(int index) {
    // The blank level is made before Open is entered; if that throws, the current level stays and
    // the result is false.
    return LevelDialogs::TryOrTell([&] { Open(index, LevelUtility::MakeDefault(game, width, height)); });
}

void EditInspector::Open(int index, std::unique_ptr<EditGameController> level) {
    // The index comes first because the path is built from its clamped value. Adopt comes last, so
    // that the listeners of OnLoadLevel find the new index, file and flag in place.
    SetLevelIndex(index);
    file = OpenLevelFile(Folder().FileOf(lastIndex));
    modified = false;
    Adopt(std::move(level));
}

// -- the same level, made anew

Task<> EditInspector::Resize(LevelUtility::ResizeOption option) {
    return ReplaceBySize([this, option] { return LevelUtility::Resize(option, *controller); });
}

Task<> EditInspector::Resize(int newWidth, int newHeight) {
    return ReplaceBySize([=, this] { return LevelUtility::Resize(newWidth, newHeight, *controller); });
}

// The maker runs twice: here on trial, to learn whether the size is possible and what it costs,
// and again after the answer, from the controller as it is by then. It is taken by value because
// the coroutine outlasts the call that started it.
Task<> EditInspector::ReplaceBySize(Maker make) {
    std::unique_ptr<EditGameController> resized;
    if (!controller || !LevelDialogs::TryOrTell([&] { resized = make(); })) co_return;
    // One shrinking side is enough: going from 9 by 10 to 8 by 12 asks, although the board gains
    // tiles in all.
    const bool losesTiles =
        resized->Width() < controller->Width() || resized->Height() < controller->Height();
    // Adopt empties the undo history, so even a growing board asks while there is something to
    // undo.
    const bool losesHistory = !foundation::RevokelHelper::DoStack().empty();
    if ((losesTiles || losesHistory) &&
        !co_await LevelDialogs::Confirm(
            "A resize can't be undone, nor can the edits before it.\nResize the board?"))
        co_return;
    ReplaceByEdit(make);
}

void EditInspector::Reload(EditGameController& other) {
    // The copy by way of text is finished before Adopt swaps controllers, so `other` may be the
    // open controller itself.
    ReplaceByEdit([&] { return EditGameController::FromText(game, other.ToText()); });
}

void EditInspector::ReplaceByEdit(const Maker& make) {
    // Index and file stay, unlike in Open, so the next save writes the new board over the same
    // file.
    if (controller && LevelDialogs::TryOrTell([&] { Adopt(make()); })) modified = true;
}

void EditInspector::Adopt(std::unique_ptr<EditGameController> level) {
    foundation::RevokelHelper::Reset();
    // `before` keeps the old controller alive to the end of this method, as listeners may still
    // hold references into it. Size, check and view are renewed before the call, so that sections
    // drawn by it show the new level.
    const std::unique_ptr<EditGameController> before = std::exchange(controller, std::move(level));
    width = controller->Width();
    height = controller->Height();
    check = {};
    controller->SetView(*view);
    OnLoadLevel.Call(*controller);
}

}  // namespace tools
