#pragma once

#include "engine/scene/component.h"
#include "engine/scene/fields.h"

#include <string>

// Components that do nothing in the game: they carry what an author wants to say in a template.

namespace foundation {

class CommentComponent final : public engine::Component {
public:
    void Describe(engine::Fields& fields) override { fields.Add("comment", comment); }

    std::string comment = "여기에 주석을 입력하세요.";
};

// Names an object, so that the template fails to load once that is gone.
class ComponentChecker final : public engine::Component {
public:
    void Describe(engine::Fields& fields) override { fields.Add("targetComponent", targetComponent); }

    engine::Component* targetComponent = nullptr;
};

}  // namespace foundation
