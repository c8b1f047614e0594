#pragma once

#include "platform/analytics/common_log/tillward_logger.h"

namespace game {

using platform::commonlog::TillwardStatus;

}  // namespace game
