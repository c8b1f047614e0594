/*
 * Passes alarms to the engine's notification service and logs how each call went. Both ways of
 * cancelling run through UnregisterEntries, which goes by the index in each entry and counts what
 * was not cancelled. The service calls run inside a guard, while the checks of the arguments stand
 * outside it. The dummy class has the same signatures and only logs, so that either can serve as
 * the back end.
 */
#include "platform/notifications/alarm_android.h"

#include "engine/device/notifications.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/date_text.h"
#include "platform/core/module_guard.h"

#include <fmt/format.h>

namespace platform {

using foundation::QorviLogger;

void AlarmAndroid::Register(int index, const std::string& title, const std::string& message,
                            engine::DateTime date, const AlarmOptions& options) {
    CheckTexts("AlarmAndroid.Register", {{"title", title}, {"messgae", message}});
    foundation::Guard("AlarmAndroid.Register", [&] {
        // The phone gets the date as text in whole seconds, so a fraction is cut off: 9:05:07.8 on
        // 3 May 2031 becomes 05/03/2031 09:05:07.
        const std::string dateText = foundation::ToText(date, "MM/dd/yyyy HH:mm:ss");
        const bool isScheduled = engine::Notifications::Required().Schedule(
            {index, title, message, dateText, options.isSoundEnabled, options.bigText, options.pictureName,
             options.background});
        QorviLogger::Log(
            fmt::format("AlarmRegister : {}  ({} - {})", isScheduled ? "Success" : "Fail", title, dateText));
    });
}

void AlarmAndroid::Unregister(const std::vector<Alarm::Entry>& entries, int index) {
    foundation::Assertion::Check(index >= 0, "AlarmAndroid.Unregister index instance is less than 0");
    if (const int failCount = UnregisterEntries(entries); failCount > 0)
        QorviLogger::Log(fmt::format("AlarmUnregister failCnt : {}", failCount));
}

void AlarmAndroid::AllUnregister(const std::vector<Alarm::Entry>& entries) {
    if (const int failCount = UnregisterEntries(entries); failCount > 0)
        QorviLogger::Log(fmt::format("AllUnregister failCnt : {}", failCount));
}

int AlarmAndroid::UnregisterEntries(const std::vector<Alarm::Entry>& entries) {
    // Counts down from the full number, so that entries which the loop never reaches count as
    // failed. If the first of three is cancelled and the second call throws, the result is 2.
    int failCount = static_cast<int>(entries.size());
    foundation::Guard("AlarmAndroid.UnregisterEntries", [&] {
        for (const Alarm::Entry& entry : entries) {
            const bool isCancelled = engine::Notifications::Required().Cancel(entry.index);
            if (isCancelled) --failCount;
            QorviLogger::Log(fmt::format("AlarmUnregister : {}", isCancelled ? "Success" : "Fail"));
        }
    });
    return failCount;
}

void AlarmDummy::Register(int, const std::string&, const std::string&, engine::DateTime,
                          const AlarmOptions&) {
    QorviLogger::Log("Vostrel.Alarm - Register");
}

void AlarmDummy::Unregister(const std::vector<Alarm::Entry>&, int) {
    QorviLogger::Log("Vostrel.Alarm - Unregister");
}

void AlarmDummy::AllUnregister(const std::vector<Alarm::Entry>&) {
    QorviLogger::Log("Vostrel.Alarm - AllUnregister");
}

}  // namespace platform
