#include "engine/core/preferences.h"

#include "engine/core/application.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/tasks/unhandled_errors.h"

#include <exception>
#include <limits>
#include <optional>
#include <stdexcept>
#include <vector>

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

// Save gives each entry a line of its own, so damage need not cost more than the lines that it hit. A line
// without its end may have lost digits.
Json EntriesOfWholeLines(std::string_view text) {
    Json entries = Json::object();
    for (size_t end; (end = text.find('\n')) != text.npos; text.remove_prefix(end + 1)) {
        std::string_view line = text.substr(0, end);
        if (!line.starts_with("\t\"")) continue;
        if (line.ends_with(',')) line.remove_suffix(1);
        Json entry = Json::parse(fmt::format("{{{}}}", line), nullptr, false);
        if (entry.is_object()) entries[entry.begin().key()] = std::move(entry.front());
    }
    return entries;
}

// Says what is wrong and where, but never what stands there: it may be the player's password.
Json ReadEntries(const std::filesystem::path& file, std::vector<std::string>& problems) {
    const auto text = ReadFile(file);
    if (!text) {
        problems.emplace_back("it cannot be read");
        return Json::object();
    }
    try {
        Json entries = Json::parse(*text);
        if (entries.is_object()) return entries;
        problems.emplace_back("it holds no table of keys and values");
    } catch (const Json::exception& error) {
        const std::string_view message = error.what();
        problems.emplace_back(message.substr(0, message.find("; last read")));
    }
    return EntriesOfWholeLines(*text);
}

std::filesystem::path UnusedNameBeside(const std::filesystem::path& file) {
    for (int i = 1;; ++i) {
        std::filesystem::path name = file;
        name += fmt::format(".damaged-{}", i);
        if (!std::filesystem::exists(name)) return name;
    }
}

}  // namespace

Preferences::Batch::Batch(Preferences& preferences)
    : preferences(preferences), before(preferences.values), failuresBefore(std::uncaught_exceptions()) {
    ++preferences.openBatches;
}

Preferences::Batch::~Batch() {
    if (std::uncaught_exceptions() > failuresBefore) preferences.values = std::move(before);
    --preferences.openBatches;
    preferences.Save();
}

Preferences::Preferences(std::filesystem::path file, Role role) : file(std::move(file)), outer(current) {
    if (!this->file.empty() && std::filesystem::exists(this->file)) Load();
    if (role == Role::Current) current = this;
    pausing = Application::OnPause([this](bool isPaused) {
        if (isPaused) Save();
    });
}

Preferences::~Preferences() {
    Save();
    if (current == this) current = outer;
}

Preferences& Preferences::Current() {
    if (!current) throw std::logic_error("no preferences are open");
    return *current;
}

bool Preferences::HasCurrent() {
    return current != nullptr;
}

void Preferences::Load() {
    std::vector<std::string> problems;
    const Json stored = ReadEntries(file, problems);
    for (const auto& [key, value] : stored.items()) {
        if (auto known = ReadValue(value)) {
            values.emplace(key, std::move(*known));
        } else {
            problems.push_back(fmt::format("\"{}\" is neither a text nor a number that fits", key));
        }
    }
    if (problems.empty()) return;

    const std::filesystem::path aside = UnusedNameBeside(file);
    std::filesystem::rename(file, aside);
    Console::Write(ConsoleEntry::Error,
                   fmt::format("The preferences in {} are damaged and now kept in {}: {}", file.string(),
                               aside.string(), fmt::join(problems, "; ")));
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

std::vector<std::string> Preferences::Keys() const {
    std::vector<std::string> keys;
    for (const auto& [key, value] : values)
        keys.push_back(key);
    return keys;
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
    if (!isChanged || file.empty() || openBatches > 0) return true;
    Json stored = Json::object();
    for (const auto& [key, value] : values)
        std::visit([&](const auto& plain) { stored[key] = plain; }, value);
    // One broken text must not keep everything else from being saved.
    const std::string text = stored.dump(1, '\t', false, Json::error_handler_t::replace);
    if (const std::error_code error = ReplaceFile(file, text)) {
        const std::string problem =
            fmt::format("The preferences could not be saved in {}: {}", file.string(), error.message());
        Console::Write(ConsoleEntry::Error, problem);
        // Nobody reads a player's console.
        UnhandledErrors::Report(std::make_exception_ptr(std::runtime_error(problem)));
        return false;
    }
    isChanged = false;
    return true;
}

}  // namespace engine
