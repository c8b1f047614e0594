#pragma once

#include "engine/scene/component.h"

#include <vector>

namespace engine {
class Animator;
class TextLabel;
}  // namespace engine

namespace game {

class EventPopupPlayButtonHolder;
class Gauge;

// What the piggy bank's popup shows. All but the gauge follow the coins that are really in it.
class PiggyBankPopupView final : public engine::Component {
public:
    void Init(bool isUnlock);
    engine::Task<> AnimGauge();
    void ClosePopupWithPlayButtonResult(bool goToLevel);

    void Describe(engine::Fields& fields) override;

private:
    void SetPiggyView();
    void SetCoinCount();
    void SetButtons();
    void SetDescription();
    void SetGauge();
    static void SetPriceText(engine::TextLabel& label);

    engine::TextLabel* coinBoxText = nullptr;
    engine::SceneObject* goCannotBuyRoot = nullptr;
    engine::SceneObject* goCanBuyRoot = nullptr;
    engine::SceneObject* goFullRoot = nullptr;
    engine::Animator* piggyAnimator = nullptr;
    Gauge* coinGauge = nullptr;
    std::vector<engine::TextLabel*> coinGaugeTexts;  // from where it can be bought, and where it is full
    engine::TextLabel* descriptionText = nullptr;
    EventPopupPlayButtonHolder* playButtonHolder = nullptr;
    engine::SceneObject* buttonNotAvailableToBuy = nullptr;
    engine::TextLabel* textButtonNotAvailableToBuy = nullptr;
    engine::SceneObject* buttonAvailableToBuy = nullptr;
    engine::TextLabel* textButtonAvailableToBuy = nullptr;
    bool isUnlockPopup = false;
};

}  // namespace game
