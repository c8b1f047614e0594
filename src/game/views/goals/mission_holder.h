#pragma once

#include "engine/scene/component.h"

namespace engine {
class Animator;
class Canvas;
class Fields;
class RowLayout;
class TextLabel;
}  // namespace engine

namespace game {

// The panel above the board with the goals of the level. In bonus time it counts coins in their place.
class MissionHolder final : public engine::Component {
public:
    // For a new level.
    void Init();
    void SetLayerName(const std::string& layerName);
    // Above the curtain of a tutorial that speaks of the goals, and back.
    void SetTutorial();
    void CloseTutorial();
    void SetTitleText(bool isBonus);
    // For that many goals, 1 to 4.
    void SetMissionSpace(int missionCount);

    // -- bonus time
    void ReadyBonusTime(int initialCoinCount);
    void SetCoin(int coinCount);
    // A coin has arrived. Coins may overtake each other: the count never falls.
    void AddCoin(int coinCount);
    // Where the coins fly to.
    engine::SceneObject& BonusCoinRoot() const { return *bonusCoinRoot; }

    void Describe(engine::Fields& fields) override;

private:
    void ChangeToBonus();

    engine::Canvas* canvas = nullptr;
    engine::RowLayout* layoutGroup = nullptr;
    engine::Animator* coinAnimator = nullptr;
    engine::SceneObject* bonusCoinRoot = nullptr;
    engine::TextLabel* bonusCoinCountText = nullptr;
    engine::TextLabel* titleText = nullptr;
    engine::Animator* animator = nullptr;
    int currCoin = 0;
};

}  // namespace game
