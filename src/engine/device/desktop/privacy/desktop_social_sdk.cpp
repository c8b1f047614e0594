/*
 * Stands in for the social SDK and its ad SDK by noting their calls as text. The privacy options
 * go no further than that note.
 */
#include "engine/device/desktop/privacy/desktop_social_sdk.h"

#include <fmt/format.h>

namespace engine {
namespace {

// Options "A" and "B" with place 1 and 2 give "[A B] [1 2]" after the name.
std::string OptionsCall(const std::vector<std::string>& options, const std::vector<int>& place) {
    return fmt::format("SetDataProcessingOptions [{}] [{}]", fmt::join(options, " "), fmt::join(place, " "));
}

}  // namespace

void DesktopSocialSdk::Init(std::function<void()> completed) {
    if (!Accept("Init")) return;
    // Set before the callback runs, which happens inside Init. A call that is not accepted does
    // neither.
    isInitialized = true;
    if (completed) completed();
}

void DesktopSocialSdk::SetDataProcessingOptions(const std::vector<std::string>& options, int country,
                                                int state) {
    Accept(OptionsCall(options, {country, state}));
}

void DesktopSocialAdSdk::SetDataProcessingOptions(const std::vector<std::string>& options) {
    // No place is noted as "[]", which differs from country 0 and state 0, "[0 0]".
    Accept(OptionsCall(options, {}));
}

void DesktopSocialAdSdk::SetDataProcessingOptions(const std::vector<std::string>& options, int country,
                                                  int state) {
    Accept(OptionsCall(options, {country, state}));
}

}  // namespace engine
