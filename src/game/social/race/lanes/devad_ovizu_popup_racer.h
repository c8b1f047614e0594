#pragma once

#include "engine/scene/component.h"
#include "game/social/race/service/vantrell_race_data.h"

namespace engine {
class Animator;
class Image;
class LayoutRect;
class TextLabel;
}  // namespace engine

namespace game {

// The dog of a lane, with its score in a bubble.
class DevadOvizuPopupRacer final : public engine::Component {
public:
    void InitBeforeAnim(const vantrell::VantrellItemData& row, int shownScore);
    void SetScore(int score);

    // Along the lane, in the lane's own measures.
    float X() const;
    void SetX(float x);
    // It keeps running on the spot until AnimStop.
    engine::Task<> AnimMove(float x, double seconds);
    void AnimStop();

    void Describe(engine::Fields& fields) override;

private:
    void SetDog(bool isMe);
    void SetScoreView(const vantrell::VantrellItemData& row);

    engine::Animator* duzeAnimator = nullptr;
    engine::Animator* otherDogAnimator = nullptr;
    engine::Image* scoreBubbleBg = nullptr;
    engine::TextLabel* scoreText = nullptr;
    engine::SortingGroup* sortingGroup = nullptr;
    engine::Animator* animator = nullptr;  // of the dog that shows
};

// The name tag of a lane. At the first entry it waits beside the screen.
class DevadOvizuPopupPlayer final : public engine::Component {
public:
    void Init(const vantrell::VantrellItemData& row);
    void AnimAppear();

    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* myRectTransform = nullptr;
    engine::Image* bgImage = nullptr;
    engine::TextLabel* userNameLabel = nullptr;
    float originPosX = 0;
};

}  // namespace game
