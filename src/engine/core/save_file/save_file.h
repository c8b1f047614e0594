#pragma once

#include "engine/core/secret.h"

#include <filesystem>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>

namespace engine {

// The file is there, but of no use.
class BrokenSaveFile : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};
// It was written under another password, or changed since.
class CryptographicError final : public BrokenSaveFile {
public:
    using BrokenSaveFile::BrokenSaveFile;
};
// It is no save file.
class FormatError final : public BrokenSaveFile {
public:
    using BrokenSaveFile::BrokenSaveFile;
};

// Texts under keys, in one file that is sealed with AES-256-GCM and always replaced whole. The object holds
// only where and how: a copy may go to another thread, but one file is for one thread at a time. Whatever
// opens the file throws a BrokenSaveFile, or another error when the disk refuses.
class SaveFile {
public:
    static constexpr const char* extension = ".sav";

    // A relative path lies in the data folder.
    SaveFile(const std::filesystem::path& path, Secret password);

    const std::filesystem::path& FullPath() const { return path; }
    bool Exists() const;
    void Delete() const;

    // Nothing without the file, or without the key.
    std::optional<std::string> Load(const std::string& key) const;
    void Save(const std::string& key, std::string text) const;

private:
    using Entries = std::map<std::string, std::string>;

    Entries Read() const;
    std::string KeyFor(std::string_view salt) const;

    std::filesystem::path path;
    Secret password;
};

}  // namespace engine
