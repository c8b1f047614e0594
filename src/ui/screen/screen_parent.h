#pragma once

#include "engine/scene/scene_object.h"

#include <string>
#include <vector>

namespace ui {

// Hides the pages or popups that a scene has below this object, and registers them under the names of their
// objects for as long as it exists.
template <typename Handler, typename Manager>
class ScreenParent : public engine::Component {
public:
    void WhenCreated() override {
        for (Handler* screen : Object().template AllBelow<Handler>()) {
            screen->Hide();
            names.push_back(screen->GetName());
            Manager::Add(names.back(), *screen);
        }
    }
    void WhenDestroyed() override {
        for (const std::string& name : names)
            Manager::Remove(name);
    }

private:
    std::vector<std::string> names;
};

}  // namespace ui
