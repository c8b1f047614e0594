#pragma once

#include "engine/scene/component.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class TextLabel;
}

namespace game {

class ServiceUnavailableTextHelper {
public:
    // The addresses that the caller needs.
    using Services = std::vector<std::string>;
    // With the end of the outage, where that is known.
    static std::string GetMaintenanceText(const Services& needed);
    // The first label below the root tells of an outage while there is one, and otherwise what it said
    // before.
    static void ApplyNoConnectionText(const engine::SceneObject* root, const Services& needed);
};

// Shows its notice for as long as the servers that keep the player's progress are in maintenance.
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
