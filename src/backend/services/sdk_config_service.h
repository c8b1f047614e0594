#pragma once

#include "backend/service.h"

namespace backend {

// The values that the mobile back-end SDK fetches, each as a text. One that is no text in the state goes out
// as its JSON.
class SdkConfigService final : public Service {
public:
    explicit SdkConfigService(const Site& site);

    void SetValue(const std::string& name, const std::string& value);

private:
    Reply GetValues(const Request& request);
};

}  // namespace backend
