#include "backend/fault.h"

#include "engine/core/parse_number.h"

#include <algorithm>
#include <stdexcept>

#include <fmt/format.h>

namespace backend {
namespace {

template <typename T>
T ReadAmount(std::string_view name, std::string_view text, T least = 0, T most = 1'000'000) {
    const std::optional<T> amount = engine::ParseNumber<T>(text);
    if (!(amount >= least && amount <= most))
        throw std::invalid_argument(fmt::format("{} wants a number from {} to {}", name, least, most));
    return *amount;
}

void SetField(Fault& fault, std::string_view name, std::string_view value) {
    if (name == "down") {
        fault.down = true;
    } else if (name == "silent") {
        fault.silent = true;
    } else if (name == "status") {
        fault.status = ReadAmount(name, value, 200, 599);
    } else if (name == "retryAfter") {
        fault.retryAfter = ReadAmount<int>(name, value);
    } else if (name == "body") {
        fault.body = value;
    } else if (name == "delay") {
        fault.delay = ReadAmount<double>(name, value);
    } else if (name == "trickle") {
        fault.trickle = ReadAmount<double>(name, value);
    } else if (name == "cut") {
        fault.cut = true;
    } else if (name == "path") {
        fault.path = value;
    } else if (name == "times") {
        fault.times = ReadAmount<int>(name, value);
    } else {
        throw std::invalid_argument(fmt::format(
            "\"{}\" is none of down, silent, status, retryAfter, body, delay, trickle, cut, path, times",
            name));
    }
}

}  // namespace

Fault Fault::Parse(std::string_view text) {
    Fault fault;
    while (!text.empty()) {
        const std::string_view field = text.starts_with("body=") ? text : text.substr(0, text.find(','));
        text.remove_prefix(std::min(field.size() + 1, text.size()));
        const size_t sign = field.find('=');
        SetField(fault, field.substr(0, sign), sign == field.npos ? "" : field.substr(sign + 1));
    }
    return fault;
}

}  // namespace backend
