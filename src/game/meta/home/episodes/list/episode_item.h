/*
 * A list card that shows one episode as complete, current or locked. Its owner calls Initialize
 * with an index, Refresh when progress may have changed, and UnInitialize before letting the card
 * go.
 */
#pragma once

#include "engine/scene/component.h"
#include "game/meta/home/episodes/scenery/scenery.h"

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class Gauge;

// A card of the episode list.
class EpisodeItem final : public engine::Component {
public:
    using State = EpisodeItemState;

    void Initialize(int index);
    void Refresh();
    void UnInitialize();

    void Describe(engine::Fields& fields) override;

private:
    State CurrentState() const;

    // Describe names these for the scene. They are used without a null test, so each must be set.
    engine::SceneObject* metaRoot = nullptr;
    engine::SceneObject* goShadow = nullptr;
    engine::SceneObject* goLock = nullptr;
    engine::SceneObject* goProgress = nullptr;
    engine::SceneObject* goCompleted = nullptr;
    engine::SceneObject* goLockDescription = nullptr;
    engine::SceneObject* goUnlockDescription = nullptr;
    Gauge* progressBar = nullptr;
    engine::TextLabel* titleText = nullptr;
    engine::TextLabel* descriptionText = nullptr;
    engine::Image* silhouette = nullptr;
    int myIndex = 0;
    // May be empty after Initialize, hence the tests before use.
    engine::Handle<MetaEpisodeObjectInEpisodeItem> metaItem;
};

}  // namespace game
