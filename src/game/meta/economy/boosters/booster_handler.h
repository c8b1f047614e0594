#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "game/board/match/booster_type.h"

#include <string>

namespace engine {
class Button;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

struct BoosterInfo;
struct InventoryItem;
struct Theme;

// Where a booster's button stands.
enum class Zone { ReadyPopup, FailPopup, PlayPage };

// The base of every booster's button. Once it is set up it follows its item in the wallet, and is the button
// that its row of the catalogue refreshes. What it shows, and what a tap does, is the derived class's.
class BoosterHandler : public engine::Component {
public:
    game::BoosterType BoosterType() const { return boosterType; }

    virtual void InitBooster(int newLevelIndex, Zone newZone, const Theme& theme);
    virtual void Release() {}
    virtual void UpdateBooster();
    virtual void OnClickBooster() = 0;

    // For tutorials and curtains, which lift the button above the board.
    virtual void SetSortingOrder(const std::string& layer, int order);
    virtual void SetSortingOrderToDefault();
    virtual void ActivateBadges(bool active);
    virtual void SetSelectRoot(bool active);

    void WhenEnabled() override;
    void WhenDisabled() override { walletChanges.Cancel(); }
    void Describe(engine::Fields& fields) override;

protected:
    virtual void SetBackgroundImage(const Theme&) {}
    // The count, the lock and the unlimited time.
    virtual void UpdateBoosterStatus() = 0;
    virtual void UpdateBoosterSelection() = 0;

    game::BoosterType boosterType = game::BoosterType::NONE;
    engine::Image* backgroundSprite = nullptr;
    engine::Image* boosterSprite = nullptr;
    engine::Image* lockSprite = nullptr;
    engine::SceneObject* availableRoot = nullptr;
    engine::TextLabel* countText = nullptr;
    engine::SceneObject* unavailableRoot = nullptr;
    engine::SceneObject* unavailablePlus = nullptr;
    engine::SceneObject* selectedRoot = nullptr;
    engine::SceneObject* infinityRoot = nullptr;
    engine::SceneObject* infinityTimerRoot = nullptr;
    engine::TextLabel* infiniteTimerText = nullptr;
    engine::Canvas* canvas = nullptr;  // may be missing

    // Of the set-up.
    InventoryItem* boosterItem = nullptr;
    BoosterInfo* boosterInfo = nullptr;
    int levelIndex = 0;
    engine::Button* buttonRef = nullptr;
    Zone zone = Zone::ReadyPopup;

private:
    void InitShopItem();
    void OnItemChanged(const InventoryItem& item);

    engine::Subscription walletChanges;
};

}  // namespace game
