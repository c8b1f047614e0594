/*
 * Opens the shop's popups from one page, and adds a sample serial offer whose items are bought one
 * after another. The serial popup gives its items their shop ids, heaps and successors on
 * entering; each purchase then locks its item and unlocks the next. The page registers the
 * components and templates and sets up the store data before it adds the buttons, because the
 * popups depend on them.
 */
#include "engine/core/frame_loop.h"
#include "engine/scene/drawing/text_label.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/template_library.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/store/shop_item.h"
#include "game/meta/shop/offers/black_friday_bundle.h"
#include "game/meta/shop/popups/serial_bundle_popup.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/views/store_item_count.h"
#include "game/ui/status/coin_status.h"
#include "game/ui/status/status_overlay.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

namespace tools {
namespace {

// Each purchase covers the one that was bought, and uncovers the next.
class SampleSerialItem final : public game::SerialBundlePopupItem {
public:
    // Reads the item's ShopItem, so Init has to have given it an id first.
    void Refresh() override {
        Object().FindBelow("Price")->Get<engine::TextLabel>()->SetText(ShopItem()->GetPriceString());
        Object().GetBelow<game::StoreItemCount>()->Show(*ShopItem(), heap);
    }

    // A starting value only; the popup sets the heap by position before it refreshes the bundles.
    game::CoinSprite heap = game::CoinSprite::BUNDLE1;
    // Not owned. It stays null for the last item, whose purchase then unlocks nothing.
    SampleSerialItem* next = nullptr;

private:
    engine::Task<> OnBuySuccess() override {
        Lock();
        if (next) next->UnLock();
        // The coin bar's automatic update is turned on one frame after the covers have changed.
        co_await engine::NextFrame();
        game::CoinStatus::EnableAutoUpdate();
    }
};

class SampleSerialPopup final : public game::SerialBundlePopup {
public:
    SampleSerialPopup() : SerialBundlePopup("SampleSerialPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override {
        SerialBundlePopup::OnWillEnter(param);
        const auto& items = PopupItems();
        for (size_t i = 0; i < items.size(); ++i) {
            // The cast isn't checked, so each item under the popup's root must be a
            // SampleSerialItem, as the template has it.
            auto& item = static_cast<SampleSerialItem&>(*items[i]);
            // Items take the available coin offers in order. at checks the index, so there must be
            // at least as many offers as items, three here.
            item.Init(*this, game::StoreData::AvailableCoinItems().at(i)->itemId);
            // Counts from 1 and not from 0: the first item gets sprite value 1, the third 3.
            item.heap = static_cast<game::CoinSprite>(i + 1);
            if (i + 1 < items.size()) item.next = static_cast<SampleSerialItem*>(items[i + 1]);
            // Each opening starts over, with the first item free and the others covered, whatever
            // was bought before.
            i == 0 ? item.UnLock() : item.Lock();
        }
        // Comes last, when every item has its id and heap.
        RefreshBundles();
    }
};

// Cover fills the whole item and is named as its curtain, with a lock in the middle.
constexpr const char* sampleSerialItem = R"({
    "LayoutRect": {"size": [184, 290]},
    "Image": {"sprite": "popup_inner"},
    "SampleSerialItem": {"curtain": "Cover"},
    "children": [
        {"name": "Pack", "template": "BundleCoins", "scale": 0.85, "LayoutRect": {"position": [0, 44]}},
        {"name": "Buy", "template": "PriceButton", "LayoutRect": {"position": [0, -90], "size": [160, 76]},
         "Button": {"onClick": "OnClickBuy"}},
        {"name": "Cover", "LayoutRect": {"fill": 0}, "Image": {"sprite": "popup_inner", "color": "#a08070d0"},
         "children": [{"name": "Lock", "LayoutRect": {"size": [72, 72]}, "Image": {"sprite": "icon_lock"}}]}
    ]
})";

// Three copies of the item template in a row. Another child would need another coin offer too.
constexpr const char* sampleSerialPopup = R"({
    "template": "BasePopup",
    "SampleSerialPopup": {"popupItemsRoot": "Items"},
    "children": [{"name": "Panel", "LayoutRect": {"size": [660, 500]}, "children": [
        {"name": "Title", "TextLabel": {"text": "One by one"}},
        {"name": "Items", "LayoutRect": {"position": [0, -20], "size": [560, 290]}, "RowLayout": {}, "children": [
            {"name": "First", "template": "SampleSerialItem"},
            {"name": "Second", "template": "SampleSerialItem"},
            {"name": "Third", "template": "SampleSerialItem"}
        ]}
    ]}]
})";

// Opens the sale only while the bundle can be bought; otherwise a toast tells its terms.
void OpenSale() {
    if (game::BlackFridayBundle::Instance().CanBuy()) return ui::PopupManager::Show("BlackFridayPopup");
    ui::ToastMessageSystem::Instance().ShowMessage("Once, 20 to 26 November, from level 21");
}

}  // namespace

void ShowShop(engine::SceneObject& page) {
    using game::BundleId;
    engine::RegisterComponent<SampleSerialItem>("SampleSerialItem");
    engine::RegisterComponent<SampleSerialPopup>("SampleSerialPopup");
    engine::TemplateLibrary& templates = page.GetScene().Assets().templates;
    // The popup's template names the item's, so both are added before Serial can open it.
    templates.Add("SampleSerialItem", sampleSerialItem);
    templates.Add("SampleSerialPopup", sampleSerialPopup);

    // The serial popup takes its offers from this data.
    game::StoreData::Initialize();
    AddStatusOverlay(page);
    game::StatusOverlay::ShowUpFromMainPage(nullptr, &game::HeartManager::Instance());
    // The pointer is kept until the click and then made a std::string, so that the popup's
    // parameter is a string and not a const char*.
    const auto offer = [](const char* id) {
        return [id] { ui::PopupManager::Show("BundlePopup", std::string(id)); };
    };
    AddButtonPairs(page, 380,
                   {{"Shop popup", [] { ui::PopupManager::Show("ShopPopup"); }},
                    {"Beginner", offer(BundleId::Beginner)},
                    {"Lucky", offer(BundleId::Lucky)},
                    {"Don't give up 1", offer(BundleId::DontGiveUp1)},
                    {"Don't give up 2", offer(BundleId::DontGiveUp2)},
                    {"Hard level", offer(BundleId::HardLevel)},
                    {"Super hard level", offer(BundleId::SuperHardLevel)},
                    {"Sale", OpenSale},
                    {"Serial", [] { ui::PopupManager::Show("SampleSerialPopup"); }}});
}

}  // namespace tools
