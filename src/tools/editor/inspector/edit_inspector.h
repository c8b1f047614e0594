#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/editor/inspector/level_check.h"
#include "tools/editor/level/edit_game_controller.h"
#include "tools/editor/level/level_folder.h"
#include "tools/editor/level/level_utility.h"
#include "tools/editor/level/open_level_file.h"

namespace tools {

enum class Dialogs { Hidden, Shown };
enum class NewLevel { Saved, Unsaved };

// What became of the changes to a level that is about to be left. Kept: the designer wanted them saved and
// that was refused, or gave no answer; whoever asked must then stay with the level.
enum class Changes { Saved, Dropped, Kept };

// Owns the level that is edited, and leads from one level to the next. Each load, reset and resize makes a
// new controller and ends the undo history; one that fails leaves board and file as they were. A level stays
// with the file that it was opened for, wherever the designer works next.
class EditInspector final : public engine::Component {
public:
    static constexpr const char* StandAloneSavePath = "KESTRUNE_STANDALONE_LAST_EDIT_PATH_KEY";
    static constexpr int defaultWidth = 9, defaultHeight = 10;

    void Initialize(std::shared_ptr<const board::IGameInitializer> initializer, IEditGameView& boardView,
                    std::shared_ptr<ILevelExporter> exporter);

    // None before the first level.
    EditGameController* Controller() const { return controller.get(); }
    ILevelExporter* LevelExporter() const { return levelExporter.get(); }

    // -- where the designer works: the number and the folder of the next load
    int LevelIndex() const { return lastIndex; }
    void SetLevelIndex(int index);
    static int StoredLevelIndex();
    static std::string SavePath();
    static void SetSavePath(const std::string& path);
    // The level to open when an inspector is made again; -1 for the stored one.
    static int LastLevelIndex();
    static void SetLastLevelIndex(int index);

    // -- the open level
    const OpenLevelFile& File() const { return file; }
    bool Modified() const { return modified; }
    void SetModified(bool yes = true) { modified = yes; }
    // Of new and reset levels, and what Resize is to give. Each load sets them.
    int width = defaultWidth, height = defaultHeight;

    // -- loading and saving
    bool LoadLevel(Dialogs dialogs);
    // The level of the index, or else a new one. A damaged file is reported and left alone.
    void LoadFirstLevel(NewLevel inItsPlace);
    // False, with a dialog, when a check or the disk refuses.
    bool SaveLevel();
    bool CheckLevelClearVerification() { return controller && check.Run(*controller); }
    // What the latest check of this level said.
    const board::LevelVerifyResult& LastCheck() const { return check.Latest(); }
    engine::Task<Changes> CheckModifiedLevel();
    // The file's text, for a test play, after which the same level opens. None, with a dialog, without a
    // file.
    std::optional<std::string> LoadCurrentLevelData();
    // For the levels of those numbers, once the designer has agreed.
    engine::Task<> ChangeAuthors(int first, int last, std::string author);

    // -- other levels
    // A blank level in place of this one, once the designer has agreed.
    engine::Task<> InitializeLevel();
    int FindEmptyIndex() const { return Folder().FindEmptyIndex(lastIndex); }
    void CreateNewLevel();
    bool CreateNewLevelWithoutSave();
    engine::Task<> CheckAndCreateNewLevel();
    engine::Task<> MovePrevLevel() { return MoveBy(-1); }
    engine::Task<> MoveNextLevel() { return MoveBy(1); }
    // To a new, unsaved level where the index has no file.
    engine::Task<> ChangeLevelIndex(int index);
    // To the same number there, or else to the folder's first level.
    engine::Task<> ChangeFolder(std::string path);

    // Both ask first where work would be lost: tiles, or what could be undone.
    engine::Task<> Resize(LevelUtility::ResizeOption option);
    engine::Task<> Resize(int newWidth, int newHeight);
    void Reload(EditGameController& other);

    // After each new controller, while the one before still lives.
    engine::Listeners<EditGameController&> OnLoadLevel;

private:
    using Maker = std::function<std::unique_ptr<EditGameController>()>;

    static LevelFolder Folder() { return LevelFolder(SavePath()); }
    bool LoadLevel(int index, Dialogs dialogs);
    engine::Task<> MoveBy(int step);
    bool StartDefaultLevel(int index);
    void Open(int index, std::unique_ptr<EditGameController> level);
    void ReplaceByEdit(const Maker& make);
    engine::Task<> ReplaceBySize(Maker make);
    void Adopt(std::unique_ptr<EditGameController> level);

    std::shared_ptr<const board::IGameInitializer> game;
    IEditGameView* view = nullptr;
    std::shared_ptr<ILevelExporter> levelExporter;
    std::unique_ptr<EditGameController> controller;
    OpenLevelFile file;
    LevelCheck check;
    int lastIndex = 1;
    bool modified = false;
};

}  // namespace tools
