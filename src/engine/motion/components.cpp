/*
 * Registers the animator and the particle effect under the names by which templates refer to them.
 */
#include "engine/motion/components.h"

#include "engine/motion/animator.h"
#include "engine/motion/particle_effect.h"
#include "engine/scene/template_library.h"

namespace engine {

void RegisterMotionComponents() {
    RegisterComponent<Animator>("Animator");
    RegisterComponent<ParticleEffect>("ParticleEffect");
}

}  // namespace engine
