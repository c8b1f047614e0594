/*
 * Makes the widgets' components known to the engine's template library, each under a string that
 * equals its class name. The one function keeps no state and does nothing but register, so it has
 * to run before a template that names one of these types is built. What a template may then set on
 * a component comes from that type's own Describe.
 */
#include "game/ui/widgets/components.h"

#include "engine/scene/template_library.h"
#include "game/ui/widgets/animator_sound.h"
#include "game/ui/widgets/badge_views.h"
#include "game/ui/widgets/buttons/button_scale_transition.h"
#include "game/ui/widgets/buttons/button_tweener.h"
#include "game/ui/widgets/buttons/custom_button.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/layout/layout_size_updater.h"
#include "game/ui/widgets/layout/safe_areas.h"
#include "game/ui/widgets/layout/sorting_orders.h"
#include "game/ui/widgets/layout/sprite_mask_scaler.h"
#include "game/ui/widgets/layout/stitch_handler.h"
#include "game/ui/widgets/popups/custom_scale_animation.h"
#include "game/ui/widgets/popups/custom_slide_animation.h"
#include "game/ui/widgets/popups/top_button_canvas_on_popup.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"
#include "game/ui/widgets/scene/preserve_scene_object.h"
#include "game/ui/widgets/scene/scalers.h"
#include "game/ui/widgets/scene/sliced_filled_image.h"
#include "game/ui/widgets/scene/transform_tracer.h"
#include "game/ui/widgets/spline/bezier_spline.h"
#include "game/ui/widgets/spline/spline_decorator.h"
#include "game/ui/widgets/spline/spline_walker.h"
#include "game/ui/widgets/text_effect_handler.h"
#include "game/ui/widgets/timers/async_anim_timer_holder.h"
#include "game/ui/widgets/timers/tick_timer_holders.h"
#include "game/ui/widgets/toast_message_anim.h"

namespace game {

// A new widget component needs its include above and a line here. Templates refer to the string,
// not to the class: when a class is renamed, either keep its string or change the templates along
// with it. The list is in alphabetical order, which makes a missing or doubled entry easy to spot.
void RegisterWidgetComponents() {
    engine::RegisterComponent<AnimatorSound>("AnimatorSound");
    engine::RegisterComponent<AsyncAnimTimerHolder>("AsyncAnimTimerHolder");
    engine::RegisterComponent<BezierSpline>("BezierSpline");
    // This and ButtonTweener both write a scale on a press, so on the same target they would work
    // against each other. This one heeds a disabled Button and tutorials; ButtonTweener asks for
    // neither.
    engine::RegisterComponent<ButtonScaleTransition>("ButtonScaleTransition");
    engine::RegisterComponent<ButtonTweener>("ButtonTweener");
    engine::RegisterComponent<CanvasUpdateChildrenOrder>("CanvasUpdateChildrenOrder");
    // Being a type of its own, it is named in a template in place of the plain button, whose
    // fields it describes too.
    engine::RegisterComponent<CustomButton>("CustomButton");
    engine::RegisterComponent<CustomSafeArea>("CustomSafeArea");
    engine::RegisterComponent<CustomScaleAnimation>("CustomScaleAnimation");
    engine::RegisterComponent<CustomSlideAnimation>("CustomSlideAnimation");
    engine::RegisterComponent<EffectHandler>("EffectHandler");
    engine::RegisterComponent<Gauge>("Gauge");
    engine::RegisterComponent<InfiniteScaler>("InfiniteScaler");
    engine::RegisterComponent<LayoutSizeUpdater>("LayoutSizeUpdater");
    engine::RegisterComponent<Line>("Line");
    engine::RegisterComponent<MinMaxSafeArea>("MinMaxSafeArea");
    // The other two badge views are abstract and can't be made from a template. Screens derive
    // from them, and those classes need a registration of their own.
    engine::RegisterComponent<NumberBadge>("NumberBadge");
    engine::RegisterComponent<OnObjectClickHandler>("OnObjectClickHandler");
    engine::RegisterComponent<PreserveSceneObject>("PreserveSceneObject");
    engine::RegisterComponent<ScaleOnActivate>("ScaleOnActivate");
    engine::RegisterComponent<SimpleSafeArea>("SimpleSafeArea");
    engine::RegisterComponent<SlicedFilledImage>("SlicedFilledImage");
    engine::RegisterComponent<SortingOrderAutoUpdate>("SortingOrderAutoUpdate");
    engine::RegisterComponent<SplineDecorator>("SplineDecorator");
    engine::RegisterComponent<SplineWalker>("SplineWalker");
    engine::RegisterComponent<SpriteMaskScaler>("SpriteMaskScaler");
    engine::RegisterComponent<StitchHandler>("StitchHandler");
    engine::RegisterComponent<TextEffectHandler>("TextEffectHandler");
    engine::RegisterComponent<TickAnimTimerHolder>("TickAnimTimerHolder");
    engine::RegisterComponent<TickTextTimerHolder>("TickTextTimerHolder");
    engine::RegisterComponent<ToastMessageAnim>("ToastMessageAnim");
    engine::RegisterComponent<TopButtonCanvasOnPopup>("TopButtonCanvasOnPopup");
    engine::RegisterComponent<TransformTracer>("TransformTracer");
}

}  // namespace game
