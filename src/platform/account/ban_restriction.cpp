#include "platform/account/ban_restriction.h"

#include "platform/utilities/safe_convert_util.h"

namespace platform {

std::string BanRestriction::GetExpiredAtLocalString() const {
    return ExpiredAtUtc ? SafeConvertUtil::DateTimeToString(ExpiredAtUtc->ToLocal()) : "";
}

}  // namespace platform
