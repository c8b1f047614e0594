#pragma once

#include "engine/core/tasks/task.h"

#include <string>

namespace game {

// Tells those who installed the game before the policy in force of it, at each start until they accept.
class PrivacyPolicyNotice {
public:
    static constexpr const char* NoticeVersion = "2608.0.4";
    static constexpr const char* ShownVersionKey = "PrivacyPolicyNoticeVersion";

    // Empty, and reported, without the company's table.
    static std::string PolicyUrl();
    static std::string LastShownVersion();
    static void SetLastShownVersion(const std::string& version);
    // Also when a version can't be read.
    static bool NeedsNotice();
    // It never fails, and holds the start for half a minute at most.
    static engine::Task<> ShowIfNeededAsync();
    static engine::Task<> ShowAsync(std::string policyUrl);
};

}  // namespace game
