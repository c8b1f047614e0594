#pragma once

#include "platform/log_upload/address_data.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace platform {

// Turns what was logged between Write and Stop into one dump. A derived class captures the lines.
class LogWriterBase {
public:
    virtual ~LogWriterBase() = default;

    // Whether capturing is allowed now.
    virtual bool IsValid() const = 0;
    bool IsInitialized() const { return IsValid(); }
    bool IsLogging() const { return isLogging; }

    // The caller keeps it alive.
    void SetAddress(std::weak_ptr<const IAddressData> newAddress) { address = std::move(newAddress); }
    // Does nothing while it is not allowed.
    void Write();
    void Stop();

protected:
    virtual void StartToWrite() = 0;
    virtual void StopWriting() = 0;
    // Called on the main thread. The writer may forget the lines then.
    virtual std::optional<std::vector<std::string>> GetTargetLogData() = 0;

private:
    void WriteFile();
    // "REPO_USER_20250301130405+09.zip", in local time.
    std::string MakeFileName() const;

    std::weak_ptr<const IAddressData> address;
    bool isLogging = false;
};

}  // namespace platform
