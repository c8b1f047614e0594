/*
 * Holds settings in memory and keeps them in a JSON file, read on opening and written by Save,
 * which also runs on a pause, at the end of a batch and in the destructor. Damage on reading is
 * met by the former file if that one is whole, else by the lines that still parse; the broken file
 * is set aside and a new one saved. A write turns the previous file into the former one, and when
 * the disk is full Save gives up its spare room and tries once more.
 */
#include "engine/core/preferences.h"

#include "engine/core/application.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/tasks/unhandled_errors.h"

#include <cerrno>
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

// The one opened last with Role::Current. Each remembers its predecessor in outer, so they must
// close in the reverse order.
Preferences* current = nullptr;

std::optional<Preferences::Value> ReadValue(const Json& value) {
    if (value.is_string()) return value.get<std::string>();
    // Asked before whole numbers, so that 2.0 comes back as a float and 2 as an int.
    if (value.is_number_float()) return value.get<float>();
    if (value.is_number_integer()) {
        using Limits = std::numeric_limits<int>;
        // A double holds each int exactly and also takes far larger numbers, so 3000000000 fails
        // the comparison instead of wrapping around.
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
        // Save indents by one tab, so this passes its entries and drops the braces.
        if (!line.starts_with("\t\"")) continue;
        if (line.ends_with(',')) line.remove_suffix(1);
        // A line such as "volume": 5 becomes an object of its own. One that doesn't parse gives a
        // discarded value instead of an exception, and is skipped.
        Json entry = Json::parse(fmt::format("{{{}}}", line), nullptr, false);
        if (entry.is_object()) entries[entry.begin().key()] = std::move(entry.front());
    }
    return entries;
}

struct StoredValues {
    std::map<std::string, Preferences::Value> values;
    std::vector<std::string> problems;
    // Not merely an entry that makes no sense.
    bool isDamaged = false;
};

// Says what is wrong and where, but never what stands there: it may be the player's password.
Json ReadEntries(const std::filesystem::path& file, StoredValues& stored) {
    const auto text = ReadFile(file);
    // Set before anything can fail; only a text that parses as an object clears it.
    stored.isDamaged = true;
    if (!text) {
        stored.problems.emplace_back("it cannot be read");
        return Json::object();
    }
    try {
        Json entries = Json::parse(*text);
        stored.isDamaged = !entries.is_object();
        if (!stored.isDamaged) return entries;
        stored.problems.emplace_back("it holds no table of keys and values");
    } catch (const Json::exception& error) {
        const std::string_view message = error.what();
        stored.problems.emplace_back(message.substr(0, message.find("; last read")));
    }
    return EntriesOfWholeLines(*text);
}

StoredValues ReadStored(const std::filesystem::path& file) {
    StoredValues stored;
    const Json entries = ReadEntries(file, stored);
    for (const auto& [key, value] : entries.items()) {
        if (auto known = ReadValue(value)) {
            stored.values.emplace(key, std::move(*known));
        } else {
            // The entry is lost, but isDamaged stays as it was, so one odd value alone doesn't
            // bring back the former file.
            stored.problems.push_back(fmt::format("\"{}\" is neither a text nor a number that fits", key));
        }
    }
    return stored;
}

std::filesystem::path UnusedNameBeside(const std::filesystem::path& file) {
    // Keeps earlier damaged files: when .damaged-1 exists, the next one becomes .damaged-2.
    for (int i = 1;; ++i) {
        std::filesystem::path name = file;
        name += fmt::format(".damaged-{}", i);
        if (!std::filesystem::exists(name)) return name;
    }
}

// Says where it is now.
std::string SetAside(const std::filesystem::path& file) {
    // Only the former file may be left, and then there is nothing to move.
    if (!exists(file)) return "";
    const std::filesystem::path aside = UnusedNameBeside(file);
    rename(file, aside);
    return " and now kept in " + aside.string();
}

std::filesystem::path Beside(std::filesystem::path file, const char* ending) {
    // An empty path stands for preferences without a file and must not turn into a file called
    // ".former".
    return file.empty() ? file : file += ending;
}

Preferences::Trouble TroubleOf(const std::error_code& error) {
    if (!error) return Preferences::Trouble::None;
    // std::errc has no name for a used-up quota, hence the plain EDQUOT.
    const bool isFull = error == std::errc::no_space_on_device || error.value() == EDQUOT;
    return isFull ? Preferences::Trouble::NoRoom : Preferences::Trouble::NoAccess;
}

}  // namespace

// Copies all values, which the destructor puts back if an exception ends the batch.
Preferences::Batch::Batch(Preferences& preferences)
    : preferences(preferences), before(preferences.values), failuresBefore(std::uncaught_exceptions()) {
    ++preferences.openBatches;
}

