#pragma once

#include <string>

namespace ui {

class IEscapeListener {
public:
    virtual ~IEscapeListener() = default;
    // The back key is meant for this one.
    virtual void OnEscape() = 0;
};

// One that has a name in the log.
class IEscapeDetailListener : public IEscapeListener {
public:
    virtual std::string EscapeListenerName() const = 0;
};

}  // namespace ui
