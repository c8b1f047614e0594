#pragma once

#include "engine/core/json/json_value.h"

#include <deque>
#include <filesystem>
#include <string>

namespace engine {

// What an SDK's service would have received in this run: the latest entries for tests, and all of them in a
// file for testers, one a line.
class SdkJournal {
public:
    struct Entry {
        std::string name;
        JsonValue values;

        // won {"level":"3"}
        std::string ToString() const { return name + " " + values.ToText(); }
    };

    // The file begins anew.
    void WriteTo(std::filesystem::path file);
    void Add(Entry entry);
    const std::deque<Entry>& Entries() const { return entries; }

private:
    std::filesystem::path file;
    std::deque<Entry> entries;
};

}  // namespace engine
