#pragma once

#include "game/play/popups/themed_popup.h"
#include "game/ui/widgets/scene/on_object_click_handler.h"

#include <memory>

namespace game {

class BoosterHolder;
class CustomPlayGameController;
class MissionsHolder;
class PicnicBasketIcon;
class PlayButtonsHolder;

struct ReadyPopupParam {
    std::shared_ptr<CustomPlayGameController> controller;  // for the goals; may be none
    int levelIndex = 0;
};

enum class PlayedBy { Player, Solver };

// Stands between the home and a level: its goals, the boosters to begin with, and the play button. It answers
// with a PlayButtonResult. Levels count from 0.
class ReadyPopup final : public ThemedPopup, public IOnObjectClickListener {
public:
    ReadyPopup() : ThemedPopup("ReadyPopup") {}

    // The one way into the level that the player is at. Whether he went there.
    static engine::Task<bool> ShowAsync();
    // Begins the change of page. False, and reported, without such a level.
    static bool GoToLevel(int levelIndex, PlayedBy playedBy = PlayedBy::Player);
    // For testers: the boosters' tutorial comes again.
    static void ResetBeginnerData();

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnDidEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void OnClickObject() override { OnClickQuit(); }

    void Describe(engine::Fields& fields) override;

private:
    void UpdatePopup();
    void SetupTheme(const Theme& theme);
    bool CanShowTutorial() const;
    void ShowTutorial();
    void OnClickTutorialDone();
    void OnClickQuit();
    void Anim();
    engine::Task<> SetPicnicBasket();
    engine::Task<> TeachPicnicBasket();

    BoosterHolder* boosterHolder = nullptr;
    MissionsHolder* missionsHolder = nullptr;
    PlayButtonsHolder* playButtonsHolder = nullptr;
    engine::SceneObject* goTutorial = nullptr;
    engine::TextLabel* tutorialMessage = nullptr;
    PicnicBasketIcon* picnicBasketIcon = nullptr;
    engine::SceneObject* goRewardBanner = nullptr;
    engine::TextLabel* rewardCountText = nullptr;

    ReadyPopupParam level;
};

}  // namespace game
