#pragma once

#include "engine/ui/scroll_view.h"

#include <vector>

namespace game {

// A scroll view that a pinch doesn't move.
class LevelScrollRect final : public engine::ScrollView {
public:
    void OnBeginDrag(const engine::PointerEvent& event) override;
    void OnDrag(const engine::PointerEvent& event) override;

private:
    bool IsMultiTouch() const;
};

// Shows a level's stars by one of three pictures, or by none.
class LevelStarHolder final : public engine::Component {
public:
    // By the number under which StarCount keeps the level.
    void InitLevelStarHolder(int level);
    void Describe(engine::Fields& fields) override;

private:
    std::vector<engine::SceneObject*> stars;  // for one, two and three
};

}  // namespace game
