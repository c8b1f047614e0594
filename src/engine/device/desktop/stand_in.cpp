#include "engine/device/desktop/stand_in.h"

#include <stdexcept>

namespace engine {

PhoneFault StandIn::Note(std::string call) {
    if (calls.size() == 100) calls.erase(calls.begin());
    calls.push_back(std::move(call));
    return fault;
}

bool StandIn::Accept(std::string call) {
    if (Note(std::move(call)) == PhoneFault::Error)
        throw std::runtime_error("the phone was told to fail: " + calls.back());
    return fault == PhoneFault::None;
}

}  // namespace engine
