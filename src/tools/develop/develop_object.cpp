/*
 * Switches its object on or off at start, by comparing the chosen kinds of build with the running
 * one.
 */
#include "tools/develop/develop_object.h"

#include "engine/scene/fields.h"
#include "game/board/setup/define.h"
#include "platform/profile/profile.h"

namespace tools {

void DevelopObject::WhenStarted() {
    // One match is enough: Type 3 shows the object in the editor or with cheats enabled, and Type
    // 0 hides it.
    Object().SetActive(((Type & EDITOR) && game::Define::IsEngineEditor()) ||
                       ((Type & CHEAT) && platform::Profile::IsEnableCheat()) ||
                       ((Type & DEVELOP) && !game::Define::IsDeploy()));
}

void DevelopObject::Describe(engine::Fields& fields) {
    fields.Add("Type", Type);
}

}  // namespace tools
