/*
 * Gives a restriction's end as local text and finds out whether a list contains a login ban,
 * comparing reasons as text.
 */
#include "platform/account/ban_restriction.h"

#include "platform/utilities/safe_convert_util.h"

#include <algorithm>

namespace platform {

std::string BanRestriction::GetExpiredAtLocalString() const {
    return ExpiredAtUtc ? SafeConvertUtil::DateTimeToString(ExpiredAtUtc->ToLocal()) : "";
}

bool HasLoginBan(const std::vector<BanRestriction>& restrictions) {
    return std::ranges::count(restrictions, RestrictionType::Loginban, &BanRestriction::Reason) > 0;
}

}  // namespace platform
