#include "resources/components.h"

#include "engine/scene/template_library.h"
#include "resources/localization/localized_components.h"

namespace resources {

void RegisterResourceComponents() {
    engine::RegisterComponent<LocalizationSprite>("LocalizationSprite");
    engine::RegisterComponent<LocalizationText>("LocalizationText");
}

}  // namespace resources
