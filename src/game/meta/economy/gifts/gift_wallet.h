#pragma once

#include "platform/gifts/item_info.h"

namespace game {

// For the platform's default flow of gifts, which knows only shop items and counts.
class GiftWallet final : public platform::IGiftWallet {
public:
    bool GainShopItem(const std::string& id, int times, const std::string& where) override;
    void Gain(const std::string& id, int count, const std::string& where) override;
    void Save() override;
};

}  // namespace game
