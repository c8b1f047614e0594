/*
 * Fits the designer's editor to this game: it chooses the save folder, supplies the game's
 * initializer, exporter and component names, and runs trials. Open registers a new host and shows
 * the editor, whose view then calls back into the host. For a trial the editor is hidden, not
 * destroyed, and a callback given to TrialPlay shows it again.
 */
#include "tools/editor/page/game_editor_host.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/scene/scene.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/setup/custom_game_initializer.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/page/edit_desk.h"
#include "tools/editor/page/trial_play.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/editor/sheets/level_sheets.h"

namespace tools {
namespace {

// The frame-end callback holds its own copy of closed, because DestroyEditor takes away the view
// that runs this routine. The editor is destroyed before the caller is told.
engine::Task<> CloseOnceSaved(EditView* view, std::function<void()> closed) {
    if (co_await view->Inspector().CheckModifiedLevel() == Changes::Kept) co_return;
    engine::FrameLoop::Current().AtFrameEnd([closed] {
        LevelEditorHelper::DestroyEditor();
        closed();
    });
}

}  // namespace

// EditPage::SetDatasetByPath reads the set's name back out of this path, so the prefix must stay
// the same in both places.
std::string GameEditorHost::FolderOf(const std::string& dataSet) {
    return "Assets/data/text/" + dataSet + "/000_NORMAL/000_NORMAL";
}

// The close callback is stored before the editor is shown, since OnInitialize adds the Close
// button only if it finds one.
void GameEditorHost::Open(const std::string& folder, std::function<void()> onClose) {
    if (!folder.empty())
        EditInspector::SetSavePath(folder);
    else if (!engine::Preferences::Current().HasKey(EditInspector::StandAloneSavePath))
        EditInspector::SetSavePath(FolderOf(game::DataSetManager::MasterSetName));
    const auto host = std::make_shared<GameEditorHost>();
    host->closed = std::move(onClose);
    LevelEditorHelper::Initialize(host);
    LevelEditorHelper::ShowEditor();
}

std::shared_ptr<const board::IGameInitializer> GameEditorHost::GameInitializer() {
    return std::make_shared<game::CustomGameInitializer>();
}

std::shared_ptr<ILevelExporter> GameEditorHost::LevelExporter() {
    return std::make_shared<CustomLevelExporter>();
}

EditInspectorUI::ComponentNames GameEditorHost::ComponentNames() const {
    using enum board::GlobalSettingIndex;
    return {{NORMAL_PIECE, "ColorComponent"},
            {SPAWN_PIECE, "SpawnPieceComponent"},
            {SCORE, "ScoreComponent"},
            {CAMERA, "CameraComponent"},
            {MYSTERY, "MysteryComponent"},
            {TIME_BOMB, "TimeBombComponent"},
            {DIFFICULTY, "DifficultyComponent"},
            {PIECE_SPREADER, "PieceSpreaderComponent"},
            {BOSS, "BossComponent"},
            {CASCADING, ""},
            {REVERSE_GRAVITY, ""},
            {BOOSTER, ""}};
}

// Without level text it returns before anything is hidden. The editor is switched off before the
// trial is created, and comeBack tests a handle, as the editor may be gone when the trial ends.
void GameEditorHost::Play(EditView& view) {
    const std::optional<std::string> level = view.Inspector().LoadCurrentLevelData();
    if (!level) return;
    // The editor stays, with its level and its history.
    EditInspector::SetLastLevelIndex(-1);
    const auto comeBack = [editor = engine::Handle<engine::SceneObject>(view.Object())] {
        if (editor) editor->SetActive(true);
    };
    engine::Scene& scene = view.GetScene();
    view.Object().SetActive(false);
    auto& trial = *scene.Assets().templates.Create("TrialPlay", scene.Root())->Get<TrialPlay>();
    try {
        trial.Start(*level, view.Inspector().LevelIndex(), comeBack);
    } catch (const std::exception& error) {
        // Start stores its callback only near its end, so a trial that fails to load will not call
        // comeBack itself. The half-made trial is removed and the editor shown before the error is
        // told.
        trial.Object().Destroy();
        comeBack();
        PopupUtility::Tell("error", error.what());
    }
}

void GameEditorHost::OnInitialize(EditView& view) {
    // Capturing this is sound because the view shares ownership of its host.
    if (closed)
        view.Desk().AddButton("Close", [&view, this] { view.StartRoutine(CloseOnceSaved(&view, closed)); });
}

}  // namespace tools
