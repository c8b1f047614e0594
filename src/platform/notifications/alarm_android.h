#pragma once

#include "platform/notifications/alarm.h"

namespace platform {

// Hands the register's entries to the phone. What that fails with is a warning and no more: the register
// goes on as if it had worked.
class AlarmAndroid {
public:
    static void Init() {}
    static void Register(int index, const std::string& title, const std::string& message,
                         engine::DateTime date, const AlarmOptions& options);
    static void Unregister(const std::vector<Alarm::Entry>& entries, int index);
    static void AllUnregister(const std::vector<Alarm::Entry>& entries);
    // How many of them the phone refused to cancel.
    static int UnregisterEntries(const std::vector<Alarm::Entry>& entries);
};

// The same operations for a system without notifications.
class AlarmDummy {
public:
    static void Init() {}
    static void Register(int index, const std::string& title, const std::string& message,
                         engine::DateTime date, const AlarmOptions& options);
    static void Unregister(const std::vector<Alarm::Entry>& entries, int index);
    static void AllUnregister(const std::vector<Alarm::Entry>& entries);
};

}  // namespace platform
