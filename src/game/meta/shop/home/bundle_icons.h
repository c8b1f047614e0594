/*
 * Home icons that open the bundle popup. A subclass supplies only its item id and priority, and
 * the shared base derives visibility, popup name and open parameter from that id.
 */
#pragma once

#include "game/meta/home/icons/base_icon.h"
#include "game/meta/shop/store/store_item_info.h"

namespace game {

class BaseTimerHolder;

// The icon of a bundle, for as long as that is on offer.
class BundleButton : public BaseIcon {
public:
    virtual std::string ItemID() const = 0;
    bool IsMatchedId(const std::string& shopId) const { return shopId == ItemID(); }

    std::string PopupName() const override;
    // The id travels as the popup's open parameter, so one popup class serves every bundle.
    ui::AnyValue PopupOpenParam() const override { return ItemID(); }
    bool CanShow() const override;
    engine::Task<ui::AnyValue> ShowPopup() override;
};

class IconBeginnerBundle final : public BundleButton {
public:
    std::string ItemID() const override { return BundleId::Beginner; }
    int Priority() const override { return 3; }
};

class LuckyBundleIcon final : public BundleButton {
public:
    std::string ItemID() const override { return BundleId::Lucky; }
    int Priority() const override { return 2; }
    void Redraw() override;

    void Describe(engine::Fields& fields) override;

private:
    // Nothing in this class assigns it; Describe hands it to the engine's fields, and Redraw needs
    // it set.
    BaseTimerHolder* timerHolder = nullptr;
};

}  // namespace game
