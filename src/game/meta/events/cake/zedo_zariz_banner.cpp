#include "game/meta/events/cake/zedo_zariz_banner.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/gauge.h"
#include "resources/cache/sprite_cache_helper.h"

#include <fmt/format.h>

namespace game {

static void ShowInOwnSize(engine::Image& image, const std::string& spriteName) {
    image.SetSprite(resources::SpriteCacheHelper::Get(spriteName));
    image.UseSpriteSize();
}

bool ZedoZarizBanner::CanShowFullRoot() const {
    using enum CollectEventController::Status;
    ZedoZarizManager& cake = TargetEvent();
    const auto standsAtGoal = [&cake](ProgressType type) {
        return cake.GetCurrentProgress(type) == cake.GetStepGoalCount(cake.GetCurrentRewardIndex(type));
    };
    const auto status = cake.GetCurrentStatus(ProgressType::Icon);
    return status == CLAIM_PAST ||
           (status == CLAIM && standsAtGoal(ProgressType::Icon) && standsAtGoal(ProgressType::Total));
}

void ZedoZarizBanner::SetSprite() {
    SetCake();
    SetBg();
}

void ZedoZarizBanner::SetCake() {
    // The cake grows upwards from where it stands.
    constexpr float heights[] = {-15, -10, 6, 9};
    ShowInOwnSize(*cakeImage, fmt::format("icon_zedozariz{}", ShownStep()));
    cakeRect->SetAnchoredPosition({0, heights[ShownStep()]});
}

void ZedoZarizBanner::SetBg() {
    ShowInOwnSize(*bgImage, CanShowFullRoot() ? CompleteBGName : NormalBGName);
}

void ZedoZarizBanner::SetAlert() {
    int waiting = 0;
    for (int index = 0; index < ShownStep(); ++index)
        waiting += !TargetEvent().IsReceivedRewardStep(index);
    const bool showsCount =
        TargetEvent().CanClaim(ProgressType::Icon) && waiting > 0 && (!CanShowFullRoot() || ShownStep() >= 2);
    goRewardCountBadge->SetActive(showsCount);
    if (!showsCount) return QuestButton::SetAlert();
    goAlert->SetActive(false);
    badgeCount->SetText(std::to_string(waiting));
}

void ZedoZarizBanner::SetGaugeBeforeAnim() {
    if (TargetEvent().IsClearAllStep(ProgressType::Icon)) return;
    gauge->UpdateGaugeInstantly(TargetEvent().IconCount() - StepStart(), StepLength());
}

void ZedoZarizBanner::InitGainIcon(int) {
    gainCountText->SetText("");
    ShowInOwnSize(*gainIcon, "icon_strawberry");
}

bool ZedoZarizBanner::CanPlayCompleteAnim() const {
    return QuestButton::CanPlayCompleteAnim() &&
           ShownStep() < TargetEvent().GetCurrentProgressStepIndex(ProgressType::Total);
}

engine::Task<> ZedoZarizBanner::AnimProgressUI() {
    co_await gauge->AnimIconGauge(TargetEvent().TotalCount() - StepStart(), StepLength());
}

void ZedoZarizBanner::Describe(engine::Fields& fields) {
    QuestButton::Describe(fields);
    fields.Add("cakeImage", cakeImage)
        .Add("cakeRect", cakeRect)
        .Add("bgImage", bgImage)
        .Add("goRewardCountBadge", goRewardCountBadge)
        .Add("badgeCount", badgeCount);
}

}  // namespace game
