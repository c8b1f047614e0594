#pragma once

#include "engine/graphics/sprite.h"
#include "engine/scene/component.h"

#include <functional>
#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class SmallRewardChest;
class TickAnimTimerHolder;

// The picture at the top of the rush's popups: the time left, and after the end the rank with its chest.
class DazeziDedaPicture final : public engine::Component {
public:
    // It opens the invitation as an explanation.
    enum class TutorialButton { Hidden, Shown };

    void InitOnOpen(TutorialButton tutorialButton) { InitInternal(Season::Running, tutorialButton); }
    void InitOnFinish(int rank);
    void InitOnClaim(int rank, const std::string& spriteName);
    void SetTimer(std::function<void()> onTimerEnd = {});

    void Describe(engine::Fields& fields) override;

private:
    enum class Season { Running, Ended };

    void InitInternal(Season season, TutorialButton tutorialButton);
    void OnClickTutorial();
    static engine::Task<> ShowAlarmPopup(engine::Handle<DazeziDedaPicture> picture);

    engine::Image* bgImage = nullptr;
    engine::SceneObject* goOpen = nullptr;
    engine::SceneObject* goEnd = nullptr;
    engine::SceneObject* goTutorialButton = nullptr;
    engine::TextLabel* rankText = nullptr;
    engine::SceneObject* goReward = nullptr;
    SmallRewardChest* rewardChest = nullptr;
    TickAnimTimerHolder* timerHolder = nullptr;
    engine::SpriteRef startImage, endImage;
};

}  // namespace game
