#include "game/meta/home/widgets/level_list_parts.h"

#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "game/board/progress/level_counts.h"

namespace game {

bool LevelScrollRect::IsMultiTouch() const {
    return GetScene().Input().Touches().size() >= 2;
}

void LevelScrollRect::OnBeginDrag(const engine::PointerEvent& event) {
    if (!IsMultiTouch()) ScrollView::OnBeginDrag(event);
}

// The end always gets through: a list that missed it would stay held, and take no other finger.
void LevelScrollRect::OnDrag(const engine::PointerEvent& event) {
    if (!IsMultiTouch()) ScrollView::OnDrag(event);
}

void LevelStarHolder::InitLevelStarHolder(int level) {
    const int count = StarCount::Get(level);
    int shows = 0;
    for (engine::SceneObject* picture : stars)
        picture->SetActive(++shows == count);
}

void LevelStarHolder::Describe(engine::Fields& fields) {
    fields.Add("stars", stars);
}

}  // namespace game
