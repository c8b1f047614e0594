/*
 * Makes a button a destination under its key from WhenEnabled to WhenDisabled. Flights aim at the
 * button's own position, and a landing plays the particle effect, where there is one.
 */
#include "game/ui/status/gain/gain_button.h"

#include "engine/motion/particle_effect.h"
#include "engine/scene/fields.h"
#include "game/ui/status/gain/gain_item_helper.h"

namespace game {

using namespace engine;

void GainButton::OnArrived() {
    if (particle) particle->Play();
}

Vec3 GainButton::GetDestPos() const {
    return Object().WorldPosition();
}

Vec3 GainButton::GetDestScale() const {
    return Object().LocalScale();
}

void GainButton::WhenEnabled() {
    GainItemHelper::AddAsListener(key, *this);
}

void GainButton::WhenDisabled() {
    GainItemHelper::ReleaseFromListener(key);
}

void GainButton::Describe(Fields& fields) {
    fields.Add("particle", particle);
}

}  // namespace game
