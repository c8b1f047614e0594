#pragma once

#include "engine/scene/component.h"

namespace game {

// What every play button can do. Whoever opened the popup starts the level.
struct PlayButtonAnswer {
    // The top one, with the level that the player is at.
    static void ClosePopupWithPlayButtonResult(bool goToLevel);
};

// The play buttons of the ready popup and the fail popup.
class PlayButtonsHolder final : public engine::Component, public PlayButtonAnswer {
public:
    // No level offers the video so far.
    void UpdateButtons(int levelIndex);

    void Describe(engine::Fields& fields) override;

private:
    void OnClickPlay();
    void OnClickPlayAd();
    static void Play() { ClosePopupWithPlayButtonResult(true); }
    static engine::Task<> ShowHeartStorePopup();
    static engine::Task<> PlayAfterVideo();

    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* videoRoot = nullptr;
};

// The play button of an event's popup. It asks for no life: the ready popup follows.
class EventPopupPlayButtonHolder : public engine::Component, public PlayButtonAnswer {
public:
    virtual void OnClickPlay();

    void Describe(engine::Fields& fields) override;
};

}  // namespace game
