#pragma once

#include "engine/scene/component.h"

#include <optional>
#include <string>

namespace engine {
class TextLabel;
}

namespace game {

class ServiceUnavailableTextHelper {
public:
    // With the end of the outage, where that is known.
    static std::string GetMaintenanceText();
    // The first label below the root tells of an outage while there is one, and otherwise what it said
    // before.
    static void ApplyNoConnectionText(const engine::SceneObject* root);
};

// Shows its notice for as long as the servers are in maintenance.
class ServiceUnavailableNoticeView final : public engine::Component {
public:
    void Refresh();

    void WhenEnabled() override { Refresh(); }
    void EachFrame() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::SceneObject* visual = nullptr;
    engine::TextLabel* messageTMP = nullptr;  // optional
    std::optional<bool> lastIsServiceUnavailable;
};

}  // namespace game
