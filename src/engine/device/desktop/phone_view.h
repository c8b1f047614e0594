#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"

#include <string>
#include <vector>

namespace engine {

class DesktopPhone;

// Shows the phone's system screens and notifications above everything of the game, and takes their touches
// and keys while the game is paused. Escape is the back key, Home the home key, and End takes the phone
// offline and back.
class PhoneView final : public Component {
public:
    // The phone must outlive the scene.
    static PhoneView& Create(Scene& scene, DesktopPhone& phone);
    explicit PhoneView(DesktopPhone& phone) : phone(phone) {}

    void WhenCreated() override;
    void WhenDestroyed() override { subscriptions.clear(); }
    void EachFrame() override;
    void Settle() override;

private:
    void RunPausedFrame();
    void ReadPhoneKeys();
    void ReadScreenKeys();
    void UpdateBanner();

    DesktopPhone& phone;
    SceneObject* screens = nullptr;
    SceneObject* offlineBadge = nullptr;
    SceneObject* banner = nullptr;
    std::string bannerText;
    std::vector<Subscription> subscriptions;
};

}  // namespace engine
