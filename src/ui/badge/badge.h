#pragma once

#include "engine/scene/component.h"
#include "ui/badge/badge_manager.h"

#include <string>
#include <vector>

namespace engine {
class TextLabel;
}

namespace ui {

enum class BadgeLook { Dot, Count };

// Marks a button with how many new things wait behind it: the sum of what the BadgeManager counts under its
// paths. Unless its template gives it a visual, it loads "Badges/TYPE_SIZE" when it first has something to
// show.
class Badge : public engine::Component {
public:
    void SetBadgePath(BadgeType type, BadgeSize size, BadgeLook look, std::vector<std::string> paths);
    void Clear();
    void UpdateBadge();

    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDestroyed() override;
    void Describe(engine::Fields& fields) override;

private:
    int Count() const;
    void ShowCount(int count);
    engine::Task<> LoadVisual();

    engine::SceneObject* badgeNode = nullptr;
    engine::TextLabel* numText = nullptr;
    BadgeType type{0};
    BadgeSize size{0};
    bool isShownCount = false;
    std::vector<std::string> paths;
    engine::Task<> loading;
    // Empty until it is registered, and again when a pool has emptied the manager's handle.
    engine::Handle<Badge> registered;
};

}  // namespace ui
