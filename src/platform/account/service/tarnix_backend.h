#pragma once

#include "engine/core/secret.h"
#include "platform/account/service/result.h"
#include "platform/rest/rest_call.h"

namespace platform::ostrane {

// Begins each line with its owner's name.
class InternalLogger {
public:
    enum class Alert { No, Yes };

    explicit InternalLogger(std::string tag) : LogPrefix(std::move(tag)) {}

    std::string MakeMessage(std::string_view message) const;
    void Log(std::string_view message) const;
    // An error with an alert, otherwise a warning.
    void LogError(std::string_view message, Alert alert = Alert::No) const;

    std::string LogPrefix;
    bool DisableLog = false;      // errors get through all the same
    bool EnableLogLocal = false;  // straight to the console, past the logger
};

// Posts to the account service with the shared header, and gives every way that this can end its ErrorCode.
// It must outlive its calls.
class TarnixBackend {
public:
    TarnixBackend(std::string name, float timeoutSec, engine::JsonStyle setting = {});

    // A null request sends no body. An empty token stands for that of the current login.
    template <typename T>
    engine::Task<Result<T>> CallRestApi(std::string apiUrl, engine::JsonValue request,
                                        engine::Secret accessToken = {}) const {
        std::optional<T> reply;
        const Result<> sent = co_await Post(apiUrl, request, accessToken, [&](std::string_view text) {
            reply = engine::FromJsonText<T>(text, setting);
        });
        if (sent.HasError()) co_return Result<T>{sent};
        if (reply->IsSuccess()) co_return Result<T>{{}, reply};
        co_return Result<T>{{ErrorCode::ServerError, reply->reason.value_or("")}, reply};
    }

    // Whether the account service answers.
    static engine::Task<Result<bool>> CheckNetwork(float timeoutSec);

private:
    engine::Task<Result<>> Post(std::string apiUrl, engine::JsonValue request, engine::Secret accessToken,
                                std::function<void(std::string_view)> read) const;
    Result<> Judge(const std::string& apiUrl, const RestOutcome& reply) const;

    InternalLogger logger;
    float timeoutSec;
    engine::JsonStyle setting;
};

}  // namespace platform::ostrane
