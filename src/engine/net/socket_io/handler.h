#pragma once

#include "engine/net/socket_io/packet.h"

#include <functional>
#include <span>
#include <tuple>

namespace engine::socket_io {

class Socket;
class SocketManager;

// What a handler declares of one of its parameters, so that the codec can fill it.
struct Parameter {
    enum class Kind { Data, Socket, Manager, Placeholder };

    Kind kind = Kind::Data;
    // Throws when the value doesn't fit.
    std::any (*convert)(const JsonValue& value, const JsonStyle& style) = nullptr;
};

struct Handler {
    std::vector<Parameter> parameters;
    // False when it was not called, for want of an argument.
    std::function<bool(std::span<const std::any> arguments)> call;
};

namespace conversion {

Bytes ToBytes(const JsonValue& value);
std::string ToText(const JsonValue& value);

template <typename T>
std::any ConvertTo(const JsonValue& value, const JsonStyle& style) {
    if constexpr (std::is_same_v<T, std::string>)
        return ToText(value);
    else if constexpr (std::is_same_v<T, Bytes>)
        return ToBytes(value);
    else if constexpr (std::is_same_v<T, JsonObject>)
        return value.Members();
    else if constexpr (std::is_same_v<T, JsonArray>)
        return value.Items();
    else
        return FromJson<T>(value, style);
}

template <typename T>
struct Argument {
    static Parameter Declare() {
        if constexpr (std::is_same_v<T, Socket*>)
            return {Parameter::Kind::Socket};
        else if constexpr (std::is_same_v<T, SocketManager*>)
            return {Parameter::Kind::Manager};
        else
            return {std::is_same_v<T, Placeholder> ? Parameter::Kind::Placeholder : Parameter::Kind::Data,
                    &ConvertTo<T>};
    }
    static std::optional<T> From(std::span<const std::any> arguments, size_t index) {
        const T* value = index < arguments.size() ? std::any_cast<T>(&arguments[index]) : nullptr;
        return value ? std::optional<T>(*value) : std::nullopt;
    }
};

template <typename T>
struct Argument<std::optional<T>> : Argument<T> {
    static std::optional<std::optional<T>> From(std::span<const std::any> arguments, size_t index) {
        return std::make_optional(Argument<T>::From(arguments, index));
    }
};

}  // namespace conversion

// A parameter may be anything that JSON is read into (json_record.h), a JsonObject or JsonArray, Bytes, a
// Placeholder, or a pointer to the socket or its manager. The function is called only when each parameter
// that is not an optional has a value.
template <typename... Parameters, typename Function>
Handler MakeHandler(Function function) {
    return {{conversion::Argument<Parameters>::Declare()...},
            [function]([[maybe_unused]] std::span<const std::any> arguments) {
                [[maybe_unused]] size_t index = 0;
                std::tuple<std::optional<Parameters>...> values{
                    conversion::Argument<Parameters>::From(arguments, index++)...};
                return std::apply(
                    [&](auto&... value) {
                        if (!(value.has_value() && ...)) return false;
                        function(std::move(*value)...);
                        return true;
                    },
                    values);
            }};
}

}  // namespace engine::socket_io
