/*
 * Fills one card of the episode list from MetaManager's present state. Initialize ties the card to
 * an episode and creates its picture; Refresh works out the state anew and sets marks, gauge and
 * texts, so it can be repeated at will. UnInitialize destroys the picture before the card is given
 * back.
 */
#include "game/meta/home/episodes/list/episode_item.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/ui/widgets/gauge.h"

namespace game {

using namespace engine;

void EpisodeItem::Initialize(int index) {
    myIndex = index;
    metaItem = MetaEpisodeObjectInEpisodeItem::Create(index, *metaRoot);
    if (!metaItem) return;
    metaItem->SetSize();
    Refresh();
}

EpisodeItem::State EpisodeItem::CurrentState() const {
    const MetaManager& meta = MetaManager::Instance();
    // ClearEpisode stops at the last episode, so with 12 of them card 11 turns complete through
    // IsAllClear, not through the comparison.
    if (myIndex < meta.EpisodeIndex() || meta.IsAllClear()) return State::Complete;
    return myIndex == meta.EpisodeIndex() ? State::Current : State::Lock;
}

void EpisodeItem::Refresh() {
    // Without a picture the card stays as it was, also on later refreshes.
    if (!metaItem) return;
    const State state = CurrentState();
    const bool isLocked = state == State::Lock;
    metaItem->Refresh(state);
    goShadow->SetActive(!isLocked);
    goUnlockDescription->SetActive(!isLocked);
    goLock->SetActive(isLocked);
    goLockDescription->SetActive(isLocked);
    goProgress->SetActive(state == State::Current);
    goCompleted->SetActive(state == State::Complete);

    const MetaManager& meta = MetaManager::Instance();
    if (state == State::Current) progressBar->UpdateGaugeInstantly(meta.TaskIndex(), meta.TaskCount());
    // Files count from 1: index 4 reads Episode_05. An unreadable episode leaves both texts empty.
    const EpisodeData episode = MetaManager::LoadEpisodeData(myIndex + 1).value_or(EpisodeData());
    titleText->SetText(episode.title);
    descriptionText->SetText(episode.description);
    // Takes the index, as the function adds the 1 itself.
    if (isLocked) silhouette->SetSprite(MetaManager::GetNextEpisodeSilhouetteSpriteName(myIndex));
}

void EpisodeItem::UnInitialize() {
    if (metaItem) metaItem->Object().Destroy();
}

void EpisodeItem::Describe(Fields& fields) {
    fields.Add("metaRoot", metaRoot)
        .Add("goShadow", goShadow)
        .Add("goLock", goLock)
        .Add("goProgress", goProgress)
        .Add("goCompleted", goCompleted)
        .Add("goLockDescription", goLockDescription)
        .Add("goUnlockDescription", goUnlockDescription)
        .Add("progressBar", progressBar)
        .Add("titleText", titleText)
        .Add("descriptionText", descriptionText)
        .Add("silhouette", silhouette);
}

}  // namespace game
