/*
 * Answers settings from one JSON table, loaded from an asset on first use and then shared by
 * readers and writers. Get, GetAsync and Set first ask LoadOrCreate or its awaiting twin for the
 * table. A read then goes to GetValueFromDictionary, which finds or adds the key and passes the
 * value to the Convert overload of the wanted type. While the asset gives no table, reads return
 * the default and Set changes nothing.
 */
#include "foundation/settings/configuration.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace foundation {
namespace {

using Json = nlohmann::json;

const std::string fileName = "qorvimodule.configuration";

struct State : Singleton<State> {
    Json dictionary;  // null until it is loaded

    bool IsLoaded() const { return dictionary.is_object(); }
};

// A missing asset is an empty table.
std::string GetTextOrDefault(const std::optional<std::string>& asset) {
    return asset.value_or("{}");
}

std::string LoadJson() {
    return GetTextOrDefault(engine::Resources::LoadText(fileName));
}

engine::Task<std::string> LoadJsonAsync() {
    co_return GetTextOrDefault(co_await engine::Resources::LoadTextAsync(fileName));
}

// A text without content gives no table, so that it is tried again.
void SetDictionaryFromJson(const std::string& text) {
    if (text.empty()) return;
    Json loaded;
    try {
        loaded = Json::parse(text);
    } catch (const Json::exception& error) {
        throw std::runtime_error(fileName + ": " + error.what());
    }
    // A JSON null passes this test and is stored as null, so IsLoaded stays false and the next
    // access loads again.
    if (!loaded.is_object() && !loaded.is_null()) {
        engine::Console::Write(engine::ConsoleEntry::Error, text + "을 json 역직렬화할 수 없습니다.");
        throw std::runtime_error(fileName + " holds no table of keys and values");
    }
    // Reached only once the text has parsed and fits, so a damaged asset leaves the state as it
    // was.
    State::Instance().dictionary = std::move(loaded);
}

// False when there is still no table.
bool LoadOrCreate() {
    if (!State::Instance().IsLoaded()) SetDictionaryFromJson(LoadJson());
    return State::Instance().IsLoaded();
}

engine::Task<bool> LoadOrCreateAsync() {
    if (State::Instance().IsLoaded()) co_return true;
    const std::string text = co_await LoadJsonAsync();
    // Somebody else may have loaded it meanwhile and set values since.
    if (!State::Instance().IsLoaded()) SetDictionaryFromJson(text);
    co_return State::Instance().IsLoaded();
}

// The number must fill the whole text. from_chars skips no leading blank and stops at the first
// character that doesn't belong, so " 5" and "5px" both throw; "1.5" is a float but no int, as the
// int ends at the point.
template <typename T>
T ParseNumber(std::string_view text) {
    T number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument(fmt::format("\"{}\" is no number", text));
    return number;
}

// Case doesn't matter, so the "True" and "False" that Convert writes for text can be read back.
// Blanks are not trimmed: "true " throws.
bool ParseFlag(const std::string& text) {
    std::string word = text;
    for (char& letter : word)
        letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    if (word != "true" && word != "false")
        throw std::invalid_argument("\"" + text + "\" is neither true nor false");
    return word == "true";
}

int RoundToInt(double number) {
    const double rounded = std::nearbyint(number);  // halves to the even one
    using Limits = std::numeric_limits<int>;
    // Asked as a negated range test so that NaN, which fails both comparisons, throws too. Casting
    // such a number to int would be undefined.
    if (!(rounded >= Limits::min() && rounded <= Limits::max()))
        throw std::out_of_range(fmt::format("{} is too large", number));
    return static_cast<int>(rounded);
}

// true counts as 1 and false as 0. Booleans are taken apart first because the library's reading as
// double accepts only numbers.
double Number(const Json& value) {
    return value.is_boolean() ? value.get<bool>() : value.get<double>();
}

// Any number but 0 is true, 0.5 as well, but a string must be one of the two words: "1" throws.
void Convert(const Json& value, bool& result) {
    result = value.is_string() ? ParseFlag(value) : Number(value) != 0;
}

// Numbers are rounded while strings are parsed strictly: 2.5 gives 2, but "2.5" in quotes throws.
void Convert(const Json& value, int& result) {
    result = value.is_string() ? ParseNumber<int>(value.get<std::string>()) : RoundToInt(Number(value));
}

void Convert(const Json& value, float& result) {
    result =
        value.is_string() ? ParseNumber<float>(value.get<std::string>()) : static_cast<float>(Number(value));
}

void Convert(const Json& value, std::string& result) {
    if (value.is_string()) {
        result = value;
    } else if (value.is_boolean()) {
        result = value ? "True" : "False";
    } else {
        // A number reads as its JSON text, so 5 becomes "5".
        result = value.is_null() ? "" : value.dump();
    }
}

template <typename T>
constexpr std::string_view typeName = "text";
template <>
constexpr std::string_view typeName<bool> = "bool";
template <>
constexpr std::string_view typeName<int> = "int";
template <>
constexpr std::string_view typeName<float> = "float";

template <typename T>
T GetValueFromDictionary(const std::string& key, const T& defaultValue) {
    // The table must be loaded by now: emplace would turn a null into an object, which IsLoaded
    // would take for a loaded table. A key that exists keeps its value, so after Get("a", 3) has
    // added 3, Get("a", 5) gives 3.
    const Json& value = State::Instance().dictionary.emplace(key, defaultValue).first.value();
    // Arrays and objects fit none of the types, and null fits only text, where it reads as empty.
    // These cases are logged and give the default, whereas a single value that can't be converted
    // throws below.
    if (value.is_structured() || (value.is_null() && !std::is_same_v<T, std::string>)) {
        engine::Console::Write(engine::ConsoleEntry::Log,
                               fmt::format("{}로 캐스팅에 실패했습니다 >> key : {}, value : {}", typeName<T>,
                                           key, value.is_null() ? "" : value.dump()));
        return defaultValue;
    }
    try {
        T converted{};
        Convert(value, converted);
        return converted;
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("{}: {}: {}", fileName, key, error.what()));
    }
}

}  // namespace

