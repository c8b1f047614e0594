#pragma once

#include "engine/scene/component.h"
#include "game/views/play/game_listener.h"
#include "ui/lock/escape_listener.h"

#include <functional>
#include <memory>

namespace engine {
class TextLabel;
}

namespace game {
class CustomPlayGameView;
class MoveLeftHolder;
}  // namespace game

namespace tools {

// A level played for its designer: the game's own board and goals without the page around them, so that
// nothing is stored, spent, earned or reported. It goes by itself when the level is won or lost.
class TrialPlay final : public engine::Component, public game::IGameListener, public ui::IEscapeListener {
public:
    TrialPlay();
    ~TrialPlay() override;

    // With the start boosters that are selected. Throws when the text is no level.
    void Start(std::string_view levelText, int levelNumber, std::function<void()> onEnd);
    game::CustomPlayGameView& View() const { return *gameView; }
    void Leave();

    void OnGameEnd(const game::GameEndResult& result) override;
    bool IsFromEdit() const override { return true; }
    void OnEscape() override { Leave(); }

    void EachFrame() override;
    void WhenDestroyed() override;
    void Describe(engine::Fields& fields) override;

private:
    struct Play;

    engine::Task<> LeaveInAMoment();

    game::CustomPlayGameView* gameView = nullptr;
    engine::TextLabel* levelText = nullptr;
    game::MoveLeftHolder* moveText = nullptr;
    engine::TextLabel* outcome = nullptr;
    std::unique_ptr<Play> play;
    std::function<void()> ended;
};

}  // namespace tools
