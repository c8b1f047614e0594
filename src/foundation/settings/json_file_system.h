#pragma once

#include "foundation/diagnostics/singleton.h"

#include <memory>
#include <stdexcept>
#include <string>

namespace foundation {

// What a store may throw in place of giving an empty text.
class DocumentNotFound : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

// A store of JSON texts: documents by name, and the records of data contexts by key. Empty for none.
class IJsonFileSystem {
public:
    virtual ~IJsonFileSystem() = default;

    virtual std::string Read(const std::string& name) = 0;
    virtual void Write(const std::string& name, const std::string& content) = 0;
    virtual std::string LoadContext(const std::string& key) = 0;
    virtual void SaveContext(const std::string& key, const std::string& content) = 0;
};

// The one store in use.
class JsonFileSystem : public Singleton<JsonFileSystem> {
public:
    static void Install(std::unique_ptr<IJsonFileSystem> store) { Instance().installed = std::move(store); }
    static bool HasVaileFileSystem() { return Instance().installed != nullptr; }
    // Throws std::logic_error while there is none.
    static IJsonFileSystem& Current() {
        if (!HasVaileFileSystem()) throw std::logic_error("no JSON file system is installed");
        return *Instance().installed;
    }

private:
    std::unique_ptr<IJsonFileSystem> installed;
};

}  // namespace foundation
