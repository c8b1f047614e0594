#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"
#include "game/board/match/booster_type.h"
#include "game/play/play_page_event.h"

#include <map>

namespace engine {
class TextLabel;
}

namespace game {
class PlayPage;
}

namespace tools {

// The numbers of the running play, over the play page. It is hidden until its hot key is pressed.
class DevelopGameView final : public engine::Component, public game::IPlayPageEvent {
public:
    // A page that has one keeps it.
    static void AddTo(game::PlayPage& page);

    void Initialize(const board::PlayGameController* controller);
    void OnMove();
    void OnShuffle();
    // Warns of one that is not used inside a level.
    void AddItemUseCount(game::BoosterType type);
    void ShowItemUseCount();
    void OnClickShow();

    void WhenEnabled() override;
    void WhenDisabled() override;
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    void OnLevelLoaded(board::PlayGameController& controller) override { Initialize(&controller); }
    void OnMoveSpent() override { OnMove(); }
    void OnBoardShuffled() override { OnShuffle(); }
    void OnUseBooster(board::Tile&, const board::Ability& ability) override;

    void ShowMoveCount();
    void ShowShuffleCount();

    engine::GroupOpacity* canvasGroup = nullptr;
    engine::TextLabel *levelText = nullptr, *dataSetText = nullptr, *difficultyText = nullptr;
    engine::TextLabel *itemUseCountText = nullptr, *moveCountText = nullptr, *shuffleCountText = nullptr;
    engine::TextLabel* playTimeText = nullptr;

    // Ends with its play, so it is read only when that reports something.
    const board::PlayGameController* Controller = nullptr;
    double startTime = 0;
    int moveCount = 0;
    int shuffleCount = 0;
    std::map<game::BoosterType, int> itemUseCount;
    engine::Tween fade;
};

}  // namespace tools
