#pragma once

#include "engine/graphics/geometry.h"
#include "engine/scene/scene_object.h"

#include <string>
#include <string_view>
#include <vector>

namespace program {

class Program;

// What an eye finds on the screen.
struct Sight {
    // Anything that takes clicks and that a finger would reach.
    struct Button {
        std::string name;
        std::string text;
        engine::Vec2 place;
        bool isDeliberate = false;
        engine::Handle<engine::SceneObject> object{};
    };

    static Sight Of(Program& program);

    bool Shows(std::string_view text) const;
    // By its text, or else by its object's name. Of several, the one in front.
    const Button* FindButton(std::string_view label) const;

    std::string page;
    std::vector<std::string> popups;  // from the lowest up
    bool locked = false;
    std::vector<std::string> texts;  // from back to front, as are the buttons
    std::vector<Button> buttons;
    int warnings = 0;  // and errors, since the start
};

}  // namespace program
