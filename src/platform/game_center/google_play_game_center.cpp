/*
 * Signs the player in to Google Play Games, reports achievements and records statistics events
 * through the phone's game services. An event recorded while the player is signed out waits in a
 * list. Either kind of sign-in hands that list over on success, and so does the next event
 * recorded while signed in. Work with the services runs inside Attempt, so that a throw becomes a
 * warning.
 */
#include "platform/game_center/google_play_game_center.h"

#include "engine/core/enum_names.h"
#include "engine/core/tasks/completion_source.h"
#include "platform/game_center/attempt.h"
#include "platform/tasks/task_manager.h"

#include <fmt/format.h>

namespace platform::game_center {

using engine::EnumName;
using engine::GameSignInStatus;
using foundation::QorviLogger;

void GooglePlayGameCenter::Authenticate() {
    UntilDone(
        "GooglePlayGameCenter.Authenticate", [this] { return SignInSilently(); }, TriedFor::Phone);
}

// One try at signing in, for UntilDone to run. Only InternalError is reported as unanswered;
// success, a refusal and a call that couldn't be made all count as answered.
engine::Task<Tried> GooglePlayGameCenter::SignInSilently() {
    QorviLogger::Log("Google Play Games authentication started.");
    engine::CompletionSource<GameSignInStatus> answer;
    const bool isAsked = Attempt("Google Play Games authentication", [&] {
        services.SignInSilently([answer](GameSignInStatus status) mutable { answer.SetResult(status); });
    });
    // If the call threw, nothing promises that its callback will ever run, and waiting for it
    // could last for good.
    if (!isAsked) co_return Tried::Answered;
    const GameSignInStatus status = co_await answer.Completion();
    if (status == GameSignInStatus::Success) {
        QorviLogger::Log("Google Play Games authentication succeeded.");
        FlushPendingEvents();
    } else {
        QorviLogger::LogWarning("Google Play Games authentication failed: " + EnumName(status));
    }
    // The player may have signed out there on purpose.
    co_return status == GameSignInStatus::InternalError ? Tried::Unanswered : Tried::Answered;
}

void GooglePlayGameCenter::ReportAchievementProgress(const std::string& id, double progress,
                                                     AchievementCallback callback) {
    // Keeps its own copy of the callback, so that it can still tell false here when the services
    // throw instead of taking the report.
    const auto complete = [callback](bool success) { Complete("Google Play Games", callback, success); };
    if (!Attempt("Google Play Games achievement progress",
                 [&] { services.ReportProgress(id, progress, complete); }))
        complete(false);
}

void GooglePlayGameCenter::ShowAchievements() {
    Attempt("Google Play Games achievements UI", [this] {
        if (services.IsSignedIn()) return ShowAchievementsUI();
        QorviLogger::Log("Google Play Games manual authentication started for achievements UI.");
        services.SignInWithPrompt([this](GameSignInStatus status) {
            // The answer comes through a callback that may run after the outer Attempt has
            // returned, so it needs an Attempt of its own.
            Attempt("Google Play Games achievements authentication callback",
                    [&] { OnManualAuthentication(status); });
        });
    });
}

GameStatsRecordResult GooglePlayGameCenter::RecordGameStatsEvent(const GameStatsEvent& event) {
    constexpr int unknownThread = -1;
    const int mainThread = QorviLogger::MainThreadId();
    // The list of waiting events has no lock; moving the work to the main thread is what guards
    // it. While the main thread's id is still -1, the event is handled on the calling thread.
    if (mainThread != unknownThread && foundation::CurrentThreadId() != mainThread) {
        // The event is copied into the task, since the caller's may be gone by then. The result of
        // that later call is dropped, so QueuedToMainThread doesn't tell whether the event was
        // recorded in the end.
        TaskManager::ExecuteOnMainThread([this, event] { RecordGameStatsEvent(event); });
        return GameStatsRecordResult::QueuedToMainThread;
    }
    // Stands as the answer if anything below throws before a result is assigned.
    auto result = GameStatsRecordResult::FailedToRecord;
    Attempt("Google Play Games event recording",
            [&] { result = services.IsSignedIn() ? Record(event) : Queue(event); });
    return result;
}

// Takes the same road as other events, thread change and queue included, under the names that
// Validate looks for.
GameStatsRecordResult GooglePlayGameCenter::RecordGameStatsProgress(int64_t currentProgress) {
    const auto event = GameStatsEvent::Builder(GameStatsEvent::ProgressUpdateEventName)
                           .AddProperty(GameStatsEvent::CurrentProgressPropertyName, currentProgress)
                           .Build();
    return event ? RecordGameStatsEvent(*event) : GameStatsRecordResult::InvalidEvent;
}

void GooglePlayGameCenter::OnManualAuthentication(GameSignInStatus status) {
    if (status != GameSignInStatus::Success)
        return QorviLogger::LogWarning("Google Play Games manual authentication failed: " + EnumName(status));
    // What has waited is handed over before the screen opens, and a failure there is caught
    // inside, so the screen is still shown.
    FlushPendingEvents();
    ShowAchievementsUI();
}

void GooglePlayGameCenter::ShowAchievementsUI() {
    services.ShowAchievements([](engine::GameUiStatus status) {
        // The player closing the screen is a normal end and not worth a warning.
        if (status == engine::GameUiStatus::Valid || status == engine::GameUiStatus::UserClosedUI) return;
        QorviLogger::LogWarning("Google Play Games achievements UI closed with status: " + EnumName(status));
    });
}

GameStatsRecordResult GooglePlayGameCenter::Record(const GameStatsEvent& event) {
    // Events that waited go first, so that they reach the services before this newer one.
    FlushPendingEvents();
    const bool isRecorded = Attempt("Google Play Games SDK event recording", [&] {
        services.RecordEvent(event.ToPlayerEvent());
        services.RequestEventsUpload();
        QorviLogger::Log("Google Play Games event recorded to SDK: " + event.EventName());
    });
    return isRecorded ? GameStatsRecordResult::RecordedToSdk : GameStatsRecordResult::FailedToRecord;
}

GameStatsRecordResult GooglePlayGameCenter::Queue(const GameStatsEvent& event) {
    // With 30 events waiting the 31st is refused, and the older ones keep their places.
    if (pendingGameStatsEvents.size() >= MaxGameStatsEventBatchSize) {
        QorviLogger::LogWarning("Google Play Games event queue is full");
        return GameStatsRecordResult::QueueFull;
    }
    pendingGameStatsEvents.push_back(event.ToPlayerEvent());
    QorviLogger::Log("Google Play Games event queued until authentication: " + event.EventName());
    return GameStatsRecordResult::QueuedUntilAuthenticated;
}

void GooglePlayGameCenter::FlushPendingEvents() {
    Attempt("Google Play Games event batch recording", [this] {
        // While signed out the list is left as it is, so a call at the wrong moment loses nothing.
        if (pendingGameStatsEvents.empty() || !services.IsSignedIn()) return;
        // The list is emptied before the batch is handed over, so an event goes to the services at
        // most once, even if a call below throws.
        const auto batch = std::exchange(pendingGameStatsEvents, {});
        services.RecordEvents(batch);
        services.RequestEventsUpload();
        QorviLogger::Log(fmt::format("Google Play Games event batch recorded to SDK: {}", batch.size()));
    });
}

}  // namespace platform::game_center
