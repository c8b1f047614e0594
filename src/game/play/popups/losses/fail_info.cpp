#include "game/play/popups/losses/fail_info.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/ui/widgets/gauge.h"
#include "resources/cache/sprite_cache_helper.h"

#include <algorithm>

namespace game {
namespace {

template <typename Entry>
std::vector<Entry*> EntriesThatApply(const engine::SceneObject& parent) {
    std::vector<Entry*> entries = parent.AllBelow<Entry>();
    std::erase_if(entries, [](const Entry* entry) { return !entry->CanShow(); });
    std::ranges::stable_sort(entries, {}, &Entry::Priority);
    return entries;
}

// And hides all others.
template <typename Entry>
std::vector<Entry*> ShowFirstEntries(const engine::SceneObject& parent, size_t atMost) {
    std::vector<Entry*> shown = EntriesThatApply<Entry>(parent);
    shown.resize(std::min(shown.size(), atMost));
    for (Entry* entry : parent.AllBelow<Entry>())
        entry->Object().SetActive(std::ranges::count(shown, entry) > 0);
    return shown;
}

}  // namespace

void FailInfoMissionItem::Setup() {
    missionImage->SetSprite(resources::SpriteCacheHelper::Get(SpriteName()));
    missionImage->UseSpriteSize();
    missionCount->SetText(CountText());
}

void FailInfoMissionItem::Describe(engine::Fields& fields) {
    fields.Add("missionImage", missionImage).Add("missionCount", missionCount);
}

void FailInfoHolder::Setup(HeartEntry heart) {
    const int hearts = heart == HeartEntry::Shown ? 1 : 0;
    goHeart->SetActive(hearts > 0);
    const auto items = ShowFirstEntries<FailInfoMissionItem>(Object(), MaxCount - hearts);
    for (FailInfoMissionItem* item : items)
        item->Setup();
    tsRoot->SetLocalScale(hearts + std::ssize(items) == MaxCount ? 0.55f : 0.7f);
}

bool FailInfoHolder::CanShowEventCollectInfo() const {
    return !EntriesThatApply<FailInfoMissionItem>(Object()).empty();
}

void FailInfoHolder::Describe(engine::Fields& fields) {
    fields.Add("tsRoot", tsRoot).Add("goHeart", goHeart);
}

void BaseFailInfoGauge::SetGauge() {
    gauge->UpdateGaugeInstantly(CurrentGoalCount(), CurrentGoalCount());
}

void BaseFailInfoGauge::Describe(engine::Fields& fields) {
    fields.Add("gauge", gauge);
}

void FailInfoGaugeHandler::Setup() {
    for (BaseFailInfoGauge* gauge : ShowFirstEntries<BaseFailInfoGauge>(Object(), 1)) {
        gauge->SetGauge();
        gauge->Setup();
    }
}

bool FailInfoGaugeHandler::CanShow() const {
    return !EntriesThatApply<BaseFailInfoGauge>(Object()).empty();
}

}  // namespace game
