#include "tools/editor/inspector/edit_inspector.h"

#include "board/level/convert/level_limits.h"
#include "board/model/rules/editor_logger.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/scene/revokel_helper.h"
#include "game/board/setup/custom_level_initializer.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/hot_keys/hot_key_helper.h"
#include "tools/play/finished_level.h"

#include <fmt/format.h>

namespace tools {
namespace {

using namespace engine;

constexpr const char* lastIndexKey = "LAST_INDEX";
constexpr int highestIndex = 1'000'000;

struct LevelToReopen : foundation::Singleton<LevelToReopen> {
    int index = -1;
};

void LogLine(const std::string& line) {
    Console::Write(ConsoleEntry::Log, line);
}

void TellOfMissing(const std::filesystem::path& file) {
    PopupUtility::Tell("error", "파일이 존재하지 않습니다. " + file.string());
}

// False, with a dialog, when it throws.
bool TryOrTell(const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        PopupUtility::Tell("error", error.what());
        return false;
    }
}

}  // namespace

void EditInspector::Initialize(std::shared_ptr<const board::IGameInitializer> initializer,
                               IEditGameView& boardView, std::shared_ptr<ILevelExporter> exporter) {
    game = std::move(initializer);
    view = &boardView;
    levelExporter = std::move(exporter);
    const int reopened = std::exchange(LevelToReopen::Instance().index, -1);
    SetLevelIndex(reopened != -1 ? reopened : StoredLevelIndex());
}

int EditInspector::StoredLevelIndex() {
    return Preferences::Current().GetInt(lastIndexKey, 1);
}

