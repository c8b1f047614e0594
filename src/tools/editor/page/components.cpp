/*
 * Registers the editor's component types with the engine, each under a text name that equals its
 * class name. It is one flat list without conditions, so a single call covers them all.
 */
#include "tools/editor/page/components.h"

#include "engine/scene/template_library.h"
#include "tools/editor/board/active_key_scroll_rect.h"
#include "tools/editor/board/board_painter.h"
#include "tools/editor/board/camera_view.h"
#include "tools/editor/board/copy_and_paste_handler.h"
#include "tools/editor/board/edit_game_view.h"
#include "tools/editor/board/mini_map_canvas.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/editor/inspector/edit_inspector_keys.h"
#include "tools/editor/inspector/editor_bases.h"
#include "tools/editor/page/edit_desk.h"
#include "tools/editor/page/edit_page.h"
#include "tools/editor/page/edit_view.h"
#include "tools/editor/page/trial_play.h"
#include "tools/editor/popups/popup_utility.h"
#include "tools/editor/sections/framework_sections.h"
#include "tools/editor/sections/level_sections.h"
#include "tools/editor/sections/setting_sections.h"

namespace tools {

// A new component needs its header included above and a line here. The list is alphabetical, which
// makes a missing or doubled entry easy to spot.
void RegisterEditorComponents() {
    using engine::RegisterComponent;
    // The name is plain text that the compiler doesn't compare with the type, so renaming a class
    // leaves it behind; whatever refers to the component by name has to change along with it.
    RegisterComponent<ActiveKeyScrollRect>("ActiveKeyScrollRect");
    // EditDesk looks this up on the object that carries the EditGameView, so the two belong on the
    // same object.
    RegisterComponent<BoardPainter>("BoardPainter");
    RegisterComponent<BossComponent>("BossComponent");
    RegisterComponent<CameraComponent>("CameraComponent");
    RegisterComponent<CameraView>("CameraView");
    RegisterComponent<ClearInfoComponent>("ClearInfoComponent");
    RegisterComponent<CollectColorPopup>("CollectColorPopup");
    RegisterComponent<ColorComponent>("ColorComponent");
    RegisterComponent<CreatorSelectionPopup>("CreatorSelectionPopup");
    RegisterComponent<DifficultyComponent>("DifficultyComponent");
    // Works through other components, which it lists as fields in its Describe, such as the game
    // view and the mini map.
    RegisterComponent<EditDesk>("EditDesk");
    RegisterComponent<EditGameView>("EditGameView");
    // Looked up by EditDesk in the same way as BoardPainter, so it too has to sit beside the
    // EditGameView.
    RegisterComponent<EditGameViewCopyAndPasteHandler>("EditGameViewCopyAndPasteHandler");
    RegisterComponent<EditInspector>("EditInspector");
    RegisterComponent<EditInspectorKeys>("EditInspectorKeys");
    RegisterComponent<EditInspectorUI>("EditInspectorUI");
    RegisterComponent<EditPage>("EditPage");
    RegisterComponent<EditPageCheatView>("EditPageCheatView");
    RegisterComponent<EditTool>("EditTool");
    RegisterComponent<EditView>("EditView");
    RegisterComponent<GlobalSettingUITitle>("GlobalSettingUITitle");
    RegisterComponent<MessageBoxPopup>("MessageBoxPopup");
    RegisterComponent<MiniMapCanvas>("MiniMapCanvas");
    RegisterComponent<MysteryComponent>("MysteryComponent");
    RegisterComponent<OverviewComponent>("OverviewComponent");
    RegisterComponent<PieceSpreaderComponent>("PieceSpreaderComponent");
    RegisterComponent<ResizeComponent>("ResizeComponent");
    RegisterComponent<ScoreComponent>("ScoreComponent");
    RegisterComponent<SpawnPieceComponent>("SpawnPieceComponent");
    RegisterComponent<TimeBombComponent>("TimeBombComponent");
    RegisterComponent<TrialPlay>("TrialPlay");
}

}  // namespace tools
