#pragma once

#include "game/meta/sync/sync_data_container.h"
#include "ui/popup/base_popup_handler.h"

namespace engine {
class TextLabel;
}

namespace game {

// One copy of the player's progress. Its button closes the popup with that SyncDataContainer.
class DataSelectView final : public engine::Component {
public:
    void Init(const SyncDataContainer& syncData);
    void Describe(engine::Fields& fields) override;

private:
    void SetLastSyncDate();

    engine::TextLabel* levelText = nullptr;
    engine::TextLabel* coinCountText = nullptr;
    engine::TextLabel* lastSyncDateText = nullptr;  // may be none
    SyncDataContainer syncDataContainer;
};

// A popup with a view for each of the two copies.
class DataCopiesPopup : public ui::BasePopupHandler {
public:
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    DataSelectView* serverSelectView = nullptr;
    DataSelectView* clientSelectView = nullptr;
    engine::TextLabel* messageText = nullptr;
};

// Takes a SyncDataContainerForCompare. There is no way out but to pick one.
class DataSyncConflictPopup final : public DataCopiesPopup {
public:
    DataSyncConflictPopup() : DataCopiesPopup("DataSyncConflictPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;

protected:
    bool CanEscape() const override { return false; }
};

// Takes a SyncDataContainer, and gives it back if the player confirms it.
class DataSyncConfirmPopup final : public DataCopiesPopup {
public:
    DataSyncConfirmPopup() : DataCopiesPopup("DataSyncConfirmPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override;
    void Describe(engine::Fields& fields) override;

private:
    SyncDataContainer syncDataContainer;
};

class DataSyncSuccessPopup final : public ui::BasePopupHandler {
public:
    DataSyncSuccessPopup() : BasePopupHandler("DataSyncSuccessPopup") {}

    void Describe(engine::Fields& fields) override;
};

// These and the popups of signing in.
void RegisterSyncComponents();

}  // namespace game
