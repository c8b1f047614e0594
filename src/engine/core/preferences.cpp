#include "engine/core/preferences.h"

#include "engine/core/application.h"
#include "engine/core/console.h"
#include "engine/core/files.h"

#include <limits>
#include <optional>
#include <stdexcept>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Json = nlohmann::json;

Preferences* current = nullptr;

std::optional<Preferences::Value> ReadValue(const Json& value) {
    if (value.is_string()) return value.get<std::string>();
    if (value.is_number_float()) return value.get<float>();
    if (value.is_number_integer()) {
        using Limits = std::numeric_limits<int>;
        const auto number = value.get<double>();
        if (number >= Limits::min() && number <= Limits::max()) return static_cast<int>(number);
    }
    // JSON has no other way to write it.
    if (value.is_null()) return std::numeric_limits<float>::quiet_NaN();
    return std::nullopt;
}

std::filesystem::path UnusedNameBeside(const std::filesystem::path& file) {
    for (int i = 1;; ++i) {
        std::filesystem::path name = file;
        name += fmt::format(".damaged-{}", i);
        if (!std::filesystem::exists(name)) return name;
    }
}

}  // namespace

Preferences::Preferences(std::filesystem::path file) : file(std::move(file)), outer(current) {
    if (!this->file.empty() && std::filesystem::exists(this->file)) Load();
    current = this;
    pausing = Application::OnPause([this](bool isPaused) {
        if (isPaused) Save();
    });
}

Preferences::~Preferences() {
    Save();
    current = outer;
}

Preferences& Preferences::Current() {
    if (!current) throw std::logic_error("no preferences are open");
    return *current;
}

bool Preferences::HasCurrent() {
    return current != nullptr;
}

void Preferences::Load() {
    std::string problem;
    try {
        const auto text = ReadFile(file);
        if (!text) throw std::runtime_error("it cannot be read");
        const Json stored = Json::parse(*text);
        if (!stored.is_object()) throw std::runtime_error("it holds no table of keys and values");
        for (const auto& [key, value] : stored.items()) {
            if (auto known = ReadValue(value)) {
                values.emplace(key, std::move(*known));
            } else {
                problem = fmt::format("\"{}\" is neither a number nor a text: {}", key, value.dump());
            }
        }
    } catch (const std::exception& error) {
        problem = error.what();
    }
    if (problem.empty()) return;

    const std::filesystem::path aside = UnusedNameBeside(file);
    std::filesystem::rename(file, aside);
    Console::Write(ConsoleEntry::Error,
                   fmt::format("The preferences in {} are damaged and now kept in {}: {}", file.string(),
                               aside.string(), problem));
    // What could be read must not wait for the next save: there is no other file with it now.
    isChanged = true;
    Save();
}

template <typename T>
T Preferences::Get(const std::string& key, const T& defaultValue) const {
    const T* const value = std::get_if<T>(Find(key));
    return value ? *value : defaultValue;
}

const Preferences::Value* Preferences::Find(const std::string& key) const {
    const auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

int Preferences::GetInt(const std::string& key, int defaultValue) const {
    return Get(key, defaultValue);
}

float Preferences::GetFloat(const std::string& key, float defaultValue) const {
    return Get(key, defaultValue);
}

std::string Preferences::GetString(const std::string& key, const std::string& defaultValue) const {
    return Get(key, defaultValue);
}

void Preferences::Set(const std::string& key, Value value) {
    const auto [entry, isNew] = values.try_emplace(key, value);
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    isChanged = true;
}

void Preferences::DeleteKey(const std::string& key) {
    if (values.erase(key) > 0) isChanged = true;
}

void Preferences::DeleteAll() {
    isChanged = isChanged || !values.empty();
    values.clear();
}

bool Preferences::Save() {
    if (!isChanged || file.empty()) return true;
    Json stored = Json::object();
    for (const auto& [key, value] : values)
        std::visit([&](const auto& plain) { stored[key] = plain; }, value);
    // One broken text must not keep everything else from being saved.
    const std::string text = stored.dump(1, '\t', false, Json::error_handler_t::replace);
    if (const std::error_code error = ReplaceFile(file, text)) {
        Console::Write(ConsoleEntry::Error, fmt::format("The preferences could not be saved in {}: {}",
                                                        file.string(), error.message()));
        return false;
    }
    isChanged = false;
    return true;
}

}  // namespace engine
