#include "platform/time/date_time_extension.h"

#include <stdexcept>
#include <string>

namespace platform {
namespace {

constexpr engine::DateTime unixEpoch{std::chrono::year(1970) / 1 / 1};
constexpr engine::DateTime calendarEnd{std::chrono::year(10'000) / 1 / 1};

}  // namespace

engine::DateTime DateTimeExtension::ToDateTime(int64_t milliseconds) {
    if (milliseconds < ToTimestamp({}) || milliseconds >= ToTimestamp(calendarEnd))
        throw std::out_of_range(std::to_string(milliseconds) + " ms since 1970 is no date");
    return unixEpoch + std::chrono::milliseconds(milliseconds);
}

int64_t DateTimeExtension::ToTimestamp(engine::DateTime time) {
    return std::chrono::duration_cast<std::chrono::milliseconds>(time - unixEpoch).count();
}

}  // namespace platform
