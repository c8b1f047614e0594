#pragma once

#include "engine/core/tasks/task.h"
#include "engine/scene/component.h"
#include "game/meta/home/episodes/scenery/scenery.h"

namespace game {

// Keeps the scenery behind the home. The mask of a change cuts whatever shares its parent and the scenery's
// layer, so it stands alone below that parent.
class HomeMetaHandler final : public engine::Component {
public:
    void Initialize();
    void UnInitialize();
    // The episode that the manager has moved on to spreads over the one that is shown.
    engine::Task<> ChangeNextEpisode();

private:
    void InitEpisodeObject();

    engine::Handle<MetaEpisodeObject> episodeObject, leavingObject;
};

}  // namespace game
