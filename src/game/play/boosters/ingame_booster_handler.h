#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "game/meta/economy/boosters/booster_handler.h"

#include <vector>

namespace board {
class Ability;
class Tile;
}  // namespace board

namespace engine {
class SortingGroup;
}

namespace game {

class CustomPlayGameView;

// The button of a booster that is used on the board. A tap selects it, and the next tap on the board fires
// it. One is selected at a time.
class IngameBoosterHandler final : public BoosterHandler {
public:
    static IngameBoosterHandler* SelectedIngameBooster();
    // A tool is on its way to the board.
    static bool IsBoosterAnimating();
    // After every selection and deselection, also of nothing.
    static engine::Listeners<>& OnSelectPlayBooster();
    static void SelectPlayBooster(IngameBoosterHandler* button);
    static void DeselectPlayBooster();
    // Spends the booster that has this very ability, and ends when its tool strikes; at once for any other.
    static engine::Task<> ConsumeBooster(const board::Ability* usedAbility, CustomPlayGameView& view,
                                         std::vector<board::Tile*> tiles);

    // On the level that brings it in, a booster costs nothing.
    bool IsBoosterInfinity(int level) const;
    bool IsBoosterInfinityOnNow() const;
    void UseBooster();
    engine::Task<> PlayBoosterAnimation(CustomPlayGameView& view, std::vector<board::Tile*> tiles);
    // To recommend it.
    void SetSelectAnimation(bool isShown) { SetSelectRoot(isShown); }
    // At the end of its free level it shows again what the player owns.
    void ResetBooster();

    void Release() override;
    void OnClickBooster() override;
    void SetSortingOrder(const std::string& layer, int order) override;
    void SetSortingOrderToDefault() override;
    void Describe(engine::Fields& fields) override;

private:
    static void ChangeSelection(IngameBoosterHandler* button);

    void SetBackgroundImage(const Theme& theme) override;
    void UpdateBoosterStatus() override;
    void UpdateBoosterSelection() override;
    int Count() const;
    bool TakesTaps() const;
    engine::Task<> OfferBooster();

    engine::SortingGroup* sortGroup = nullptr;  // may be missing
};

}  // namespace game
