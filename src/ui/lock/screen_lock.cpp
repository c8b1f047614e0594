#include "ui/lock/screen_lock.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"

#include <sstream>

#include <fmt/format.h>

namespace ui {

namespace {

// The two locks have a cover each, so that neither hides the other's. A cover lasts as long as its scene.
struct Locks : foundation::Singleton<Locks> {
    bool isLocked = false;
    int lockCount = 0;
    engine::Handle<IndicatorWithMessage> cover;
    engine::Handle<IndicatorWithMessage> multiCover;
};

// The lock holds also when its cover can't be made.
void ShowCover(engine::Handle<IndicatorWithMessage>& cover, const LockLook& look) {
    foundation::Guard<foundation::CodeFamily::Utility>("IndicatorWithMessage.Show", [&] {
        if (!cover) cover = &IndicatorWithMessage::Create();
        cover->Show(look);
    });
}

// "at game::PlayPage::StartGame(int)" gives "PlayPage.StartGame".
std::string CallerName(std::string_view frame) {
    frame.remove_prefix(frame.find(' ') + 1);
    frame = frame.substr(0, frame.find_first_of("(<["));
    const size_t method = frame.rfind("::");
    if (method == frame.npos) return fmt::format("Anonymous.{}", frame);
    const std::string_view type = frame.substr(0, method);
    return fmt::format("{}.{}", type.substr(type.find_last_of(": ") + 1), frame.substr(method + 2));
}

// Who has locked, for a screen that stays locked. Reading the calls takes time.
[[gnu::noinline]] void LogCaller(std::string trace) {
    constexpr int mostCallers = 9;
    if (!foundation::Debugger::EnableLocalLog()) return;
    std::istringstream frames(engine::CurrentStackTrace(2));
    std::string frame;
    for (int i = 0; i < mostCallers && std::getline(frames, frame); ++i)
        trace += "\n >> " + CallerName(frame);
    foundation::Debugger::Verbose(trace);
}

}  // namespace

void ScreenLock::Lock(const LockLook& look) {
    LogCaller("@@ ScreenLock Called! @@");
    Locks::Instance().isLocked = true;
    ShowCover(Locks::Instance().cover, look);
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

void ScreenLock::SetIsLock(bool isLock) {
    Locks::Instance().isLocked = isLock;
}

std::string ScreenLock::Text() {
    return Locks::Instance().cover ? Locks::Instance().cover->Text() : "";
}

void ScreenLock::SetText(const std::string& text) {
    if (Locks::Instance().cover) Locks::Instance().cover->SetText(text);
}

void ScreenMultiLock::Lock(const LockLook& look) {
    LogCaller("@@ ScreenMultiLock Called! @@");
    ++Locks::Instance().lockCount;
    ShowCover(Locks::Instance().multiCover, look);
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

std::string ScreenMultiLock::Text() {
    return Locks::Instance().multiCover ? Locks::Instance().multiCover->Text() : "";
}

void ScreenMultiLock::SetText(const std::string& text) {
    if (Locks::Instance().multiCover) Locks::Instance().multiCover->SetText(text);
}

}  // namespace ui
