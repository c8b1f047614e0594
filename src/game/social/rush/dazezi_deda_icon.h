/*
 * Declares the home icon of the rush, which also serves the interfaces for the collecting
 * animation. AnimIcon passes the icon itself to its strategy component, while CollectForIconAnim
 * gives access to the stored rank and animation flag. The widget pointers start as null and are
 * registered by Describe, so they must be bound before Redraw or AnimIcon uses them.
 */
#pragma once

#include "game/meta/home/icons/base_icon.h"
#include "game/meta/home/icons/collect_anim_strategy.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class TickTextTimerHolder;

// The rush on the home: the rank that was last shown, the time left, and a chest once a reward waits.
class DazeziDedaIcon final : public BaseIcon, public IIconToAnim, public IAnimSpecsForCollectingIcon {
public:
    std::string PopupName() const override;
    ui::AnyValue PopupOpenParam() const override;
    int Priority() const override { return 2; }
    bool CanShow() const override;
    void Redraw() override;
    void Initialize() override;
    engine::Task<ui::AnyValue> ShowPopup() override;

    bool CanAnimIcon() const override;
    engine::Task<> AnimIcon() override { return collectAnimStrategy->Anim(*this); }
    ICollectForIconAnim& CollectForIconAnim() override;
    void InitGainIcon() override {}
    bool CanPlayCompleteAnim() const override { return false; }
    engine::Task<> AnimProgressUI() override { return {}; }
    void SetProgressReset() override {}

    void Describe(engine::Fields& fields) override;

private:
    void Draw();
    void SetRank();
    void SetTimer();
    engine::Task<> CheckEnd();

    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* openRoot = nullptr;
    engine::Image* bgImage = nullptr;
    engine::SceneObject* rankRoot = nullptr;
    engine::TextLabel* rankText = nullptr;
    TickTextTimerHolder* timerHolder = nullptr;
    engine::SceneObject* goAlert = nullptr;
    CollectAnimStrategy* collectAnimStrategy = nullptr;

    // The routine of the last CheckEnd, which Redraw tests so that only one runs at a time. It
    // stays 0 until the first Redraw.
    engine::RoutineId endCheck = 0;
};

}  // namespace game
