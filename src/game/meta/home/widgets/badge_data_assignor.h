#pragma once

#include "engine/scene/component.h"
#include "ui/badge/badge_manager.h"

#include <string>
#include <vector>

namespace game {

struct BadgeTypeImpl {
    static constexpr ui::BadgeType GreenDot{0, "GreenDot"};
    static constexpr ui::BadgeType RedDot{1, "RedDot"};
};

struct BadgeSizeImpl {
    static constexpr ui::BadgeSize Small{0, "Small"};
    static constexpr ui::BadgeSize Medium{1, "Medium"};
};

// Lets a template say what a badge counts and how it looks. Each time that it is shown, all badges count
// anew.
class BadgeDataAssignor final : public engine::Component {
public:
    void WhenCreated() override;
    void WhenEnabled() override { ui::BadgeManager::Instance().UpdateAllBadges(); }
    void Describe(engine::Fields& fields) override;

private:
    ui::BadgeType type = BadgeTypeImpl::GreenDot;
    ui::BadgeSize size = BadgeSizeImpl::Small;
    std::vector<std::string> paths;
    bool isShownCount = false;
    ui::Badge* badge = nullptr;
};

}  // namespace game
