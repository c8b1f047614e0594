#pragma once

#include "board/model/rules/parameter.h"

#include <optional>
#include <vector>

namespace board {

class Entity;

// Whether a creator may make that kind.
struct CreatorSelectionParameter {
    const Entity* createdEntity = nullptr;
    bool selected = false;
};

class CreatorParameter : public Parameter {
public:
    std::unique_ptr<Parameter> Clone() const override { return std::make_unique<CreatorParameter>(*this); }

    // None in a level that was saved without selections.
    std::optional<std::vector<CreatorSelectionParameter>> creatorSelections;
};

}  // namespace board
