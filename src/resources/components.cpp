/*
 * Ties the names that templates use to the component classes behind them.
 */
#include "resources/components.h"

#include "engine/scene/template_library.h"
#include "foundation/scene/editor_markers.h"
#include "resources/asset_bundle_manager.h"
#include "resources/localization/localized_components.h"
#include "resources/pool/recycler.h"

namespace resources {

// The strings are what templates refer to, not the class names. A class can be renamed freely, but
// changing a string cuts off the templates that still use the old one.
void RegisterResourceComponents() {
    // On an Image and on a SpriteDrawer it does the same.
    engine::RegisterComponent<LocalizationSprite>("LocalizationImage");
    engine::RegisterComponent<LocalizationSprite>("LocalizationSpriteRenderer");
    engine::RegisterComponent<LocalizationText>("LocalizationText");
    engine::RegisterComponent<QJRecycler>("QJRecycler");
    engine::RegisterComponent<AssetBundleManager>("AssetBundleManager");
    engine::RegisterComponent<foundation::CommentComponent>("CommentComponent");
    engine::RegisterComponent<foundation::ComponentChecker>("ComponentChecker");
}

}  // namespace resources
