#pragma once

#include "engine/scene/scene_object.h"

namespace game::troupel {

// One of the views between which the team tab switches.
class TeamUIBase : public engine::Component {
public:
    virtual void Deactivate() {
        Abandon();
        Object().SetActive(false);
    }
    virtual void Activate() { Object().SetActive(true); }
    virtual void Redraw() {}
    // Lets go of what it shows.
    virtual void Abandon() = 0;
};

}  // namespace game::troupel
