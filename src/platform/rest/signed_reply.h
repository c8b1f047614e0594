#pragma once

#include "platform/rest/rest_call.h"

namespace platform {

enum class WhenUnreadable { Assert, Log };

// For a reply to a request with the account's token. A refusal of that token, under whatever status, ends the
// session; any other failure is logged under the module's name. True: the reply's record may be used.
bool ValidateApiResponse(const RestOutcome& reply, const std::string& module,
                         const std::string& unreadableLogStart,
                         WhenUnreadable whenUnreadable = WhenUnreadable::Assert);

}  // namespace platform
