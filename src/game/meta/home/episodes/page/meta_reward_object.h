#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
}  // namespace engine

namespace game {

class RewardBubble;
struct RewardData;
struct TaskData;

// A task's chest on the progress bar, with a bubble that tells what is in it.
class MetaRewardObject final : public engine::Component {
public:
    // It shows only for a task that has a chest and is still to be done.
    void Init(int currTaskIndex, int index, const TaskData& taskData);
    // Opens the bubble for two seconds, or closes the open one.
    void ShowBubble();
    // At once.
    void HideBubble();
    void Release() { bubbleMove.Kill(); }

    void Describe(engine::Fields& fields) override;

private:
    void SetRewardBox(const RewardData& reward);
    void SetBubble(const RewardData& reward);

    engine::Image* imageBottom = nullptr;
    engine::Image* imageTop = nullptr;
    RewardBubble* rewardBubble = nullptr;
    engine::Tween bubbleMove;
};

}  // namespace game