template <typename T>
T Configuration::Get(const std::string& key, const T& defaultValue) {
    return LoadOrCreate() ? GetValueFromDictionary(key, defaultValue) : defaultValue;
}

// Key and default are taken by value because the coroutine goes on after the wait, when the
// caller's originals may be gone.
template <typename T>
engine::Task<T> Configuration::GetAsync(std::string key, T defaultValue) {
    const engine::TimeSpan start = engine::Clock::RunningTime();
    const bool isLoaded = co_await LoadOrCreateAsync();
    const std::chrono::duration<float> passed = engine::Clock::RunningTime() - start;
    Debugger::Verbose(fmt::format("Configuration LoadTime : {}", passed.count()));
    co_return isLoaded ? GetValueFromDictionary(key, defaultValue) : defaultValue;
}

template <typename T>
void Configuration::Set(const std::string& key, const T& value) {
    if (LoadOrCreate()) State::Instance().dictionary[key] = value;
}

// The templates are defined in this source file, so other files can link only the types named
// here. A further type needs its own lines for Get, GetAsync and Set, and a Convert overload.
template bool Configuration::Get(const std::string&, const bool&);
template int Configuration::Get(const std::string&, const int&);
template float Configuration::Get(const std::string&, const float&);
template std::string Configuration::Get(const std::string&, const std::string&);
template engine::Task<bool> Configuration::GetAsync(std::string, bool);
template engine::Task<int> Configuration::GetAsync(std::string, int);
template engine::Task<float> Configuration::GetAsync(std::string, float);
template engine::Task<std::string> Configuration::GetAsync(std::string, std::string);
template void Configuration::Set(const std::string&, const bool&);
template void Configuration::Set(const std::string&, const int&);
template void Configuration::Set(const std::string&, const float&);
template void Configuration::Set(const std::string&, const std::string&);

}  // namespace foundation
