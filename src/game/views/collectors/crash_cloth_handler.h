#pragma once

#include "engine/scene/component.h"

namespace engine {
class SpriteDrawer;
}

namespace game {

class CustomCollectColorLock;

// The roll into which a jam's cloth is wound, from the bottom row up. Then it drops off the screen.
class CrashClothHandler final : public engine::Component {
public:
    // It stands in the middle of the lock's group.
    void Show(const CustomCollectColorLock& lock);
    void Describe(engine::Fields& fields) override;

private:
    engine::SpriteDrawer* sprite = nullptr;
    // A template may give them; Show measures the roll by the lock instead.
    float sizeX = 0, sizeY = 0, posY = 0;
};

}  // namespace game
