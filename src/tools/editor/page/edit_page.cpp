/*
 * Runs the editor page inside the game, with its strip of developer controls. On entry the page
 * sets up the desk, then the strip, and the strip calls back into LoadNewDataSet, which picks the
 * save path and loads the first level. Starting a test play, going home, opening the sections
 * editor and changing the data set each wait for CheckModifiedLevel first and stop when it answers
 * Changes::Kept. The save path of a test play outlasts the page's exit in CachedSavePath, so that
 * the next load returns to the same folder.
 */
#include "tools/editor/page/edit_page.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "game/board/progress/data_set_manager.h"
#include "game/board/progress/player_info.h"
#include "game/board/setup/custom_game_initializer.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/play_page_param.h"
#include "game/ui/pages/page_utility.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/page/edit_desk.h"
#include "tools/editor/page/game_editor_host.h"
#include "tools/editor/sheets/level_sheets.h"
#include "tools/panel/form.h"
#include "tools/panel/tinkerdeck_manager.h"
#include "ui/page/page_manager.h"

namespace tools {
namespace {

using game::DataSetManager;
using game::PageUtility;

// Set from the start of a test play until the page is back.
struct CachedSavePath : foundation::Singleton<CachedSavePath> {
    std::string path;
};

}  // namespace

// The cached path is taken and emptied in one step, so it serves for one load only. After a test
// play from folder P the first call opens P whatever the set is; a later call with set "A" opens
// the folder that FolderOf("A") gives.
void EditPage::LoadNewDataSet(const std::string& set) {
    const std::string cached = std::exchange(CachedSavePath::Instance().path, {});
    EditInspector::SetSavePath(cached.empty() ? GameEditorHost::FolderOf(set) : cached);
    desk->Inspector().LoadFirstLevel(NewLevel::Unsaved);
}

// Takes the folder name that follows the prefix: "Assets/data/text/A/000_NORMAL/000_NORMAL" leaves
// "A/000_NORMAL/000_NORMAL", and so "A" becomes the manual postfix. A path without the prefix
// changes nothing and gives no warning; one with no slash after the set's name only warns.
void EditPage::SetDatasetByPath() const {
    constexpr std::string_view sets = "Assets/data/text/";
    const std::string path = EditInspector::SavePath();
    const size_t start = path.find(sets);
    if (start == path.npos) return;
    const std::string rest = path.substr(start + sets.size());
    if (rest.find('/') == rest.npos) return foundation::Debugger::Warning("No data set is named in " + path);
    DataSetManager::SetManualPostfix(rest.substr(0, rest.find('/')));
}

// The path is cached only once the level text is in hand, so a play that is called off leaves
// nothing behind for LoadNewDataSet. The inspector's level index is lowered by one for the play
// page: level 1 goes over as 0.
engine::Task<> EditPage::Play() {
    EditInspector& inspector = desk->Inspector();
    if (changeDatasetOnPlayTest) SetDatasetByPath();
    if (co_await inspector.CheckModifiedLevel() == Changes::Kept) co_return;
    const std::optional<std::string> level = inspector.LoadCurrentLevelData();
    if (!level) co_return;
    CachedSavePath::Instance().path = EditInspector::SavePath();
    PageUtility::StartChange(
        "PlayPage", game::PlayPageParam{
                        .levelIndex = inspector.LevelIndex() - 1, .levelString = *level, .fromEdit = true});
}

engine::Task<> EditPage::EscapeToMainPage() {
    if (co_await desk->Inspector().CheckModifiedLevel() != Changes::Kept)
        PageUtility::StartChange("MainPage");
}

HotKeyBindings EditPage::HotKeys() {
    // Wraps a member coroutine as a hot key action. Whether the page is active is asked at each
    // key press, not when the bindings are made.
    const auto whileShown = [this](engine::Task<> (EditPage::*flow)()) {
        return [this, flow] {
            if (!IsActive()) return;
            // Or its release would dismiss the question that it raises.
            GetScene().Input().TakeKey("Escape");
            StartRoutine((this->*flow)());
        };
    };
    return {{"게임 실행", "A", {}, whileShown(&EditPage::Play)},
            {"메인 페이지로 이동", "Escape", {}, whileShown(&EditPage::EscapeToMainPage)}};
}

// The order matters: RefreshDataSetText loads a level through the desk's inspector and reads the
// strip's editPage, so Initialize and AddControls must both have run before it.
void EditPage::OnWillEnter(const ui::AnyValue&) {
    engine::FrameLoop::Current().SetTimeScale(1);
    game::BoosterData::ClearReadyBooster();
    desk->Initialize(std::make_shared<game::CustomGameInitializer>(), std::make_shared<CustomLevelExporter>(),
                     [this] { StartRoutine(Play()); });
    strip->AddControls(*this);
    strip->RefreshDataSetText();
}

void EditPage::ActiveSolver(bool active) {
    TinkerdeckManager::Instance().ActivateGestureDetector(active);
}

engine::Task<> EditPage::OpenDesignersEditor() {
    if (co_await desk->Inspector().CheckModifiedLevel() == Changes::Kept) co_return;
    // Hiding the page ends this routine.
    engine::FrameLoop::Current().AtFrameEnd([page = engine::Handle<EditPage>(this)] {
        // The page may be gone by the end of the frame or by the time the other editor closes, so
        // both callbacks test the handle. On return the level index is set from the stored one
        // before the load.
        if (!page) return;
        page->Hide();
        GameEditorHost::Open("", [page] {
            if (!page) return;
            page->Show();
            page->desk->Inspector().SetLevelIndex(EditInspector::StoredLevelIndex());
            page->desk->Inspector().LoadFirstLevel(NewLevel::Unsaved);
        });
    });
}

void EditPage::Describe(engine::Fields& fields) {
    fields.Add("desk", desk).Add("strip", strip).Add("changeDatasetOnPlayTest", changeDatasetOnPlayTest);
}

// The page is made once and found by name afterwards. It is created switched off and registered
// with the page manager before the change, which looks it up by that name.
void EditPage::StartPage() {
    engine::Scene& scene = engine::Scene::Current();
    engine::SceneObject& pages = scene.Root().GetBelow<ui::PageParent>()->Object();
    if (!pages.Find(Name)) {
        engine::SceneObject& made =
            *scene.Assets().templates.Create(Name, pages, engine::Creation::SwitchedOff);
        ui::PageManager::Add(Name, *made.Get<EditPage>());
    }
    ui::PageManager::ChangeImmediate(Name);
}

// -- the strip

void EditPageCheatView::AddControls(EditPage& page) {
    editPage = &page;
    const Form form(Object());
    // Emptied first, or entering the page again would add a second set of controls.
    form.Clear();
    form.Label("dataSetText", [] { return "DataSet:" + DataSetManager::GetPostfix(); });
    form.Button("Next set", [this] { StartRoutine(OnClickNextSet()); });
    form.Check("No tutorials",
               {game::PlayerInfo::AlwaysDisableTutorial, game::PlayerInfo::SetAlwaysDisableTutorial});
    form.Button("Sections", [this] { editPage->StartRoutine(editPage->OpenDesignersEditor()); });
    form.Button("Home", [this] { editPage->StartRoutine(editPage->EscapeToMainPage()); });
}

void EditPageCheatView::RefreshDataSetText() const {
    Form(Object()).Redraw();
    editPage->LoadNewDataSet(DataSetManager::GetPostfix());
}

// With Changes::Kept neither the data set nor the text changes, and the level stays open.
engine::Task<> EditPageCheatView::OnClickNextSet() {
    if (co_await editPage->Desk().Inspector().CheckModifiedLevel() == Changes::Kept) co_return;
    DataSetManager::ChangeToNextDataSet();
    RefreshDataSetText();
}

}  // namespace tools
