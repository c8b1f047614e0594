#pragma once

#include "engine/scene/component.h"

namespace resources {

// Stands for the bundles in a scene's tree. It has nothing to do there: AssetBundleHelper does it all.
class AssetBundleManager final : public engine::Component {};

}  // namespace resources
