#pragma once

#include "game/social/race/treasure/race_data_banner.h"

namespace engine {
class Button;
class TextLabel;
}  // namespace engine

namespace game {

// A text with a button.
class VantrellRacePopupBannerInfo final : public engine::Component {
public:
    void SetButtonAction(std::function<void()> action);
    void SetText(std::string text);
    void ShowConnecting(bool isShown);

    void WhenCreated() override { ShowConnecting(false); }
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* textLabel = nullptr;
    engine::Button* button = nullptr;
    engine::SceneObject* buffering = nullptr;
};

class VantrellRacePopupBannerUser final : public engine::Component {
public:
    void SetName(std::string name);
    void SetScore(int score, int maxScore);
    void SetTheme(bool isMyData);

    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* nameLabel = nullptr;
    engine::TextLabel* scoreLabel = nullptr;
    engine::SceneObject* me = nullptr;
    engine::SceneObject* other = nullptr;
};

// The leading racers in a row, and the goal line behind those who have arrived.
class VantrellRacePopupBannerProgress final : public engine::Component {
public:
    void SetData(const vantrell::SharedLeaderboard& table);

    void Describe(engine::Fields& fields) override;

private:
    struct RestPositions {
        float rank1UserPosX, rank2UserPosX, goalLinePosX;
    };

    std::vector<VantrellRacePopupBannerUser*> bannerUserList;
    engine::SceneObject* goalLine = nullptr;
    std::optional<RestPositions> rest;  // as the template has them
};

// A strip for another screen: it invites to the race, shows how it stands, or offers its reward.
class VantrellRacePopupBanner final : public RaceDataBanner {
public:
    void SetData(const SharedRaceData& data) override;

    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void HideAll();
    void ShowOnly(engine::Component& part);
    void ShowStart();
    void ShowProgress(const vantrell::SharedLeaderboard& table);
    void ShowFinish(const SharedRaceData& data);
    engine::Task<> ShowProgressAndFinishAsync(SharedRaceData data);
    void OnClickStart();
    engine::Task<> OnClickStartAsync();
    void OnClickClaimReward(const SharedRaceData& data);

    VantrellRacePopupBannerInfo* raceStart = nullptr;
    VantrellRacePopupBannerInfo* raceFinish = nullptr;
    VantrellRacePopupBannerProgress* raceProgress = nullptr;
    engine::SceneObject* bg = nullptr;
    engine::RoutineId finishing = 0;
};

}  // namespace game
