#pragma once

#include "engine/motion/animator.h"
#include "engine/scene/component.h"
#include "engine/scene/drawing/sorting.h"
#include "engine/scene/fields.h"

#include <string>
#include <string_view>

namespace game {

// The chef beside the goals. What he does when is the play view's to say.
class MainCharacterView final : public engine::Component {
public:
    void SetLayer(const std::string& layerName) { sortingGroup->SetSortingLayer(layerName); }
    void ShowAnimation(std::string_view state) { animator->Play(state); }

    void Describe(engine::Fields& fields) override {
        fields.Add("sortingGroup", sortingGroup).Add("animator", animator);
    }

private:
    engine::SortingGroup* sortingGroup = nullptr;
    engine::Animator* animator = nullptr;
};

}  // namespace game
