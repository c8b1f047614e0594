#pragma once

namespace program {

// From now on, each page and popup brings its cheats, keys and tabs along.
void FollowScreensWithTools();

}  // namespace program
