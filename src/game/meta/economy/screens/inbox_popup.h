#pragma once

#include "engine/graphics/geometry.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace engine {
class TextLabel;
}
namespace ui {
class TableView;
}

namespace game {

// Lists the lives that wait in the inbox, for the player to take while he has room for them. It closes by
// itself when there are none and teams aren't open yet; its team buttons close it with
// HeartStatus::CloseParam::GoToTeamTab.
class InboxPopup final : public ui::BasePopupHandler {
public:
    static constexpr const char* Name = "InboxPopup";

    // Without mails, the player can ask his team for lives, or join one.
    enum class View { Mails, Empty, Join };

    InboxPopup() : BasePopupHandler(Name) {}

    void UpdateContent();
    void ShowView(View view);
    void OnClickGet(int position);

    void OnWillEnter(const ui::AnyValue& param) override;
    void OnWillLeave() override;
    void Describe(engine::Fields& fields) override;

private:
    void HookTable();
    engine::SceneObject* IndexingItemOnSetTable(int position);
    // Outlives the popup, which may close while the heart flies.
    static engine::Task<> ReceiveReward(int position, engine::Vec3 heartPos);

    ui::TableView* tableScrollRect = nullptr;
    engine::SceneObject* normalRoot = nullptr;
    engine::SceneObject* emptyRoot = nullptr;
    engine::SceneObject* joinRoot = nullptr;
    engine::TextLabel* mailCount = nullptr;
    std::vector<MailItemContents> items;
};

}  // namespace game
