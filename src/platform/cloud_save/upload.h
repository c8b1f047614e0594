#pragma once

#include "platform/cloud_save/data_converter.h"

#include <string>
#include <string_view>

namespace platform::imprinta {

// One record to upload.
struct UploadClientDataParam {
    bool operator==(const UploadClientDataParam&) const = default;

    std::string dataConverterKey;
    int index = DataObjectBase::single;
};

// SessionExpired: another device has taken the account over.
enum class UploadFailReason { SessionExpired, ServerUpdateFail, NeedUpdateClient, NeedHelpContact, Unknown };

struct Constants {
    static UploadFailReason ReasonStrToUploadFailReason(std::string_view reason);
};

}  // namespace platform::imprinta
