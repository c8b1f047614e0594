#pragma once

#include "engine/scene/component.h"

namespace board {
class GameController;
class Mission;
}  // namespace board

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class CustomMissionView;
struct Theme;

enum class MissionStateMark { Count = 0, SuccessOrFail = 1 };

// A level's goals in a popup. Their views come from the pool and look at the play: call DestroyMissions when
// the popup has left.
class MissionsHolder : public engine::Component {
public:
    // Without a play the list stays as it is.
    void UpdateMissions(board::GameController* controller, MissionStateMark mark, const Theme& theme);
    // Of the play that the page shows.
    void UpdatePlayingMissions(MissionStateMark mark, const Theme& theme);
    void DestroyMissions();
    int MissionCount() const;

    void Describe(engine::Fields& fields) override;

protected:
    virtual CustomMissionView& CreateMissionView(board::GameController& controller, board::Mission& mission,
                                                 const Theme& theme);
    virtual void SetTheme(const Theme& theme);

    engine::SceneObject* missionsParent = nullptr;

private:
    engine::Image* backgroundImage = nullptr;
    engine::TextLabel* titleText = nullptr;
};

}  // namespace game
