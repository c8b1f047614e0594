#pragma once

#include <filesystem>

namespace engine {

// A file that keeps a little of the disk free for what must be stored on the day when the disk is full.
class SpareRoom {
public:
    explicit SpareRoom(std::filesystem::path file) : file(std::move(file)) {}

    // Makes the file where there is none. False when the disk hasn't as much room again.
    bool Keep() const;
    // False when there was nothing to free.
    bool Release() const;

private:
    std::filesystem::path file;
};

}  // namespace engine
