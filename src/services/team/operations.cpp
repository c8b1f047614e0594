#include "services/team/operations.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/assertion.h"

#include <fmt/format.h>

namespace services::team {

engine::Task<bool> WaitAtMost(double seconds, std::function<bool()> condition) {
    const double end = engine::FrameLoop::Current().Time() + seconds;
    co_await engine::WaitUntil([&] { return condition() || engine::FrameLoop::Current().Time() >= end; });
    co_return condition();
}

bool CheckGiven(std::string_view prefix,
                std::initializer_list<std::pair<std::string_view, std::string_view>> arguments) {
    bool areGiven = true;
    for (const auto& [name, text] : arguments) {
        if (text.empty())
            areGiven =
                foundation::Assertion::Check(false, fmt::format("{}{} is null or empty", prefix, name));
    }
    return areGiven;
}

bool IsBlank(std::string_view text) {
    return engine::Trim(text).empty();
}

}  // namespace services::team
