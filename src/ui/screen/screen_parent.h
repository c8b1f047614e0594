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
            screens.push_back({screen->GetName(), screen});
            Manager::Add(screens.back().name, *screen);
        }
    }
    void WhenDestroyed() override {
        for (const Entry& entry : screens)
            Manager::Remove(entry.name, *entry.screen);
    }

private:
    struct Entry {
        std::string name;
        Handler* screen;
    };

    std::vector<Entry> screens;
};

}  // namespace ui
