#pragma once

#include "engine/scene/component.h"

namespace game {

// An event's icon on a popup. It leaves before the popup's own closing animation begins.
class PopupEventIcon : public engine::Component {
public:
    virtual engine::Task<> AnimationOut() = 0;
};

}  // namespace game
