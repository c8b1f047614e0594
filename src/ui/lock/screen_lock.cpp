#include "ui/lock/screen_lock.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"

namespace ui {

namespace {

// The two locks have a cover each, so that neither hides the other's. A cover lasts as long as its scene.
struct Locks : foundation::Singleton<Locks> {
    bool isLocked = false;
    int lockCount = 0;
    engine::Handle<IndicatorWithMessage> cover;
    engine::Handle<IndicatorWithMessage> multiCover;
};

IndicatorWithMessage& Require(engine::Handle<IndicatorWithMessage>& cover) {
    if (!cover) cover = &IndicatorWithMessage::Create();
    return *cover;
}

// Who has locked, for a screen that stays locked. Reading the calls takes time.
void LogCaller(const std::string& heading) {
    if (!foundation::Debugger::EnableLocalLog()) return;
    foundation::Debugger::Verbose(heading + "\n" + engine::CurrentStackTrace(2));
}

}  // namespace

void ScreenLock::Lock(const LockLook& look) {
    LogCaller("@@ ScreenLock Called! @@");
    Locks::Instance().isLocked = true;
    Require(Locks::Instance().cover).Show(look);
}

void ScreenLock::Unlock() {
    if (foundation::Debugger::EnableLocalLog()) foundation::Debugger::Verbose("@@ ScreenLock Unlock @@");
    Locks& locks = Locks::Instance();
    locks.isLocked = false;
    if (locks.cover) locks.cover->Hide();
}

bool ScreenLock::IsLock() {
    return Locks::Instance().isLocked;
}

void ScreenLock::SetText(const std::string& text) {
    if (Locks::Instance().cover) Locks::Instance().cover->SetText(text);
}

void ScreenMultiLock::Lock(const LockLook& look) {
    LogCaller("@@ ScreenMultiLock Called! @@");
    ++Locks::Instance().lockCount;
    Require(Locks::Instance().multiCover).Show(look);
}

void ScreenMultiLock::Unlock() {
    if (foundation::Debugger::EnableLocalLog()) foundation::Debugger::Verbose("@@ ScreenMultiLock Unlock @@");
    Locks& locks = Locks::Instance();
    if (locks.lockCount == 0) {
        foundation::Debugger::Log("Cannot Unlock: check your Lock,Unlock pair");
        return;
    }
    if (--locks.lockCount == 0 && locks.multiCover) locks.multiCover->Hide();
}

bool ScreenMultiLock::IsLock() {
    return Locks::Instance().lockCount > 0;
}

void ScreenMultiLock::SetText(const std::string& text) {
    if (Locks::Instance().multiCover) Locks::Instance().multiCover->SetText(text);
}

}  // namespace ui
