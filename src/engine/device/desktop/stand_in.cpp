#include "engine/device/desktop/stand_in.h"

#include "engine/core/frame_loop.h"
#include "engine/core/tasks/completion_source.h"

#include <stdexcept>

namespace engine {

PhoneFault StandIn::Note(std::string call) {
    if (calls.size() == 100) calls.erase(calls.begin());
    calls.push_back(std::move(call));
    return calls.back().starts_with(faultyCalls) ? fault : PhoneFault::None;
}

bool StandIn::Accept(std::string call) {
    // Without the query of an address: the error is logged, and a mail to support holds the device's id.
    const PhoneFault met = Note(std::move(call));
    if (met == PhoneFault::Error)
        throw std::runtime_error("the phone was told to fail: " +
                                 calls.back().substr(0, calls.back().find('?')));
    return met == PhoneFault::None;
}

Task<> StandIn::AcceptLater(std::string call) {
    const PhoneFault met = Note(call);
    if (met == PhoneFault::Silence) co_await WaitForEver({});
    co_await NextFrame();
    if (met == PhoneFault::Error) throw std::runtime_error("the phone was told to fail: " + call);
}

Task<> StandIn::WaitForEver(CancellationToken token) {
    const CompletionSource<bool> never;
    co_await never.Completion(token);
}

}  // namespace engine
