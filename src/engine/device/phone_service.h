#pragma once

#include "engine/core/stack_trace.h"

#include <stdexcept>
#include <vector>

namespace engine {

// The base of the interface of one service of the phone: class Links : public PhoneService<Links>. Of each
// service one is current at a time: the one made last. Services belong to the main thread, and answer on it.
template <typename Service>
class PhoneService {
public:
    PhoneService(const PhoneService&) = delete;
    PhoneService& operator=(const PhoneService&) = delete;
    virtual ~PhoneService() { std::erase(made, this); }

    // None where the phone lacks the service.
    static Service* Current() { return made.empty() ? nullptr : static_cast<Service*>(made.back()); }
    // For guarded code: a service that is missing throws, like one that fails.
    static Service& Required() {
        if (made.empty()) throw std::runtime_error("the phone has no " + NameOf(typeid(Service)));
        return *Current();
    }

protected:
    PhoneService() { made.push_back(this); }

private:
    static inline std::vector<PhoneService*> made;
};

}  // namespace engine
