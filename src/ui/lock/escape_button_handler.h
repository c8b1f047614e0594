#pragma once

#include "foundation/scene/singleton_component.h"
#include "ui/lock/escape_listener.h"
#include "ui/screen/interface_handle.h"

#include <string>
#include <vector>

namespace ui {

// Hands the back key to the listener on top of a stack, when it is released. The managers keep the page at
// the bottom and the open popups above it. A key that comes while anything is locked is dropped.
class EscapeButtonHandler final : public foundation::SingletonComponent<EscapeButtonHandler> {
public:
    void PushListener(IEscapeListener* handler);
    void PopListener();
    // 0 is the bottom.
    void Insert(int i, IEscapeListener* handler);
    void Remove(int i);
    // Wherever it stands. None removes those that were destroyed.
    void RemoveListener(const IEscapeListener* handler);
    void ClearListeners();

    void Lock() { ++lockCount; }
    void Unlock() { --lockCount; }
    int LockCount() const { return lockCount; }

    int Count() const { return static_cast<int>(listeners.size()); }
    // Bottom first, with none in place of one that was destroyed.
    std::vector<IEscapeListener*> Listeners() const;
    std::vector<std::string> GetListenerNames() const;
    static std::string GetName(const IEscapeListener* listener);

    // Whether each change of the stack is logged.
    bool EnableLog() const { return enableLog; }
    void SetEnableLog(bool yes) { enableLog = yes; }

    void EachFrame() override;

private:
    void Log(const std::string& change, const IEscapeListener* listener) const;

    std::vector<InterfaceHandle<IEscapeListener>> listeners;
    int lockCount = 0;
    bool enableLog = false;
};

// Keeps the back key from everyone for as long as it lives.
class [[nodiscard]] EscapeLock {
public:
    EscapeLock() {
        if (handler) handler->Lock();
    }
    EscapeLock(const EscapeLock&) = delete;
    EscapeLock& operator=(const EscapeLock&) = delete;
    ~EscapeLock() {
        if (handler) handler->Unlock();
    }

private:
    // Empty while the whole scene ends.
    const engine::Handle<EscapeButtonHandler> handler = EscapeButtonHandler::Instance();
};

}  // namespace ui
