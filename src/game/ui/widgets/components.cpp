#include "game/ui/widgets/components.h"

#include "engine/scene/template_library.h"
#include "game/ui/widgets/animator_sound.h"
#include "game/ui/widgets/buttons/button_scale_transition.h"
#include "game/ui/widgets/buttons/button_tweener.h"
#include "game/ui/widgets/buttons/custom_button.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/popups/custom_scale_animation.h"
#include "game/ui/widgets/popups/custom_slide_animation.h"
#include "game/ui/widgets/popups/top_button_canvas_on_popup.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "game/ui/widgets/scene/preserve_scene_object.h"
#include "game/ui/widgets/scene/transform_tracer.h"

namespace game {

void RegisterWidgetComponents() {
    engine::RegisterComponent<AnimatorSound>("AnimatorSound");
    engine::RegisterComponent<ButtonScaleTransition>("ButtonScaleTransition");
    engine::RegisterComponent<ButtonTweener>("ButtonTweener");
    engine::RegisterComponent<CustomButton>("CustomButton");
    engine::RegisterComponent<CustomScaleAnimation>("CustomScaleAnimation");
    engine::RegisterComponent<CustomSlideAnimation>("CustomSlideAnimation");
    engine::RegisterComponent<EffectHandler>("EffectHandler");
    engine::RegisterComponent<OnObjectClickHandler>("OnObjectClickHandler");
    engine::RegisterComponent<PreserveSceneObject>("PreserveSceneObject");
    engine::RegisterComponent<TopButtonCanvasOnPopup>("TopButtonCanvasOnPopup");
    engine::RegisterComponent<TransformTracer>("TransformTracer");
}

}  // namespace game
