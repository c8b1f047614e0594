#pragma once

#include "engine/core/enum_names.h"

#include <optional>
#include <string>

namespace platform::ostrane {

enum class ErrorCode {
    None,
    ServerError,  // a reply whose `result` isn't "success"
    NetworkError,
    InvalidInput,
    DeserializeFailed,
    NotReadyToRequest,
    InternalError,
    SessionExpired,
    ServiceUnavailable,
};
constexpr std::string_view EnumNames(ErrorCode) {
    return "None, ServerError, NetworkError, InvalidInput, DeserializeFailed, NotReadyToRequest, "
           "InternalError, SessionExpired, ServiceUnavailable";
}

struct ErrorCodeExtensions {
    static constexpr bool HasError(ErrorCode code) { return code != ErrorCode::None; }
};

// How a call to the account service ended.
template <typename T = void>
struct Result;

template <>
struct Result<void> {
    bool HasError() const { return ErrorCodeExtensions::HasError(error); }
    bool IsAnswered() const { return error == ErrorCode::None || error == ErrorCode::ServerError; }
    // Nobody knows whether the service has done what it was asked. In an outage it hasn't.
    bool IsOpen() const { return !IsAnswered() && error != ErrorCode::ServiceUnavailable; }
    // "NetworkError / timeout"
    std::string Describe() const { return engine::EnumName(error) + " / " + message; }

    ErrorCode error = ErrorCode::None;
    std::string message{};
};

template <typename T>
struct Result : Result<> {
    template <typename Other>
    Result<Other> ChangeType(Other newData) const {
        return {{error, message}, std::move(newData)};
    }

    std::optional<T> data{};  // there after a success and after a ServerError
};

}  // namespace platform::ostrane
