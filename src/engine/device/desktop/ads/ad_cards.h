#pragma once

#include "engine/scene/component.h"

#include <functional>
#include <string>

namespace engine {

class DesktopAdMediation;

struct FullScreenAdLook {
    int creative = 0;  // any number: the made-up things take turns
    // Of a video, on the frame loop's clock.
    double start = 0;
    double length = 0;
};

// Over the whole of `parent`. `press` is told the name of what is pressed.
void AddFullScreenAdCard(const FullScreenAdLook& look, SceneObject& parent,
                         const std::function<void(const std::string&)>& press);

// Draws the banner that the stand-in has on the screen.
class AdBannerLayer final : public Component {
public:
    explicit AdBannerLayer(const DesktopAdMediation& ads) : ads(ads) {}

    void EachFrame() override;

private:
    const DesktopAdMediation& ads;
    int shownCreative = 0;
};

}  // namespace engine
