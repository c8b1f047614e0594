#pragma once

#include "engine/scene/component.h"

namespace game {

// Marks what a play scene shows while it loads. What that is, and when it goes, is its template's to say.
class LoadingPage final : public engine::Component {};

}  // namespace game
