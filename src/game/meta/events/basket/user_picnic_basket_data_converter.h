/*
 * Copies the basket's tutorial mark and count between the manager and the record that is
 * synchronised.
 */
#pragma once

#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/sync/converters/user_data_converter.h"
#include "game/meta/sync/records/event_records.h"

namespace game {

class UserPicnicBasketDataConverter final : public UserDataConverter<UserPicnicBasketData> {
    void Read(UserPicnicBasketData& record) const override {
        const PicnicBasketManager& basket = PicnicBasketManager::Instance();
        record.hasShownPicnicBasketTutorial = basket.HasShownPicnicBasketTutorial();
        record.picnicBasketCount = basket.PicnicBasketCount();
    }

    void Write(const UserPicnicBasketData& record) override {
        PicnicBasketManager& basket = PicnicBasketManager::Instance();
        // The setters are used directly, for ChangeTo is private, ignores a basket that isn't
        // shown, and would start an upload.
        basket.SetHasShownPicnicBasketTutorial(record.hasShownPicnicBasketTutorial);
        basket.SetPicnicBasketCount(record.picnicBasketCount);
        // Keeps a count that came from the record from being played as a change.
        basket.SetPrevCount();
    }
};

}  // namespace game
