/*
 * Lists the states in which a request for consent can be, and couples one of them with a message.
 */
#pragma once

#include <string>
#include <string_view>

namespace platform {

enum class UmpStatusType {
    NoInstance,
    BeforeLoad,
    UpdateError,
    LoadError,
    ShowError,
    NotRequired,
    Obtained,
    ReadyToShow,
    Agreed,
    Rejected,
};
// The names follow the order of the values, so a new value needs the same place here.
constexpr std::string_view EnumNames(UmpStatusType) {
    return "NoInstance, BeforeLoad, UpdateError, LoadError, ShowError, NotRequired, Obtained, ReadyToShow, "
           "Agreed, Rejected";
}

// How the consent form ended.
struct UmpResult {
    UmpStatusType status = UmpStatusType::BeforeLoad;
    std::string message{};
};

}  // namespace platform
