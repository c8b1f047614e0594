/*
 * Keeps a map from keys to the places that gained things fly to, and builds the tweens that take
 * an icon there. Destinations enter and leave through AddAsListener and ReleaseFromListener, which
 * also tell the listeners of OnAdd and OnRemove. A flight picks its destination by the reward,
 * reads the position once while it is built, and calls OnArrived on landing.
 */
#include "game/ui/status/gain/gain_item_helper.h"

#include "engine/motion/object_tweens.h"
#include "engine/scene/scene_object.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "resources/sound/qj_sound_helper.h"
#include "ui/screen/interface_handle.h"

#include <map>

namespace game {

using namespace engine;

namespace {

struct GainDestinations : foundation::Singleton<GainDestinations> {
    // Null for an unknown key and also for an entry whose object is gone, so AddAsListener can
    // replace such an entry.
    IGainAnimatable* Find(const std::string& key) const {
        const auto found = destinations.find(key);
        return found == destinations.end() ? nullptr : found->second.Get();
    }

    std::map<std::string, ui::InterfaceHandle<IGainAnimatable>> destinations;
    Listeners<> onAdd, onRemove;
};

IGainAnimatable* RequireDestination(const std::string& key) {
    IGainAnimatable* const destination = GainDestinations::Instance().Find(key);
    if (!destination) foundation::Debugger::Warning("GainItemHelper: there is no destination " + key);
    return destination;
}

}  // namespace

void GainItemHelper::AddAsListener(const std::string& key, IGainAnimatable& listener) {
    if (GainDestinations::Instance().Find(key)) return;
    GainDestinations::Instance().destinations[key] = &listener;
    OnAdd().Call();
}

void GainItemHelper::ReleaseFromListener(const std::string& key) {
    GainDestinations::Instance().destinations.erase(key);
    OnRemove().Call();
}

Listeners<>& GainItemHelper::OnAdd() {
    return GainDestinations::Instance().onAdd;
}

Listeners<>& GainItemHelper::OnRemove() {
    return GainDestinations::Instance().onRemove;
}

// The order counts: coins and unlimited lives go to their bars even if they are marked for the
// inbox.
IGainAnimatable* GainItemHelper::GetDestination(const RewardInfo& rewardInfo) {
    if (rewardInfo.itemId == ItemId::Coin) return RequireDestination(CoinKey);
    if (rewardInfo.itemId == ItemId::InfiniteHeart) return RequireDestination(HeartKey);
    if (rewardInfo.isInbox) return RequireDestination(InboxKey);
    IGainAnimatable* const playButton = GainDestinations::Instance().Find(PlayButtonKey);
    return playButton ? playButton : GainDestinations::Instance().Find(InventoryKey);
}

Task<> GainItemHelper::AnimateCreateAndMoveToDest(SceneObject& mold, const RewardInfo& rewardInfo,
                                                  Vec3 startScale) {
    // Built before the appearance, which sets the scale to 0 at once: without a destination the
    // icon must stay as it is. The position is therefore read 0.45 seconds before the icon sets
    // off. It lands at 1.15 seconds and has shrunk away at 1.35.
    const Tween flight = MoveAnimGainItem(mold, rewardInfo);
    if (!flight.IsActive()) return {};
    return CreateAnimGainItem(mold, startScale).AppendInterval(0.05).Append(flight).AsTask();
}

Sequence GainItemHelper::CreateAnimGainItem(SceneObject& mold, Vec3 startScale) {
    mold.SetLocalScale(0);
    Sequence appearance;
    appearance.SetTarget(mold);
    return appearance.Append(ScaleTo(mold, startScale * 1.1f, 0.3)).Append(ScaleTo(mold, startScale, 0.1));
}

Tween GainItemHelper::MoveAnimGainItem(SceneObject& mold, const RewardInfo& rewardInfo,
                                       std::optional<Vec3> scale) {
    constexpr double seconds = 0.7;
    const ui::InterfaceHandle<IGainAnimatable> destination = GetDestination(rewardInfo);
    if (!destination) return {};
    Sequence flight;
    flight.SetTarget(mold);
    flight.Append(MoveWorld(mold, destination->GetDestPos(), seconds).SetEase(Ease::InBack));
    // Joined to the move, so both take the same 0.7 seconds and the icon has its new scale on
    // landing.
    if (scale) flight.Join(ScaleTo(mold, *scale, seconds).SetEase(Ease::InBack));
    // Holds a handle and asks it again, because the destination may disappear during the flight.
    // The sound and the shrinking happen regardless.
    flight.AppendCallback([destination] {
        if (destination) destination->OnArrived();
        resources::QJSoundHelper::Play("all_collect");
    });
    return flight.Append(ScaleTo(mold, 0, 0.2));
}

}  // namespace game
