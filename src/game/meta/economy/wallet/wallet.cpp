#include "game/meta/economy/wallet/wallet.h"

#include "engine/core/console.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/module_guard.h"

#include <functional>

namespace game {
namespace {

struct WalletState : foundation::Singleton<WalletState> {
    std::shared_ptr<WalletInstance> current;
    std::list<InventoryItem> noItems;
    platform::Handlers<void(const InventoryItem&, int, ItemCount)> itemChangedCallback;
    platform::Handlers<void()> loadingDoneCallback;
};

template <typename Operation, typename... Args>
auto OnCurrentWallet(Operation operation, const Args&... args) {
    using Result = std::invoke_result_t<Operation, WalletInstance&, const Args&...>;
    WalletInstance* const wallet = Wallet::Current();
    return wallet ? std::invoke(operation, *wallet, args...) : Result();
}

}  // namespace

WalletInstance* Wallet::Current() {
    WalletInstance* const wallet = WalletState::Instance().current.get();
    if (!wallet) engine::Console::Write(engine::ConsoleEntry::Error, "Wallet.current is null");
    return wallet;
}

void Wallet::SetCurrent(std::shared_ptr<WalletInstance> wallet) {
    if (IsValid()) Save();
    WalletState::Instance().current = std::move(wallet);
}

bool Wallet::IsValid() {
    const auto& wallet = WalletState::Instance().current;
    return wallet && wallet->Loaded();
}

InventoryItem* Wallet::Get(const std::string& id) {
    return OnCurrentWallet(&WalletInstance::Get, id);
}

int Wallet::GetItemCount(const std::string& id) {
    return OnCurrentWallet(&WalletInstance::GetItemCount, id);
}

std::list<InventoryItem>& Wallet::Inventory() {
    WalletInstance* const wallet = Current();
    return wallet ? wallet->Inventory() : WalletState::Instance().noItems;
}

bool Wallet::HasNonConsumable() {
    return OnCurrentWallet(&WalletInstance::HasNonConsumable);
}

void Wallet::Gain(const std::string& id, int count, const std::string& where) {
    if (WalletInstance* const wallet = Current()) wallet->Gain(id, count, where);
}

void Wallet::Gain(const ShopItem& shopItem, const std::string& where) {
    if (WalletInstance* const wallet = Current()) wallet->Gain(shopItem, where);
}

bool Wallet::Use(const std::string& id, int count, const std::string& where) {
    return OnCurrentWallet(&WalletInstance::Use, id, count, where);
}

void Wallet::Refund(const ShopItem& shopItem) {
    OnCurrentWallet(&WalletInstance::Refund, shopItem);
}

void Wallet::MigrationFromBalanceToInventory(const std::string& id) {
    OnCurrentWallet(&WalletInstance::MigrationFromBalanceToInventory, id);
}

bool Wallet::Save(WalletFlush flush) {
    return OnCurrentWallet(&WalletInstance::Save, flush);
}

void Wallet::Reload() {
    OnCurrentWallet(&WalletInstance::Reload);
}

bool Wallet::LoadFromJson(const std::string& json, ChangedEvents events) {
    return OnCurrentWallet(&WalletInstance::LoadFromJson, json, events);
}

std::string Wallet::ToJson() {
    return OnCurrentWallet(&WalletInstance::ToJson);
}

platform::Handlers<void(const InventoryItem&, int, ItemCount)>& Wallet::ItemChangedCallback() {
    return WalletState::Instance().itemChangedCallback;
}

platform::Handlers<void()>& Wallet::LoadingDoneCallback() {
    return WalletState::Instance().loadingDoneCallback;
}

void Wallet::FireItemChangedEvent(const InventoryItem& item, int count, ItemCount meaning) {
    platform::ModuleGuard("Wallet.FireItemChangedEvent",
                          [&] { ItemChangedCallback().Call(item, count, meaning); });
}

void Wallet::FireLoadingDoneEvent() {
    platform::ModuleGuard("Wallet.FireLoadingDoneEvent", [] { LoadingDoneCallback().Call(); });
}

}  // namespace game
