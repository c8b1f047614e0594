/*
 * Draws the piggy bank's home icon and supplies the steps of its collecting animation. Redraw goes
 * by the bank's icon progress, whereas AnimProgressUI moves the gauge to the total, so new coins
 * can be seen arriving. UpdateIconProgress then leaves it to the manager to bring the icon's own
 * count forward. The button keeps no count itself; the bank is asked each time.
 */
#include "game/meta/events/coin_pot/piggy_bank_button.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/events/coin_pot/piggy_bank_popup.h"
#include "game/ui/widgets/gauge.h"
#include "game/ui/widgets/sfx_sound_interval_helper.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

void PiggyBankCollectAnimStrategy::PlayEarnSound() {
    SFXSoundIntervalHelper::Play("piggy_coin");
}

std::string PiggyBankButton::PopupName() const {
    return PiggyBankPopup::Name;
}

ui::AnyValue PiggyBankButton::PopupOpenParam() const {
    // The popup reads this value on entering. ICON_TOUCH differs from the EVENT_EXPOSURE of the
    // popup checks, so a touch does not count as having told of a full bank.
    return LogHelper::How::ICON_TOUCH;
}

bool PiggyBankButton::CanShow() const {
    const PiggyBankManager& bank = PiggyBankManager::Instance();
    return bank.CanShow() && bank.HasEverOpened();
}

void PiggyBankButton::Redraw() {
    using enum PiggyBankManager::Status;
    const PiggyBankManager& bank = PiggyBankManager::Instance();
    // One status drives all the switches below, so the normal and full parts cannot both be on.
    const PiggyBankManager::Status status = bank.IconProgressStatus();
    const bool isFull = status == Full;
    goNormalPiggyImage->SetActive(!isFull);
    goFullPiggyImage->SetActive(isFull);
    bgImage->SetSprite(resources::SpriteCacheHelper::Get(isFull ? "bg_btn_complete" : "bg_btn_basic"));
    // This has to follow SetSprite, since the size is taken from the sprite just set.
    bgImage->UseSpriteSize();
    goCanBuyCoinDeco->SetActive(status == CanBuy);
    for (engine::SceneObject* coins : goFullCoinDecos)
        coins->SetActive(isFull);
    // The flare is on for both CanBuy and Full, while the decoration above it is for CanBuy alone.
    goFlare->SetActive(status != CannotBuy);
    normalRoot->SetActive(!isFull);
    fullRoot->SetActive(isFull);
    SetGauge(bank.GetCoinCount(ProgressType::Icon));
}

void PiggyBankButton::SetGauge(int coins) {
    gauge->UpdateGaugeInstantly(coins, PiggyBankManager::FullCoin, 0, Gauge::OnlyCurrentValue);
}

bool PiggyBankButton::CanAnimIcon() const {
    return PiggyBankManager::Instance().CanAnimIcon();
}

void PiggyBankButton::InitGainIcon() {
    gainCountText->SetText(fmt::format("+{}", PiggyBankManager::Instance().Data().DeltaCount()));
}

bool PiggyBankButton::CanPlayCompleteAnim() const {
    // The total is asked here and not the icon's progress: the bank may already be full while the
    // icon is still drawn as it was before the gain.
    return PiggyBankManager::Instance().TotalProgressStatus() == PiggyBankManager::Status::Full;
}

engine::Task<> PiggyBankButton::AnimProgressUI() {
    const int coins = PiggyBankManager::Instance().GetCoinCount(ProgressType::Total);
    co_await gauge->AnimIconGauge(coins, PiggyBankManager::FullCoin, 0, Gauge::OnlyCurrentValue);
}

void PiggyBankButton::UpdateIconProgress() {
    PiggyBankManager::Instance().AddCoinInIcon();
}

void PiggyBankButton::Describe(engine::Fields& fields) {
    fields.Add("bgImage", bgImage)
        .Add("goNormalPiggyImage", goNormalPiggyImage)
        .Add("goFullPiggyImage", goFullPiggyImage)
        .Add("goCanBuyCoinDeco", goCanBuyCoinDeco)
        .Add("goFullCoinDecos", goFullCoinDecos)
        .Add("goFlare", goFlare)
        .Add("normalRoot", normalRoot)
        .Add("fullRoot", fullRoot)
        .Add("gauge", gauge)
        .Add("gainCountText", gainCountText)
        .Add("collectAnimStrategy", collectAnimStrategy);
}

}  // namespace game
