#pragma once

#include "engine/scene/component.h"

#include <string_view>

namespace game {

// Lets an animation play a sound: "calls": [[0.1, "PlaySound", "wrong"]].
class AnimatorSound final : public engine::Component {
public:
    void PlaySound(std::string_view clipName) const;

    void Describe(engine::Fields& fields) override;

private:
    bool isPopupCheck = false;  // silent while any popup is open
};

}  // namespace game
