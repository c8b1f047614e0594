#pragma once

#include "game/social/race/service/vantrell_race_data.h"
#include "resources/pool/recycler.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// The medal of a place that earns something, from the pool. A tap shows that on a board for two seconds.
class VantrellRaceProgressPopupRankButton final : public resources::Recycler {
public:
    // Places behind the third have no picture.
    VantrellRaceProgressPopupRankButton& SetRank(int rank);
    VantrellRaceProgressPopupRankButton& SetReward(const vantrell::Reward& rewards);
    void OnClicked();
    // Back to the pool, with what is on its board.
    void Abandon();

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void ClearBoard();
    engine::Task<> ShowRewardAsync();

    engine::Image* rewardBoardImage = nullptr;
    engine::Image* rankImage = nullptr;
};

// A lane's name plate.
class VantrellRaceProgressPopupPlayer final : public engine::Component {
public:
    void SetUserName(std::string name);

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* userNameLabel = nullptr;
};

// A lane's runner, which carries the score.
class VantrellRaceProgressPopupRacer final : public engine::Component {
public:
    void SetScore(int score);

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* progressLabel = nullptr;
};

// A name, and a runner that moves to its score in even steps, the last of them over the line. The markers and
// the runner have one parent.
class VantrellRaceProgressPopupRaceLine final : public engine::Component {
public:
    // Without a row it hides itself.
    void SetData(const VantrellRaceItemData* row, const SharedSeason& season);
    engine::Vec3 GetRacerNextLocalPosition(int score, int maxScore) const;
    void ReturnMedal();

    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* startPosition = nullptr;
    engine::SceneObject* beforeFinishPosition = nullptr;
    engine::SceneObject* afterFinishPosition = nullptr;
    engine::SceneObject* rankButtonPosition = nullptr;
    VantrellRaceProgressPopupPlayer* player = nullptr;
    VantrellRaceProgressPopupRacer* racer = nullptr;
    engine::Handle<VantrellRaceProgressPopupRankButton> medal;
};

}  // namespace game
