#pragma once

#include "backend/service.h"

namespace backend {

// Tells a device in which country it is.
class CountryService final : public Service {
public:
    explicit CountryService(const Site& site);

    void SetCountry(const std::string& code);

private:
    Reply LookUp(const Request& request);
};

}  // namespace backend
