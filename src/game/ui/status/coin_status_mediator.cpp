/*
 * Passes the coin bar's wish for the shop on to the listener, if that one has tabs.
 */
#include "game/ui/status/coin_status_mediator.h"

#include "foundation/diagnostics/debugger.h"

namespace game {

void CoinStatusMediator::GoToShopTab() {
    auto* const tabs = dynamic_cast<IMainCoinStatusListener*>(listener.Get());
    foundation::Debugger::Assert(tabs != nullptr, "Warning : MainTab NOT exists");
    if (tabs) tabs->GoToShopTab();
}

}  // namespace game
