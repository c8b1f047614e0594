/*
 * Declares the timer that makes the pieces of the best move wobble, and the record it needs to
 * undo that. The tweens, the glows and the merge effect all last until Reset, which the destructor
 * calls too.
 */
#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"
#include "game/play/hints/hint_timer.h"
#include "game/ui/widgets/effect_handler.h"

#include <optional>
#include <vector>

namespace game {

// After five seconds the pieces of the best move wobble and glow, until Reset puts them back as they were.
class SwapHintTimer final : public IHintTimer {
public:
    // The tweens loop endlessly, so without this they would outlive the timer and the glows would
    // not return to the pool.
    ~SwapHintTimer() override { Reset(); }

    void Reset() override;
    void UpdateTimer(board::PlayGameController& controller, board::PlayGameView& view) override;

private:
    enum class Role { Moving, Other };
    // What Reset needs for one piece. The handles can be empty by then, so they are tested before
    // use.
    struct TweenInfo {
        engine::Tween tween;
        engine::Handle<engine::SceneObject> transform;
        engine::Vec3 originScale, originLocalPos, originRotation;
        engine::Handle<engine::SceneObject> glowEffect;
    };

    void ShowHint(board::PlayGameController& controller, const board::PlayGameView& view);
    void CreateTweens(const board::IInteraction& interaction, const board::PlayGameView& view);
    void CreateMergeEffect(std::span<board::Tile* const> tiles, const board::PlayGameView& view);
    void Animate(engine::SceneObject& piece, Role role, engine::Vec3 direction);
    static engine::Curve GetAnimationCurve(Role role);

    std::vector<TweenInfo> tweens;
    std::optional<EffectHolder> specialHintEffect;
    // True from the showing of a hint until Reset; no time is counted meanwhile.
    bool showHint = false;
};

}  // namespace game
