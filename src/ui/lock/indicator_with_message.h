#pragma once

#include "engine/scene/component.h"

#include <string>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace ui {

// What is to be seen while the screen takes no touches. By default nothing.
struct LockLook {
    bool enableCurtain = false;  // darkens everything, and shows the message and the indicator
    std::string message = "Loading...";
    bool enableIndicator = false;  // also without the curtain
};

// The cover of a locked screen: stops every touch.
class IndicatorWithMessage final : public engine::Component {
public:
    // On top of everything, also of scenes that are loaded later. Throws when its template is missing.
    static IndicatorWithMessage& Create();

    void Show(const LockLook& look);
    void Hide();
    const std::string& Text() const;
    void SetText(const std::string& text);

    void Describe(engine::Fields& fields) override;

private:
    engine::Image* curtain = nullptr;
    engine::TextLabel* message = nullptr;
    engine::SceneObject* indicator = nullptr;
};

}  // namespace ui
