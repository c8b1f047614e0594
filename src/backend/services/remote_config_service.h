#pragma once

#include "backend/service.h"

namespace backend {

// Hands out the values of the table "all", and over them those of the asking platform's table. A value that
// is no text goes out as its JSON, so that a tester needn't quote a record.
class RemoteConfigService final : public Service {
public:
    explicit RemoteConfigService(const Site& site);

    void SetValue(const std::string& table, const std::string& name, const std::string& value);

private:
    Reply GetConfig(const Request& request);
};

}  // namespace backend
