#pragma once

#include "board/level/model/clonable_parameter.h"

#include <optional>
#include <vector>

namespace board {

class Entity;

// Whether a creator may make that kind.
struct CreatorSelectionParameter {
    const Entity* createdEntity = nullptr;
    bool selected = false;
};

class CreatorParameter : public ClonableParameter<CreatorParameter> {
public:
    // Drops the selections of kinds that the game does not have.
    void OnDeserialize() override;

    // None in a level that was saved without selections.
    std::optional<std::vector<CreatorSelectionParameter>> creatorSelections;
};

}  // namespace board
