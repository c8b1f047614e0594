#pragma once

#include "engine/core/tasks/task.h"
#include "game/meta/home/episodes/episode_data.h"
#include "ui/page/page_handler.h"

#include <vector>

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class MetaEpisodeObject;
class MetaRewardObject;
class MetaTaskObject;

// The current episode on the whole screen, where stars are spent on its next task. It plays no music: that
// of the home goes on.
class MetaPage final : public ui::PageHandler {
public:
    static constexpr const char* Name = "MetaPage";

    // The page is shown, and in one of its sequences: it then takes no taps and no back key.
    static bool IsAnimation();

    void OnWillEnter(const ui::AnyValue&) override;
    void OnDidEnter(const ui::AnyValue&) override;
    void OnWillLeave() override;
    void OnEscape() override;
    void OnClickTaskObject();
    void OnClickRewardObject(MetaRewardObject& tapped);

    void Describe(engine::Fields& fields) override;

private:
    class Animating;

    void InitEpisode();
    // With the next task, at the scale 0. Hidden when there is none.
    void InitTask();
    void InitTopUI();
    void SetTaskTutorial();
    bool IsArrowShown() const;
    void OnClickClose();

    engine::Task<> Opening();
    engine::Task<> Ending();
    engine::Task<> ClearTask();
    engine::Task<> PayStars(int cost);
    engine::Task<> ShowStep(int taskNumber);
    engine::Task<> ShowMetaEffect();
    engine::Task<> FillBar(int taskIndex);
    static engine::Task<> OpenChest(RewardData reward);
    engine::Task<> CompleteEpisode();
    static engine::Task<> OpenNotEnoughStarPopup();
    void SlideBarsIn(double seconds);
    void SlideBarsOut();

    engine::SceneObject* tsRoot = nullptr;
    engine::SceneObject* tsProgress = nullptr;
    engine::TextLabel* textTitle = nullptr;
    engine::Image* imageProgress = nullptr;
    MetaTaskObject* taskObject = nullptr;
    engine::Animator* arrowAnimator = nullptr;
    engine::Handle<MetaEpisodeObject> episodeObject;
    std::vector<MetaRewardObject*> rewardObjects;  // one for each task
    int runningSequences = 0;
};

}  // namespace game
