#pragma once

#include "engine/device/device.h"

#include <string>

namespace game::store {

struct Constants {
    static constexpr const char* FAIL = "fail";
    static constexpr const char* SUCCESS = "success";
    static constexpr const char* YES = "yes";
    static constexpr const char* NO = "no";
    static constexpr const char* TRY = "try";

    static std::string IS_RICH_KEY() { return engine::Device::Facts().applicationId + ".isRich"; }
    static constexpr const char* FIRST_RICH_DATETIME_KEY = "com.qorviplatform.store.firstRichDateTime";
};

}  // namespace game::store