Preferences::Batch::~Batch() {
    // Compares counts, so a batch that starts while an exception is already under way, and ends
    // normally, keeps its changes: 1 before and 1 after.
    if (std::uncaught_exceptions() > failuresBefore) preferences.values = std::move(before);
    --preferences.openBatches;
    // Does nothing while an outer batch is open; the outermost one writes.
    preferences.Save();
}

Preferences::Preferences(std::filesystem::path file, Role role)
    : file(std::move(file)),
      formerFile(Beside(this->file, ".former")),
      spareRoom(Beside(this->file, ".spare")),
      outer(current) {
    if (!this->file.empty()) Load();
    // Only after Load: if that throws, the destructor never runs and current would be left
    // pointing here.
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
    const bool hasFormer = exists(formerFile);
    // Neither file exists on a first start, which is no damage. If only the former one does,
    // reading the missing file counts as damage and leads to it.
    if (!exists(file) && !hasFormer) return;
    StoredValues stored = ReadStored(file);
    std::string remedy;
    if (stored.isDamaged && hasFormer) {
        // Half of a grant may be among the whole lines, so rather all of what stood there before it.
        StoredValues former = ReadStored(formerFile);
        // A former file with problems of its own is no better, so the whole lines of the newer one
        // stay.
        if (former.problems.empty()) {
            stored.values = std::move(former.values);
            remedy = ". The former ones are used";
        }
    }
    values = std::move(stored.values);
    if (stored.problems.empty()) return;

    Console::Write(ConsoleEntry::Error,
                   fmt::format("The preferences in {} are damaged{}: {}{}", file.string(), SetAside(file),
                               fmt::join(stored.problems, "; "), remedy));
    // What could be read must not wait for the next save: there is no other file with it now.
    isChanged = true;
    // The damaged file has been moved away, so Write finds nothing to link and leaves the former
    // file alone.
    Save();
}

template <typename T>
T Preferences::Get(const std::string& key, const T& defaultValue) const {
    // Find gives null for a missing key, which get_if passes on. Nothing is converted: an int 5
    // asked for as a float gives the default.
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
    // An equal value costs no write. NaN equals nothing, so setting it again counts as a change.
    if (!isNew && entry->second == value) return;
    entry->second = std::move(value);
    isChanged = true;
}

void Preferences::DeleteKey(const std::string& key) {
    if (values.erase(key) > 0) isChanged = true;
}

void Preferences::DeleteAll() {
    // Has to look at values before they are cleared.
    isChanged = isChanged || !values.empty();
    values.clear();
}

bool Preferences::Save() {
    // True means that nothing failed, not that all is written: within a batch the changes still
    // wait.
    if (!isChanged || file.empty() || openBatches > 0) return true;
    Json stored = Json::object();
    for (const auto& [key, value] : values)
        std::visit([&](const auto& plain) { stored[key] = plain; }, value);
    // One broken text must not keep everything else from being saved.
    const std::string text = stored.dump(1, '\t', false, Json::error_handler_t::replace);
    std::error_code error = Write(text);
    // The spare room is given up only when room is what was missing, and only then is a second try
    // worthwhile.
    const bool isShort = TroubleOf(error) == Trouble::NoRoom && spareRoom.Release();
    if (isShort) error = Write(text);
    const Trouble before = std::exchange(trouble, TroubleOf(error));
    if (error) {
        // Told once per kind of trouble, not at each try. isChanged stays true, so the next Save
        // tries again.
        if (trouble != before) ReportUnsaved(error);
        return false;
    }
    // Keep stands first so that it runs after each successful write, also when isShort already
    // decides the outcome.
    if (!spareRoom.Keep() || isShort) trouble = Trouble::LittleRoom;
    isChanged = false;
    return true;
}

std::error_code Preferences::Write(const std::string& text) const {
    const std::filesystem::path kept = Beside(file, ".kept");
    std::error_code hasNone;
    // A link can't be made under a name that exists, so a leftover has to go first.
    remove(kept, hasNone);
    // Gives the old contents a second name before the new ones arrive. This relies on ReplaceFile
    // putting another file in place, as writing into the old one would change both names.
    create_hard_link(file, kept, hasNone);

    const std::error_code error = ReplaceFile(file, text);
    std::error_code ignored;
    if (error) {
        remove(kept, ignored);
    } else if (!hasNone) {
        // Only now does the previous file replace the former one; after a failed write the former
        // one is still there untouched.
        rename(kept, formerFile, ignored);
    }
    return error;
}

void Preferences::ReportUnsaved(const std::error_code& error) const {
    const std::string problem =
        fmt::format("The preferences could not be saved in {}: {}", file.string(), error.message());
    Console::Write(ConsoleEntry::Error, problem);
    // Nobody reads a player's console.
    UnhandledErrors::Report(std::make_exception_ptr(std::runtime_error(problem)));
}

}  // namespace engine
