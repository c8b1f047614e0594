#pragma once

#include "game/meta/economy/lives/heart_status_mediator.h"
#include "ui/screen/interface_handle.h"

namespace game {

// What the coin bar asks of the page under it.
class ICoinStatusMediator : public IStatusMediator {
public:
    virtual void GoToShopTab() = 0;
};

class IStatusListener {
public:
    virtual ~IStatusListener() = default;
};

class ICoinStatusListener : public IStatusListener {};

// What has the shop among its tabs.
class IMainCoinStatusListener : public ICoinStatusListener {
public:
    virtual void GoToShopTab() = 0;
};

// For a page that is not the bar's mediator itself.
class CoinStatusMediator final : public ICoinStatusMediator {
public:
    explicit CoinStatusMediator(ICoinStatusListener* listener) : listener(listener) {}

    void GoToShopTab() override;

    ui::InterfaceHandle<ICoinStatusListener> listener;
};

}  // namespace game
