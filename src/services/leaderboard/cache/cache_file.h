#pragma once

#include "engine/core/save_file/save_file.h"
#include "engine/core/tasks/task.h"
#include "services/leaderboard/wire/records.h"

namespace services::marquel {

// The last good reply of one list, in a file of its own. A file that is broken is reported and deleted. It
// must last as long as the application's tasks.
class CacheFileBase {
public:
    CacheFileBase(std::string key, engine::SaveFile settings)
        : key(std::move(key)), settings(std::move(settings)) {}
    CacheFileBase(const CacheFileBase&) = delete;
    CacheFileBase& operator=(const CacheFileBase&) = delete;

    const engine::SaveFile& Settings() const { return settings; }
    bool Exists() const { return settings.Exists(); }
    void DeleteFile() const;

protected:
    // It runs on another thread, and so owns what it writes.
    using Serializer = std::function<std::string()>;

    void RequestSaveOf(Serializer data);
    std::optional<std::string> LoadText() const;

private:
    engine::Task<> SaveLoop();

    std::string key;
    engine::SaveFile settings;
    Serializer pendingData;
    bool isSaving = false;
};

template <typename T>
class CacheFile : public CacheFileBase {
public:
    using CacheFileBase::CacheFileBase;

    // Written on another thread, one at a time. Of those that come meanwhile, only the newest is.
    void RequestSave(std::shared_ptr<const T> data) {
        RequestSaveOf([data] { return engine::ToJsonText(*data); });
    }
    // None also while the file is being written.
    std::shared_ptr<const T> Load() const {
        const std::optional<std::string> text = LoadText();
        return text ? JsonConverter::Deserialize<std::shared_ptr<const T>>(*text).value_or(nullptr) : nullptr;
    }
};

}  // namespace services::marquel
