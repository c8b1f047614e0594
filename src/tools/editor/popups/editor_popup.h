#pragma once

#include "engine/scene/component.h"
#include "ui/lock/escape_listener.h"

namespace engine {
class LayoutRect;
}

namespace tools {

// The base of the editor's own small popups. While one is open it has the back key, and no hot key works.
class LevelEditorPopup : public engine::Component, public ui::IEscapeListener {
public:
    engine::LayoutRect& GetPopupTransform() const { return *popupTfm; }
    // The whole screen.
    engine::LayoutRect& GetRootTransform() const;
    // At once.
    virtual void ClosePopup();

    void OnEscape() override { ClosePopup(); }
    void WhenEnabled() override;
    void WhenDisabled() override;
    void Describe(engine::Fields& fields) override;

private:
    engine::LayoutRect* popupTfm = nullptr;
};

}  // namespace tools
