#pragma once

#include "engine/core/tasks/task.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

enum class PhoneFault { None, Error, Silence };

// What the stand-ins for the phone's services have in common: they note their calls and fail on request.
class StandIn {
public:
    // Error: calls fail the way that the service reports it. Silence: they do nothing and never answer. It
    // may be narrowed to the calls that begin with a text.
    void SetFault(PhoneFault newFault, std::string callsThatFail = "") {
        fault = newFault;
        faultyCalls = std::move(callsThatFail);
    }
    // At most 100, the latest last ("OpenUrl https://example.com"); and forgets them.
    std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }

protected:
    // Each call begins with one of these.
    PhoneFault Note(std::string call);
    // For services that fail by throwing. False: stay silent.
    bool Accept(std::string call);
    // The same for a call that is awaited: it goes on, or throws, in the next frame.
    Task<> AcceptLater(std::string call);

    static Task<> WaitForEver(CancellationToken token);

private:
    PhoneFault fault = PhoneFault::None;
    std::string faultyCalls;
    std::vector<std::string> calls;
};

}  // namespace engine
