/*
 * Keeps overlays in one shared registry and switches them on and off by name. Show, Close and
 * IsActive look the name up through RequireOverlay, and the overlay's own object switch is the
 * whole record of whether it is on. OverlayParent fills the registry when it is created and takes
 * its own entries out when it is destroyed.
 */
#include "ui/overlay/overlay_manager.h"

#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/popup/popup_manager.h"
#include "ui/screen/screen_change.h"
#include "ui/screen/screen_registry.h"

namespace ui {

using namespace engine;

namespace {

struct Overlays : foundation::Singleton<Overlays>, ScreenRegistry<OverlayHandler> {};

Handle<OverlayHandler> RequireOverlay(const std::string& name) {
    OverlayHandler* const overlay = Overlays::Instance().Find(name);
    // The caller gets an empty handle after the warning, so IsActive answers false for an unknown
    // name.
    if (!overlay) foundation::Debugger::Warning("OverlayManager: there is no overlay " + name);
    return overlay;
}

// A hook may fail, or destroy its overlay.
template <typename... Param>
void TellOverlay(const Handle<OverlayHandler>& overlay, void (OverlayHandler::*hook)(const Param&...),
                 const Param&... param) {
    // The handle is tested anew for each hook: if OnWillEnter destroys the overlay, OnDidEnter is
    // skipped.
    if (overlay) Attempt("A hook of an overlay", [&] { (overlay.Get()->*hook)(param...); });
}

}  // namespace

void OverlayManager::Show(const std::string& name, const AnyValue& param) {
    const Handle<OverlayHandler> overlay = RequireOverlay(name);
    if (!overlay || overlay->Object().IsSwitchedOn()) return;
    // Switched on before the hooks, so a hook that shows the same overlay again returns at the
    // check above instead of entering twice.
    overlay->Object().SetActive(true);
    TellOverlay(overlay, &OverlayHandler::OnWillEnter, param);
    TellOverlay(overlay, &OverlayHandler::OnDidEnter, param);
}

void OverlayManager::Close(const std::string& name) {
    const Handle<OverlayHandler> overlay = RequireOverlay(name);
    if (!overlay || !overlay->Object().IsSwitchedOn()) return;
    TellOverlay(overlay, &OverlayHandler::OnWillLeave);
    TellOverlay(overlay, &OverlayHandler::OnDidLeave);
    // Tested again, since a leave hook may have destroyed the overlay after the check at the top.
    if (overlay) overlay->Object().SetActive(false);
}

bool OverlayManager::IsActive(const std::string& name) {
    const Handle<OverlayHandler> overlay = RequireOverlay(name);
    return overlay && overlay->Object().IsSwitchedOn();
}

void OverlayManager::Add(const std::string& name, OverlayHandler& overlay) {
    Overlays::Instance().Add(name, overlay);
}

void OverlayManager::Remove(const std::string& name) {
    Overlays::Instance().Remove(name);
}

void OverlayParent::WhenCreated() {
    PopupManager::Clear();
    for (OverlayHandler* overlay : Object().AllBelow<OverlayHandler>()) {
        // Goes straight to the switch, without Close, so no leave hooks run for an overlay that
        // was not shown yet.
        overlay->Object().SetActive(false);
        // The name is copied, so that WhenDestroyed looks up the one used here even if the object
        // is renamed meanwhile.
        overlays.push_back({overlay->Object().Name(), overlay});
        OverlayManager::Add(overlays.back().name, *overlay);
    }
}

void OverlayParent::WhenDestroyed() {
    for (const Entry& entry : overlays) {
        // A name that it was refused is another's.
        if (Overlays::Instance().Find(entry.name) == entry.overlay) OverlayManager::Remove(entry.name);
    }
}

}  // namespace ui
