/*
 * Shows the ribbon at the start of a level, flies the ability icon to the moves panel and then
 * closes itself. OnDidEnter takes the controller from the popup's parameter and hands it to
 * Appear, which times the flight and the closing.
 */
#include "game/play/popups/banners/ready_ribbon_popup.h"

#include "engine/core/frame_loop.h"
#include "engine/graphics/units.h"
#include "engine/motion/object_tweens.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/progress/player_info.h"
#include "game/ui/widgets/effect_handler.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "game/views/play/custom_play_game_view.h"
#include "game/views/play/moves_panel.h"

namespace game {

using namespace engine;

void ReadyRibbonPopup::OnWillEnter(const ui::AnyValue&) {
    abilityIcon->SetActive(false);
}

void ReadyRibbonPopup::OnDidEnter(const ui::AnyValue& param) {
    BannerPopup::OnDidEnter(param);
    StartRoutine(Appear(param.Or<CustomPlayGameController*>()));
}

Task<> ReadyRibbonPopup::Appear(CustomPlayGameController* controller) {
    StartRoutine(LoadMascot());
    co_await Delay(0.5);
    // The play may have ended meanwhile.
    if (controller && controller == PlayerInfo::TryToGetGameController()) GainAbilityAnimation(*controller);
    // The flight takes 1.5 seconds as well: half a second up, half a second of rest, half a second
    // to the panel. So the popup starts to close as the icon lands.
    co_await CloseAfter(1.5);
}

void ReadyRibbonPopup::GainAbilityAnimation(CustomPlayGameController& controller) {
    const auto* const view = dynamic_cast<CustomPlayGameView*>(controller.View());
    // Without the expected view there is no panel to fly to. The icon then stays hidden, as
    // OnWillEnter left it.
    if (!view) return;
    SceneObject& moves = view->MovesPanel().MoveLeftTransform();
    abilityIcon->SetActive(true);
    // The last callback refers to `moves`, which belongs to the play's view and not to this popup,
    // so `moves` is made the target of the sequence.
    Sequence()
        .Insert(0, MoveWorld(*abilityIcon, Vec3{-0.5f, 3, 0} * worldUnit, 0.5).SetEase(Ease::OutBack))
        .Insert(0, ScaleTo(*abilityIcon, 1.5f, 0.5).SetEase(Ease::OutBack))
        .InsertCallback(0.5, [] { SFXSoundIntervalHelper::Play("dragon_ability1"); })
        .Insert(1, MoveWorld(*abilityIcon, moves.WorldPosition(), 0.5).SetEase(Ease::InQuad))
        .Insert(1, ScaleTo(*abilityIcon, 1.f, 0.5).SetEase(Ease::InQuad))
        .SetTarget(moves)
        .OnComplete([&moves] {
            SFXSoundIntervalHelper::Play("all_collect");
            EffectHandler::CreateEffect("MissionGet", moves, {});
        });
}

void ReadyRibbonPopup::Describe(Fields& fields) {
    BannerPopup::Describe(fields);
    fields.Add("abilityIcon", abilityIcon).Add("abilityCount", abilityCount).Add("dragonRoot", dragonRoot);
}

}  // namespace game
