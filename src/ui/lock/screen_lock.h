#pragma once

#include "ui/lock/indicator_with_message.h"

namespace ui {

// The screen takes no touches until Unlock, however often it was locked: for a wait that one place begins and
// ends. As an object it locks for as long as it lives:
//
//     const ScreenLock lock({.enableCurtain = true});
class [[nodiscard]] ScreenLock {
public:
    explicit ScreenLock(const LockLook& look = {}) { Lock(look); }
    ScreenLock(const ScreenLock&) = delete;
    ScreenLock& operator=(const ScreenLock&) = delete;
    ~ScreenLock() { Unlock(); }

    static void Lock(const LockLook& look = {});
    static void Unlock();
    static bool IsLock();
    // The flag alone, which holds back the back key and those who ask; the cover stays as it is.
    static void SetIsLock(bool isLock);
    // Of the message that is shown.
    static std::string Text();
    static void SetText(const std::string& text);
};

// The same for waits that may overlap: the screen opens when the last one ends. It looks as the latest of
// them wants it.
class [[nodiscard]] ScreenMultiLock {
public:
    explicit ScreenMultiLock(const LockLook& look = {}) { Lock(look); }
    ScreenMultiLock(const ScreenMultiLock&) = delete;
    ScreenMultiLock& operator=(const ScreenMultiLock&) = delete;
    ~ScreenMultiLock() { Unlock(); }

    static void Lock(const LockLook& look = {});
    static void Unlock();
    static bool IsLock();
    static std::string Text();
    static void SetText(const std::string& text);
};

}  // namespace ui
