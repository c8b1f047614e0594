/*
 * Holds the one controller of the season pass and starts it. Its presence in the optional is the
 * initialised flag.
 */
#include "game/meta/pass/premium_pass_helper.h"

#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"

#include <stdexcept>

namespace game {
namespace {

struct StartedPass : foundation::Singleton<StartedPass> {
    std::optional<PremiumPassController> manager;
};

}  // namespace

void PremiumPassHelper::Initialize() {
    auto& manager = StartedPass::Instance().manager;
    if (manager) return;
    // The controller is emplaced before Start runs, so IsInitialized is already true for whatever
    // Start calls.
    const bool hasStarted = foundation::Guard("PremiumPassHelper.Initialize", [&manager] {
        manager.emplace().Start();
        return true;
    });
    // Dropping the half-started controller shuts the gates again and lets a later Initialize try
    // once more.
    if (!hasStarted) manager.reset();
}

bool PremiumPassHelper::IsInitialized() {
    return StartedPass::Instance().manager.has_value();
}

PremiumPassController& PremiumPassHelper::Manager() {
    if (!IsInitialized()) throw std::logic_error("the season pass was asked before it was initialised");
    return *StartedPass::Instance().manager;
}

void PremiumPassHelper::OnLevelClear() {
    if (IsInitialized()) Manager().OnLevelClear();
}

void PremiumPassHelper::OnEnterMainPage() {
    if (IsInitialized()) Manager().OnEnterMainPage();
}

engine::Subscription PremiumPassHelper::ArrangeIcon(std::function<void()> listener) {
    // Before initialisation the caller gets an empty subscription and the listener is dropped.
    return IsInitialized() ? Manager().ArrangeIcon().Add(std::move(listener)) : engine::Subscription();
}

}  // namespace game
