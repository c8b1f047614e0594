/*
 * Declares the hard level offer and its super hard variant. The base holds all the logic, and the
 * variant changes just three things: the theme that counts as its level, the prefix of its keys
 * and its fields in the cloud's record.
 */
#pragma once

#include "engine/core/date_time.h"
#include "game/meta/shop/offers/bundle_item.h"
#include "game/play/theme/theme_helper.h"

#include <string>

namespace game {

// A declaration is enough, as the struct below only holds pointers to members of this type.
class TimeStamp;

// The offer around a hard level: a banner at every attempt, and after a fail one popup at home. "This level"
// is the one to play now; times are local ones by the server's clock.
class BundleDataModel_HardLevel : public IBundleItem {
public:
    // The type is written with its namespace because the method of the same name hides it inside
    // the class.
    virtual game::ThemeType ThemeType() const { return game::ThemeType::Hard; }
    bool IsHardLevel() const;

    bool CanShowBanner() const;
    bool CanExposePopup() const;
    // These two upload.
    void SetFail();
    void OnClosePopup(bool isPurchase);
    void OnPurchaseSuccess();
    void ResetCheat();

    bool HasPurchasedThisLevel() const;
    bool HasShownPopupThisLevel() const;
    // One flag for all levels.
    bool ReserveExposePopup() const;
    engine::DateTime LastBuyTime() const;
    engine::DateTime JustClosePopupTime() const;

    // Final: a variant changes what is transferred through OwnFields, not by overriding the
    // transfer.
    void UploadData(UserBundleData& data) const final;
    void SaveData(const UserBundleData& data) final;
    void ClearDataBeforeSaveToClient() final;

protected:
    // Tells the shared transfer code which members of the record belong to this kind of level.
    struct RecordFields {
        bool UserBundleData::*hasPurchased;
        bool UserBundleData::*hasShownPopup;
        TimeStamp UserBundleData::*lastBuyTime;
        TimeStamp UserBundleData::*justClosePopupTime;
    };

    // Begins every key of the offer. Each variant needs its own, or the two would share their
    // marks and times; changing one cuts a player off from what is already stored.
    virtual std::string KeyPrefix() const { return "HardLevel"; }
    virtual RecordFields OwnFields() const;

private:
    static int CurrentLevelIndex();
    std::string HasPurchasedThisLevelKeyPrefix() const { return KeyPrefix() + "_HasPurchasedThisLevel"; }
    std::string HasShownPopupThisLevelKeyPrefix() const { return KeyPrefix() + "_HasShownPopupThisLevel"; }
    std::string GetHasPurchasedThisLevelKey(int levelIndex) const;
    std::string GetHasShownPopupThisLevelKey(int levelIndex) const;
    // Built anew at each call, so it moves to another key as soon as the level to play changes.
    std::string HasPurchasedThisLevelKey() const { return GetHasPurchasedThisLevelKey(CurrentLevelIndex()); }
    std::string HasShownPopupThisLevelKey() const {
        return GetHasShownPopupThisLevelKey(CurrentLevelIndex());
    }
    std::string LastBuyTimeKey() const { return KeyPrefix() + "_LastBuyTime"; }
    std::string JustClosePopupTimeKey() const { return KeyPrefix() + "_JustClosePopupTime"; }
    std::string ReserveExposePopupKey() const { return KeyPrefix() + "_ReserveExposePopupKey"; }
};

class BundleDataModel_SuperHardLevel final : public BundleDataModel_HardLevel {
public:
    game::ThemeType ThemeType() const override { return game::ThemeType::SuperHard; }

private:
    std::string KeyPrefix() const override { return "SuperHardLevel"; }
    RecordFields OwnFields() const override;
};

}  // namespace game
