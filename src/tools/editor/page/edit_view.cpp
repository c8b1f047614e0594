/*
 * Drives the designer's editor and the helper that opens it. LevelEditorHelper::Initialize must
 * store a host before ShowEditor creates the view from a template. The view takes that host when
 * it is enabled, and when it starts it uses the host to set up the desk and the inspector's
 * sections, then loads the first level. Playing goes back through the host, which may hide the
 * view and show it again, so what WhenEnabled sets up WhenDisabled undoes.
 */
#include "tools/editor/page/edit_view.h"

#include "engine/core/frame_loop.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "engine/scene/window.h"
#include "foundation/diagnostics/colored_debug.h"
#include "foundation/diagnostics/singleton.h"
#include "tools/editor/board/board_painter.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/page/edit_desk.h"
#include "tools/hot_keys/hot_key_helper.h"

namespace tools {
namespace {

// DestroyEditor does not reset the view here; ShowEditor relies on the handle giving null once the
// view is gone.
struct OpenEditor : foundation::Singleton<OpenEditor> {
    std::shared_ptr<IEditViewInitializer> initializer;
    engine::Handle<EditView> view;
};

void Refuse(std::string_view why) {
    foundation::ColoredDebug::Log(why, foundation::DebugColor::Red);
}

// The game's screens stand between two bars in a wide window, a level's trial too; the editor wants all the
// room that it can get.
void UseWholeWindow(bool yes) {
    if (engine::Window* const window = engine::Window::Current()) window->LendBars(yes);
}

}  // namespace

EditInspector& EditView::Inspector() const {
    return desk->Inspector();
}

// Only Changes::Saved goes on, since the host's Play counts on a saved level.
engine::Task<> EditView::Play() {
    if (co_await Inspector().CheckModifiedLevel() != Changes::Saved) co_return;
    // Out of this routine, which ends when the host hides the editor.
    engine::FrameLoop::Current().AtFrameEnd([self = engine::Handle<EditView>(this)] {
        // By the end of the frame the editor may have been destroyed or hidden, and then no play
        // starts.
        if (self && self->IsActive()) self->host->Play(*self);
    });
}

void EditView::AddWheelKeyCodeCombinations(char key, board::Layer layer) {
    desk->GameView().Object().Get<BoardPainter>()->AddWheelKeyCodeCombinations(key, layer);
}

void EditView::ResetTimeScale() {
    engine::FrameLoop::Current().SetTimeScale(1);
}

// Runs again each time the editor is shown, as after a trial. The host is taken only the first
// time, so a later LevelEditorHelper::Initialize does not change the host of a view that has one.
void EditView::WhenEnabled() {
    UseWholeWindow(true);
    if (!host) host = LevelEditorHelper::Initializer();
    if (!host) return;
    ResetTimeScale();
    HotKeyHelper::AddKeyBindings(*this, {{"게임 실행", "A", {}, [this] { StartRoutine(Play()); }}});
    host->OnEnterEditView(*this);
}

void EditView::WhenDisabled() {
    UseWholeWindow(false);
    HotKeyHelper::RemoveKeyBindings(*this);
    if (host) host->OnLeaveEditView(*this);
}

// Needs the host that WhenEnabled took. The desk comes first, because the sections are given its
// inspector, and the host's OnInitialize runs before any level is loaded.
void EditView::WhenStarted() {
    if (!host) return;
    desk->Initialize(host->GameInitializer(), host->LevelExporter(), [this] { StartRoutine(Play()); });
    editInspectorUI->Initialize(Inspector(), host->ComponentNames());
    countingMissions = desk->GameView().OnEntityChanged.Add([this] { editInspectorUI->RefreshMissions(); });
    host->OnInitialize(*this);
    Inspector().LoadFirstLevel(NewLevel::Saved);
}

void EditView::Describe(engine::Fields& fields) {
    fields.Add("desk", desk).Add("editInspectorUI", editInspectorUI);
}

void LevelEditorHelper::Initialize(std::shared_ptr<IEditViewInitializer> initializer) {
    OpenEditor::Instance().initializer = std::move(initializer);
}

std::shared_ptr<IEditViewInitializer> LevelEditorHelper::Initializer() {
    return OpenEditor::Instance().initializer;
}

EditView* LevelEditorHelper::View() {
    return OpenEditor::Instance().view.Get();
}

// Refuses with a red log line when no host is set or an editor is already open. A screen of 1920
// by 1080 has a ratio of about 1.78 and gets the horizontal layout; a square one, at exactly 1,
// gets the vertical.
void LevelEditorHelper::ShowEditor() {
    if (!IsInitialized())
        return Refuse("초기화되지 않았습니다. LevelEditorHelper.Initialize() 함수를 먼저 불러주세요.");
    if (View()) return Refuse("이미 열려있습니다.");
    // Before the layout is chosen.
    UseWholeWindow(true);
    engine::Scene& scene = engine::Scene::Current();
    const std::string name = scene.Screen().AspectRatio() > 1 ? "EditViewHorizontal" : "EditViewVertical";
    OpenEditor::Instance().view = scene.Assets().templates.Create(name, scene.Root())->Get<EditView>();
}

void LevelEditorHelper::DestroyEditor() {
    if (View()) View()->Object().Destroy();
}

}  // namespace tools
