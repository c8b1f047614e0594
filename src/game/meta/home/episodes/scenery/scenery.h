#pragma once

#include "engine/scene/component.h"
#include "engine/scene/drawing/drawable.h"

#include <string>

namespace engine {
class Animator;
}  // namespace engine

namespace game {

// An episode's place: the surroundings, and before them what its tasks add. Both grow with the screen.
class Scenery : public engine::Component {
public:
    // For whatever else is laid out on a scenery.
    static engine::Vec2 ObjectScale();

    void SetSize();
    void Describe(engine::Fields& fields) override;

protected:
    // None when there is no such template, which is reported.
    static engine::SceneObject* Instantiate(const std::string& path, engine::SceneObject& parent);

    engine::Animator* animator = nullptr;

private:
    engine::SceneObject* tsEnvrionment = nullptr;
    engine::SceneObject* tsCenter = nullptr;
};

// The scenery behind the home and on the meta page. Its states are named by the number of tasks done.
class MetaEpisodeObject final : public Scenery {
public:
    // The current episode as far as the player has built it. None when it has no scenery.
    static MetaEpisodeObject* CreateCurrent(engine::SceneObject& parent);

    void Init(int completedTasks);
    // Shows how the task of that number, from 1, changes it.
    void Next(int taskNumber);
    void SetMask(engine::Masking masking);
    // Keeps the picture of this frame.
    void Stop();
    static void PlaySound(std::string_view clipName);

    void EachFrame() override { FollowScreen(); }
    void Describe(engine::Fields& fields) override;

private:
    void FollowScreen();

    engine::Vec2 fittedScreen;
};

enum class EpisodeItemState { Current, Lock, Complete };

// The same place, small, on a card of the episode list.
class MetaEpisodeObjectInEpisodeItem final : public Scenery {
public:
    static MetaEpisodeObjectInEpisodeItem* Create(int episodeIndex, engine::SceneObject& parent);

    void Refresh(EpisodeItemState state);
};

}  // namespace game
