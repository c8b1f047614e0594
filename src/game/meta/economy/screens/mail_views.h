#pragma once

#include "engine/core/listeners.h"
#include "engine/graphics/geometry.h"
#include "engine/scene/component.h"

#include <functional>
#include <vector>

namespace engine {
class TextLabel;
}

namespace game {

struct MailItemContents;

// One mail in the inbox's list. It forgets its handler when it goes back to the pool.
class MailItem final : public engine::Component {
public:
    void Initialize(const MailItemContents& contents, std::function<void()> onGet);
    void OnClickGet() const;
    // In the world.
    engine::Vec3 GetHeartPos() const;

    void WhenDisabled() override { onClickGet = nullptr; }
    void Describe(engine::Fields& fields) override;

private:
    engine::TextLabel* titleText = nullptr;
    engine::TextLabel* description = nullptr;
    engine::SceneObject* heartPos = nullptr;
    std::function<void()> onClickGet;
};

// The badge that tells how many mails wait, and hides while there are none.
class MailCount final : public engine::Component {
public:
    void RefreshBadgeCountText();
    void RefreshBadgeCountText(int count);

    void WhenEnabled() override;
    void WhenDisabled() override { subscriptions.clear(); }
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* mailRoot = nullptr;
    engine::TextLabel* mailCountText = nullptr;
    std::vector<engine::Subscription> subscriptions;
};

}  // namespace game
