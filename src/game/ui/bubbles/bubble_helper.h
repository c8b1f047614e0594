#pragma once

#include "foundation/scene/singleton_component.h"
#include "game/ui/bubbles/bubble_controller.h"

namespace game {

// Keeps at most one speech bubble open. The next press anywhere closes it; a tap on its own requester does
// not open it again.
class BubbleHelper final : public foundation::SingletonComponent<BubbleHelper> {
public:
    // In two lines when there are more than five.
    void ShowRewardBubble(const RewardBubbleController& controller,
                          BubbleEntrance entrance = BubbleEntrance::AtOnce);
    void ShowTwoLineRewardBubbleForce(const RewardBubbleController& controller, int firstRowCount,
                                      BubbleEntrance entrance = BubbleEntrance::AtOnce);
    void ShowTextBubble(const TextBubbleController& controller,
                        BubbleEntrance entrance = BubbleEntrance::AtOnce);
    // For a screen that leaves.
    void UnInit();

    // None while none is open.
    Bubble* OpenBubble() const { return lastbubble.bubble.Get(); }

    void EachFrame() override;

private:
    struct BubbleInfo {
        engine::Handle<Bubble> bubble;
        engine::Handle<BubbleRequester> requester;
        bool hasDuration = false;
    };

    void ShowBubble(const BubbleController& controller, BubbleEntrance entrance);
    engine::Task<> CloseLater();
    void MouseDown(engine::Vec2 place);
    void CheckClickSameBubble(engine::Vec2 place);
    void DestroyBubble();

    BubbleInfo lastbubble;
    bool reserveToggle = false;  // the next request is the click of the press that has just closed its bubble
};

}  // namespace game
