#include "resources/components.h"

#include "engine/scene/template_library.h"
#include "resources/localization/localized_components.h"

namespace resources {

void RegisterResourceComponents() {
    // On an Image and on a SpriteDrawer it does the same.
    engine::RegisterComponent<LocalizationSprite>("LocalizationImage");
    engine::RegisterComponent<LocalizationSprite>("LocalizationSpriteRenderer");
    engine::RegisterComponent<LocalizationText>("LocalizationText");
}

}  // namespace resources
