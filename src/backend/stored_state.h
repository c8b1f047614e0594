#pragma once

#include "backend/message.h"

#include <filesystem>
#include <memory>
#include <string>

namespace backend {

// What one service remembers: a JSON object, in a file that a tester may edit while the service runs.
class StoredState {
public:
    // Without a file it is kept in memory alone.
    explicit StoredState(std::filesystem::path file);
    ~StoredState();

    // What it holds until something is stored.
    void SetInitial(const Json& initial);
    // Throws while the file is damaged, which is then left as it is.
    Json& Get();
    // Writes what was changed since Get. Throws when the disk refuses.
    void Save();

private:
    void Load();

    std::filesystem::path file;
    std::unique_ptr<Json> value;
    std::string savedText;
    bool isInUse = false;  // since the last Save
};

}  // namespace backend
