/*
 * Builds an episode's scenery from a template, fits it to the screen and plays the animation for
 * its state. The full-size kind starts from the number of completed tasks and checks the screen
 * size on each frame. The small kind for list cards is made for a given episode index and gets its
 * state from Refresh. Both draw their scales from the sizes that Glintberry holds, so a new
 * background size has to be stored there before SetSize applies it.
 */
#include "game/meta/home/episodes/scenery/scenery.h"

#include "engine/motion/animator.h"
#include "engine/scene/drawing/sprite_drawer.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/startup/splash_handler.h"
#include "game/ui/widgets/animator_constant.h"
#include "game/views/glintberry.h"
#include "resources/sound/qj_sound_helper.h"

#include <algorithm>
#include <utility>

namespace game {

using namespace engine;

Vec2 Scenery::ObjectScale() {
    return Glintberry::GetObjectSize();
}

void Scenery::SetSize() {
    // Surroundings and task objects scale apart from each other, and depth stays at 1 for both.
    const Vec2 objects = ObjectScale(), background = Glintberry::GetBgSize();
    tsEnvrionment->SetLocalScale({background.x, background.y, 1});
    tsCenter->SetLocalScale({objects.x, objects.y, 1});
}

SceneObject* Scenery::Instantiate(const std::string& path, SceneObject& parent) {
    return parent.GetScene().Assets().templates.Create(path, parent);
}

void Scenery::Describe(Fields& fields) {
    fields.Add("animator", animator).Add("tsEnvrionment", tsEnvrionment).Add("tsCenter", tsCenter);
}

MetaEpisodeObject* MetaEpisodeObject::CreateCurrent(SceneObject& parent) {
    const MetaManager& meta = MetaManager::Instance();
    SceneObject* const made = Instantiate(meta.GetMetaEpisodeObjectPath(), parent);
    // Null has two causes here: no object was made, or the object lacks this component.
    auto* const scenery = made ? made->Get<MetaEpisodeObject>() : nullptr;
    if (scenery) scenery->Init(meta.TaskIndex());
    return scenery;
}

void MetaEpisodeObject::Init(int completedTasks) {
    // Fits at once, so the size doesn't wait for the first EachFrame.
    FollowScreen();
    const auto idle = AnimatorConstant::NumIdleDict.find(completedTasks);
    // A number without an idle state of its own falls back to "complete".
    animator->Play(idle != AnimatorConstant::NumIdleDict.end() ? idle->second : "complete");
    SetMask(Masking::None);
}

// A window, or a phone that unfolds, doesn't keep the shape that the splash has measured.
void MetaEpisodeObject::FollowScreen() {
    // A scenery that covered a wider one would have its tasks beyond the upper and lower edge.
    constexpr float tabletWidth = 960;
    // The surroundings go on above and below the usual screen: a tall one shows more of them, not less.
    constexpr float usualHeight = 1280, drawnHeight = 1600;
    const Vec2 screen = GetScene().Screen().World().Size();
    // The exchange stores the new size and hands back the old one in one step. EachFrame can
    // therefore call this freely, as an unchanged screen ends here.
    if (std::exchange(fittedScreen, screen) == screen) return;
    // Up to a screen height of 1600 the result stays at 1280. Above that it grows at 0.8 of the
    // screen: 2000 gives 1600.
    const float height = std::max(usualHeight, screen.y * usualHeight / drawnHeight);
    // The width is capped, so a screen 1200 wide is fitted as 960. SetBgSize has to come before
    // SetSize, which reads the size back.
    Glintberry::SetBgSize(SplashHandler::BackgroundSize({std::min(screen.x, tabletWidth), height}));
    SetSize();
}

void MetaEpisodeObject::Next(int taskNumber) {
    // The number must be in the table. A missing one makes at() throw, unlike the lookup in Init,
    // which has a fallback.
    animator->Play(AnimatorConstant::NumDict.at(taskNumber));
}

void MetaEpisodeObject::SetMask(Masking masking) {
    // Reaches the drawers below this object at the time of the call; one added later needs another
    // call.
    for (SpriteDrawer* const drawer : Object().AllBelow<SpriteDrawer>())
        drawer->SetMaskedBy(masking);
}

void MetaEpisodeObject::Stop() {
    // Goes over the animators below the object as well as the main one, so that nested parts stand
    // still too.
    for (Animator* const moving : Object().AllBelow<Animator>())
        moving->SetFrozen(true);
}

void MetaEpisodeObject::PlaySound(std::string_view clipName) {
    resources::QJSoundHelper::Play(clipName);
}

void MetaEpisodeObject::Describe(Fields& fields) {
    Scenery::Describe(fields);
    fields.Operation("PlaySound", [](std::string_view clipName) { PlaySound(clipName); });
}

MetaEpisodeObjectInEpisodeItem* MetaEpisodeObjectInEpisodeItem::Create(int episodeIndex,
                                                                       SceneObject& parent) {
    // A card can stand for an episode other than the current one, hence the index in place of the
    // manager's state.
    SceneObject* const made = Instantiate(MetaManager::GetMetaEpisodeObjectItemPath(episodeIndex), parent);
    return made ? made->Get<MetaEpisodeObjectInEpisodeItem>() : nullptr;
}

void MetaEpisodeObjectInEpisodeItem::Refresh(EpisodeItemState state) {
    switch (state) {
        case EpisodeItemState::Current:
            return animator->Play(AnimatorConstant::EpisodeCurrent);
        case EpisodeItemState::Lock:
            return animator->Play(AnimatorConstant::EpisodeLock);
        case EpisodeItemState::Complete:
            return animator->Play(AnimatorConstant::EpisodeComplete);
    }
}

}  // namespace game
