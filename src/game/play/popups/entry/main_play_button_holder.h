#pragma once

#include "game/play/popups/entry/play_buttons_holder.h"
#include "game/ui/status/gain/gain_animatable.h"

namespace engine {
class Animator;
class Image;
class TextLabel;
}  // namespace engine

namespace game {

// The home's play button, with the level's number and in its colour. Gained boosters fly to it, once the home
// has registered it.
class MainPlayButtonHolder : public engine::Component, public IGainAnimatable, public PlayButtonAnswer {
public:
    virtual void UpdateButtons(int levelIndex);
    virtual void OnClickPlay();
    virtual void Play();
    // For the level that the player has reached, with a sound.
    void Refresh();

    engine::SceneObject& GainObject() const override { return Object(); }
    void GainItem(const RewardInfo&) override {}
    void OnArrived() override;
    engine::Vec3 GetDestPos() const override;
    engine::Vec3 GetDestScale() const override;

    void Describe(engine::Fields& fields) override;

private:
    void SetLevelTitle(int levelIndex);
    void SetupTheme(int levelIndex);

    engine::TextLabel* levelTitle = nullptr;
    engine::Image* buttonBg = nullptr;
    engine::Animator* animator = nullptr;
};

}  // namespace game
