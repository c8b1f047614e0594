/*
 * Offers the inspector's level commands as keys for as long as this component is enabled. The
 * EditInspector must sit on the same object.
 */
#include "tools/editor/inspector/edit_inspector_keys.h"

#include "engine/scene/scene_object.h"
#include "tools/editor/inspector/edit_inspector.h"
#include "tools/hot_keys/hot_key_helper.h"

namespace tools {

void EditInspectorKeys::WhenEnabled() {
    auto& inspector = *Object().Get<EditInspector>();
    // Wraps a coroutine method as a key action: each press makes a new Task and hands it to the
    // inspector to run, since these flows may wait for a dialog. SaveLevel is a plain call and
    // needs no wrapping.
    const auto start = [&inspector](engine::Task<> (EditInspector::*flow)()) {
        return [&inspector, flow] { inspector.StartRoutine((inspector.*flow)()); };
    };
    HotKeyHelper::AddKeyBindings(
        *this, {{"새 레벨 생성", "N", {"Left Ctrl"}, start(&EditInspector::CheckAndCreateNewLevel)},
                {"작업중인 레벨 초기화", "R", {"Left Ctrl"}, start(&EditInspector::InitializeLevel)},
                {"레벨 저장", "S", {"Left Ctrl"}, [&inspector] { inspector.SaveLevel(); }},
                {"이전 레벨로 이동", "[", {}, start(&EditInspector::MovePrevLevel)},
                {"다음 레벨로 이동", "]", {}, start(&EditInspector::MoveNextLevel)}});
}

void EditInspectorKeys::WhenDisabled() {
    HotKeyHelper::RemoveKeyBindings(*this);
}

}  // namespace tools
