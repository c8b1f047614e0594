#include "game/social/team/widgets/input_field_checker.h"

#include "engine/scene/fields.h"

namespace game::troupel {

void InputFieldChecker::WhenCreated() {
    pattern = "([^" + characterSet + R"(\s\n]+))";
}

void InputFieldChecker::Describe(engine::Fields& fields) {
    fields.Add("characterSet", characterSet);
}

}  // namespace game::troupel
