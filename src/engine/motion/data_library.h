#pragma once

#include "engine/core/console.h"
#include "engine/core/files.h"

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Things that designers write down in JSON, one a file, known by the file's name and read when they are first
// asked for. What is missing or can't be read is reported once, and the game goes on without it.
template <typename T>
class DataLibrary {
public:
    // Throws std::exception with the place of the mistake.
    using Reader = T (*)(std::string_view json);

    // `kind` is what reports call them: "animation".
    DataLibrary(std::string kind, Reader read) : kind(std::move(kind)), read(read) {}

    void AddFolder(const std::filesystem::path& folder) {
        if (!std::filesystem::is_directory(folder)) return;
        const auto follow = std::filesystem::directory_options::follow_directory_symlink;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, follow)) {
            if (entry.path().extension() != ".json") continue;
            const auto [place, isNew] = entries.try_emplace(entry.path().stem().string());
            if (!isNew) Report("There are two " + kind + "s " + place->first);
            place->second.file = entry.path();
        }
    }
    void Add(std::string name, std::string_view json) {
        entries[std::move(name)].thing = std::make_shared<const T>(read(json));
    }

    // None when there is no such thing.
    std::shared_ptr<const T> Find(std::string_view name) {
        const auto found = entries.find(name);
        if (found == entries.end()) {
            entries.emplace(name, Entry{});
            Report("There is no " + kind + " " + std::string(name));
            return nullptr;
        }
        Entry& entry = found->second;
        if (!entry.file.empty()) Read(entry);
        return entry.thing;
    }

    // Reads everything. A test expects no problems after it.
    void ReadAll() {
        for (auto& [name, entry] : entries) {
            if (!entry.file.empty()) Read(entry);
        }
    }
    const std::vector<std::string>& Problems() const { return problems; }

private:
    struct Entry {
        std::filesystem::path file;  // until it is read
        std::shared_ptr<const T> thing;
    };

    void Read(Entry& entry) {
        const auto file = std::exchange(entry.file, {});
        try {
            entry.thing = std::make_shared<const T>(read(ReadFile(file).value_or("")));
        } catch (const std::exception& error) {
            Report(file.string() + ": " + error.what());
        }
    }
    void Report(std::string problem) {
        Console::Write(ConsoleEntry::Error, problem);
        problems.push_back(std::move(problem));
    }

    std::string kind;
    Reader read;
    std::map<std::string, Entry, std::less<>> entries;
    std::vector<std::string> problems;
};

}  // namespace engine
