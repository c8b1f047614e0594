#pragma once

#include "platform/log_upload/file_dispatcher.h"
#include "platform/log_upload/log_storage_base.h"
#include "platform/log_upload/log_writer_base.h"

namespace platform {

// "Success", "ConnectionError" ...
const char* UploadResultName(engine::HttpResult result);

class DummyComponent final : public engine::Component {};

// Captures the log while that is allowed, keeps it as packed dumps in the data folder, and uploads them when
// asked. What fails is a warning. Main thread only.
class LogFileUploadHelper {
public:
    using ResultCallback = std::function<void(engine::HttpResult)>;
    using ErrorCallback = std::function<void(const std::string&)>;

    // The holder runs the waiting and the uploads. Without one, an object of the current scene is made.
    LogFileUploadHelper(std::shared_ptr<const IAddressData> address, std::shared_ptr<LogStorageBase> storage,
                        std::shared_ptr<LogWriterBase> writer, engine::Component* holder = nullptr);
    LogFileUploadHelper(const LogFileUploadHelper&) = delete;
    LogFileUploadHelper& operator=(const LogFileUploadHelper&) = delete;
    ~LogFileUploadHelper();

    // Now, or as soon as the writer is allowed to; it is asked every five seconds.
    void StartLogging();
    // Writes the dump and trims the folder.
    void StopLogging();
    bool IsLogging() const;

    // Sends the dumps that the storage selects, after writing what was captured so far. The callbacks are
    // called for each file, and so never while the writer is not allowed. A dump that was sent stays.
    void DispatchLog(ResultCallback onResult = {}, ErrorCallback onError = {});

    void ClearAllLogFiles();
    void SetMaxFileCount(int count) { storage->SetMaxFileCount(count); }
    std::vector<std::filesystem::directory_entry> GetAllLogFilePaths() const {
        return storage->GetLogFileInfos();
    }

private:
    bool IsOnRoutine() const;
    void EndRoutine();

    std::shared_ptr<const IAddressData> address;
    std::shared_ptr<LogStorageBase> storage;
    std::shared_ptr<LogWriterBase> writer;
    const bool ownsHolder;
    engine::Handle<engine::Component> holder;
    FileDispatcher dispatcher{*holder};
    std::optional<engine::RoutineId> starting;
};

}  // namespace platform