void EditInspector::SetLevelIndex(int index) {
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

bool EditInspector::LoadLevel(Dialogs dialogs) {
    return LoadLevel(lastIndex, dialogs);
}

bool EditInspector::LoadLevel(int index, Dialogs dialogs) {
    if (!game) return false;
    const std::filesystem::path file = LevelFile::GetFilename(SavePath(), index);
    if (!LevelFile::Exists(file)) {
        if (dialogs == Dialogs::Shown) TellOfMissing(file);
        return false;
    }
    std::unique_ptr<EditGameController> level;
    std::string leftOut;
    try {
        level = LevelFile::LoadLevelFromJsonFile(game, file, &leftOut);
    } catch (const std::exception& error) {
        board::EditorLogger::LogError(fmt::format("Exception Catched: {0}", error.what()));
        if (dialogs == Dialogs::Shown)
            PopupUtility::Tell(
                "error", fmt::format("파일 포맷이 올바르지 않습니다. {}\n{}", file.string(), error.what()));
        return false;
    }
    SetLevelIndex(index);
    modified = false;
    Adopt(std::move(level));
    if (!leftOut.empty() && dialogs == Dialogs::Shown)
        PopupUtility::Tell("레벨 경고",
                           "읽을 수 없는 항목은 제외되었습니다. 저장하면 파일에서도 사라집니다.\n" + leftOut);
    return true;
}

void EditInspector::LoadFirstLevel(NewLevel inItsPlace) {
    const bool hasFile = LevelFile::Exists(GetFilename());
    if (hasFile && LoadLevel(Dialogs::Shown)) return;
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
    if (!TryOrTell([&] { LevelFile::SaveLevelToJsonFile(*controller, GetFilename()); })) return false;
    LogLine("<color=lime>File Saved: " + GetFilename().string() + "</color>");
    modified = false;
    return true;
}

bool EditInspector::CheckLevelClearVerification() {
    if (!controller) return false;
    try {
        // As the build will see it: an edited board doesn't keep up with where its pieces fall.
        lastCheck = CheckFinishedLevel(*EditGameController::FromText(game, controller->ToText()));
    } catch (const std::exception& error) {
        lastCheck = {{}, {error.what()}};
    }
    if (!lastCheck.warningMessages.empty())
        LogLine(fmt::format("레벨 경고: {}", fmt::join(lastCheck.warningMessages, "\n")));
    if (lastCheck.errorMessages.empty()) return true;
    PopupUtility::Tell("레벨 오류", fmt::format("{}", fmt::join(lastCheck.errorMessages, "\n")));
    return false;
}

Task<Changes> EditInspector::CheckModifiedLevel() {
    if (!modified) co_return Changes::Saved;
    const DialogAnswer answer = co_await PopupUtility::ShowMessageBox(
        {"MODIFIED", "레벨이 변경되었습니다. 저장하시겠습니까?", "YES", "NO"});
    if (answer == DialogAnswer::Cancel) co_return Changes::Dropped;
    co_return answer == DialogAnswer::Ok&& SaveLevel() ? Changes::Saved : Changes::Kept;
}

std::optional<std::string> EditInspector::LoadCurrentLevelData() {
    const std::optional<std::string> text = ReadFile(GetFilename());
    if (text)
        SetLastLevelIndex(lastIndex);
    else
        TellOfMissing(GetFilename());
    return text;
}

void EditInspector::ChangeAuthors(int first, int last, const std::string& author) {
    for (int index = first; index <= std::min(last, highestIndex); ++index) {
        const std::filesystem::path file = LevelFile::GetFilename(SavePath(), index);
        if (!LevelFile::Exists(file)) {
            board::EditorLogger::LogError(fmt::format("Level Not Found: {0}", index));
            continue;
        }
        const auto level = LevelFile::LoadLevelFromJsonFile(game, file);
        const std::string before = level->Author();
        level->SetAuthor(author);
        LevelFile::SaveLevelToJsonFile(*level, file);
        LogLine(fmt::format("<color=lime>Author Changed: {0}, {1} to {2}</color>", index, before, author));
    }
}

Task<> EditInspector::InitializeLevel(Dialogs dialogs) {
    if (dialogs == Dialogs::Shown &&
        co_await PopupUtility::ShowMessageBox({"CONFIRM", "정말로 리셋하시겠습니까?", "OK", "CANCEL"}) !=
            DialogAnswer::Ok)
        co_return;
    StartDefaultLevel();
}

int EditInspector::FindEmptyIndex() const {
    int index = lastIndex + 1;
    while (LevelFile::Exists(LevelFile::GetFilename(SavePath(), index)))
        ++index;
    return index;
}

void EditInspector::CreateNewLevel() {
    if (CreateNewLevelWithoutSave()) SaveLevel();
}

bool EditInspector::CreateNewLevelWithoutSave() {
    const int before = lastIndex;
    SetLevelIndex(FindEmptyIndex());
    if (StartDefaultLevel()) return true;
    SetLevelIndex(before);
    return false;
}

Task<> EditInspector::CheckAndCreateNewLevel() {
    if (co_await CheckModifiedLevel() != Changes::Kept) CreateNewLevel();
}

Task<> EditInspector::MoveBy(int step) {
    if (co_await CheckModifiedLevel() != Changes::Kept && lastIndex + step >= 1)
        LoadLevel(lastIndex + step, Dialogs::Shown);
}

Task<> EditInspector::ChangeLevelIndex(int index) {
    if (co_await CheckModifiedLevel() == Changes::Kept) co_return;
    if (LevelFile::Exists(LevelFile::GetFilename(SavePath(), index))) {
        LoadLevel(index, Dialogs::Shown);
        co_return;
    }
    const int before = lastIndex;
    SetLevelIndex(index);
    if (!StartDefaultLevel()) SetLevelIndex(before);
}

bool EditInspector::StartDefaultLevel() {
    return TryOrTell([&] {
        if (std::min(width, height) < 1 || std::max(width, height) > board::maxBoardSide)
            throw std::invalid_argument(
                fmt::format("{} x {}: a side has 1 to {} tiles", width, height, board::maxBoardSide));
        EditGameController blank(game);
        game::CustomLevelInitializer().LoadDefaultLevel(blank, width, height);
        Adopt(EditGameController::FromText(game, blank.ToText()));
        modified = false;
    });
}

void EditInspector::Resize(LevelUtility::ResizeOption option) {
    ReplaceByEdit([&] { return LevelUtility::Resize(option, *controller); });
}

void EditInspector::Resize(int newWidth, int newHeight) {
    ReplaceByEdit([&] { return LevelUtility::Resize(newWidth, newHeight, *controller); });
}

void EditInspector::Reload(EditGameController& other) {
    ReplaceByEdit([&] { return EditGameController::FromText(game, other.ToText()); });
}

void EditInspector::ReplaceByEdit(const Maker& make) {
    if (controller && TryOrTell([&] { Adopt(make()); })) modified = true;
}

void EditInspector::Adopt(std::unique_ptr<EditGameController> level) {
    foundation::RevokelHelper::Reset();
    const std::unique_ptr<EditGameController> before = std::exchange(controller, std::move(level));
    width = controller->Width();
    height = controller->Height();
    lastCheck = {};
    controller->SetView(*view);
    OnLoadLevel.Call(*controller);
}

void EditInspector::WhenEnabled() {
    HotKeyHelper::AddKeyBindings(
        *this, {{"새 레벨 생성", "N", {"Left Ctrl"}, [this] { StartRoutine(CheckAndCreateNewLevel()); }},
                {"작업중인 레벨 초기화",
                 "R",
                 {"Left Ctrl"},
                 [this] { StartRoutine(InitializeLevel(Dialogs::Shown)); }},
                {"레벨 저장", "S", {"Left Ctrl"}, [this] { SaveLevel(); }},
                {"이전 레벨로 이동", "[", {}, [this] { StartRoutine(MovePrevLevel()); }},
                {"다음 레벨로 이동", "]", {}, [this] { StartRoutine(MoveNextLevel()); }}});
}

void EditInspector::WhenDisabled() {
    HotKeyHelper::RemoveKeyBindings(*this);
}

}  // namespace tools
