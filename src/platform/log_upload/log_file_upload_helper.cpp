#include "platform/log_upload/log_file_upload_helper.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <array>

#include <fmt/format.h>

namespace platform {
namespace {

using engine::Console;
using engine::ConsoleEntry;
using foundation::Guard;

engine::Component& MakeUploadHolder() {
    return engine::Scene::Current().Root().AddChild("Temp_LogFileUpload").Add<DummyComponent>();
}

engine::Task<> WriteOnceAllowed(std::shared_ptr<LogWriterBase> writer) {
    constexpr double secondsBetweenTests = 5;
    while (!writer->IsInitialized())
        co_await engine::Delay(secondsBetweenTests);
    writer->Write();
}

}  // namespace

const char* UploadResultName(engine::HttpResult result) {
    constexpr std::array names{"InProgress", "Success", "ConnectionError", "ProtocolError",
                               "DataProcessingError"};
    return names.at(static_cast<size_t>(result));
}

LogFileUploadHelper::LogFileUploadHelper(std::shared_ptr<const IAddressData> givenAddress,
                                         std::shared_ptr<LogStorageBase> givenStorage,
                                         std::shared_ptr<LogWriterBase> givenWriter,
                                         engine::Component* givenHolder)
    : address(std::move(givenAddress)),
      storage(std::move(givenStorage)),
      writer(std::move(givenWriter)),
      ownsHolder(!givenHolder),
      holder(givenHolder ? *givenHolder : MakeUploadHolder()) {
    if (writer) writer->SetAddress(address);
    foundation::QorviLogger::Log("LogFileUploadHelper :: Instantiated, Ready to start debug logging");
}

LogFileUploadHelper::~LogFileUploadHelper() {
    EndRoutine();
    if (ownsHolder && holder) holder->Object().Destroy();
}

void LogFileUploadHelper::StartLogging() {
    Guard("LogFileUploadHelper.StartLogging", [this] {
        if (IsOnRoutine()) return;
        if (!writer)
            return Console::Write(
                ConsoleEntry::Error,
                "Error : LogWriterBase의 구체클래스의 객체가 없습니다. 초기화를 종료합니다.");
        if (!holder) throw std::logic_error("the holder is gone");
        starting = holder->StartRoutine(WriteOnceAllowed(writer));
    });
}

void LogFileUploadHelper::StopLogging() {
    Guard("LogFileUploadHelper.StopLogging", [this] {
        EndRoutine();
        if (writer) writer->Stop();
        storage->ControlQuantity();
    });
}

bool LogFileUploadHelper::IsLogging() const {
    return writer && writer->IsInitialized() && writer->IsLogging();
}

void LogFileUploadHelper::DispatchLog(ResultCallback onResult, ErrorCallback onError) {
    const auto onSent = [storage = storage, onResult, onError](engine::HttpResult result,
                                                               const std::string& error) {
        Console::Write(ConsoleEntry::Log,
                       fmt::format("LogFileUpload Result : {} error : {}", UploadResultName(result), error));
        if (error.empty()) storage->ControlQuantity();
        if (onResult) onResult(result);
        if (onError && !error.empty()) onError(error);
    };
    Guard("LogFileUploadHelper.DispatchLog", [&] {
        if (!writer || !writer->IsInitialized()) return;
        if (writer->IsLogging()) {
            EndRoutine();
            writer->Stop();
            StartLogging();
        }
        dispatcher.Dispatch(address->GetURL(), storage->GetLogPaths(), onSent);
    });
}

void LogFileUploadHelper::ClearAllLogFiles() {
    Console::Write(ConsoleEntry::Log, "LogFileUploaderHelper :: ClearAllLogFiles");
    storage->ClearAllLogFiles();
}

bool LogFileUploadHelper::IsOnRoutine() const {
    return starting && holder && holder->IsRunning(*starting);
}

void LogFileUploadHelper::EndRoutine() {
    if (IsOnRoutine()) holder->StopRoutine(*starting);
}

}  // namespace platform
