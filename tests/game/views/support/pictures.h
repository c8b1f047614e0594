#pragma once

#include "engine/scene/window.h"
#include "support/folders.h"

#include <string>

#include <gtest/gtest.h>

namespace game {

// For the eye, as `screens/NAME.png` in the build folder.
inline void SavePicture(engine::Scene& scene, const std::string& name) {
    engine::Window window(engine::Display::InMemory(720, 1280), scene, engine::Redraw::OnRequest);
    std::filesystem::create_directories(BuildFolder() / "screens");
    EXPECT_TRUE(window.SavePicture(BuildFolder() / "screens" / (name + ".png")));
}

}  // namespace game
