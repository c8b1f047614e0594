#pragma once

#include <any>
#include <concepts>
#include <string>
#include <type_traits>
#include <utility>

namespace ui {

// What a page or popup is opened with, and what a popup answers: a value of any type, or none. It is read as
// the very type that was put in, so a bool, an int and an enumeration never pass for each other. A text in
// quotes is a std::string.
//
//     if (const auto* result = answer.As<ContinueResult>()) ...
class AnyValue {
public:
    AnyValue() = default;
    AnyValue(const char* text) : value(std::string(text)) {}
    template <typename T>
    requires(!std::same_as<T, AnyValue> && !std::is_null_pointer_v<T>) AnyValue(T given)
        : value(std::move(given)) {}

    bool IsNone() const { return !value.has_value(); }
    template <typename T>
    bool Is() const {
        return As<T>() != nullptr;
    }
    // None when it is of another type.
    template <typename T>
    const T* As() const {
        return std::any_cast<T>(&value);
    }
    // The value, or this one when it is of another type.
    template <typename T>
    T Or(T otherwise = T()) const {
        return Is<T>() ? *As<T>() : otherwise;
    }

private:
    std::any value;
};

}  // namespace ui
