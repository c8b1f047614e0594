/*
 * Registers the develop components with the engine under fixed names.
 */
#include "tools/develop/components.h"

#include "engine/scene/template_library.h"
#include "tools/develop/cheat_parameters_manager.h"
#include "tools/develop/develop_game_view.h"
#include "tools/develop/develop_object.h"
#include "tools/develop/privacy_policy_popup_sample.h"

namespace tools {

void RegisterDevelopComponents() {
    using engine::RegisterComponent;
    // The names are written out, not derived from the types, so renaming a class doesn't change
    // the name it is registered under.
    RegisterComponent<CheatParametersManager>("CheatParametersManager");
    RegisterComponent<DevelopGameView>("DevelopGameView");
    RegisterComponent<DevelopObject>("DevelopObject");
    RegisterComponent<PrivacyPolicyPopupSample>("PrivacyPolicyPopupSample");
}

}  // namespace tools
