/*
 * Brings the home's meta icon in line with the meta manager: hidden while the feature is off,
 * otherwise showing progress or the look for a finished game. It reads the state once for each
 * call of Init, so a later change shows after the next call.
 */
#include "game/meta/home/episodes/scenery/meta_icon.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/home/episodes/meta_manager.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

void MetaIcon::Init() {
    const MetaManager& meta = MetaManager::Instance();
    Object().SetActive(meta.IsActive());
    if (!meta.IsActive()) return;

    animator->SetEnabled(meta.IsWillClearTask());
    // Roots after the first are switched off in either case, and the first gives way to soon once
    // all is clear.
    for (SceneObject* const root : goRoot)
        root->SetActive(root == goRoot.front() && !meta.IsAllClear());
    soon->SetActive(meta.IsAllClear());
    // The index is capped at the count: 9 of 8 would show "8 / 8" and a full bar. Below that, 3 of
    // 8 fills 0.375 of it, which needs the casts, for whole numbers would divide to 0.
    const int done = std::min(meta.TaskIndex(), meta.TaskCount());
    imageValue->SetFillAmount(static_cast<float>(done) / static_cast<float>(meta.TaskCount()));
    textValue->SetText(fmt::format("{} / {}", done, meta.TaskCount()));
    goAlarm->SetActive(meta.IsWillClearTask());
}

void MetaIcon::Describe(Fields& fields) {
    fields.Add("animator", animator)
        .Add("goRoot", goRoot)
        .Add("soon", soon)
        .Add("imageValue", imageValue)
        .Add("textValue", textValue)
        .Add("goAlarm", goAlarm);
}

}  // namespace game
