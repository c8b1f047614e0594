/*
 * Writes a popup's title into its label. The level's number passes through the same setter as free
 * text, and UpdateLevelTitle also reports the level to PlayerInfo.
 */
#include "game/ui/title_holder.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/board/progress/player_info.h"
#include "game/meta/sync/data_sync_helper.h"

#include <fmt/format.h>

namespace game {

void TitleHolder::SetTitle(std::string title) {
    levelIndexText->SetText(std::move(title));
}

void TitleHolder::UpdateLevelIndexText(int levelIndex) {
    SetTitle(fmt::format("Level {}", levelIndex + 1));
}

void TitleHolder::UpdateLevelTitle(int levelIndex, bool isClear, bool updateKey) {
    UpdateLevelIndexText(levelIndex);
    // PlayerInfo is called whatever `updateKey` says and gets the flag itself; here the flag
    // decides just the upload.
    PlayerInfo::UpdateFirstTryLevel(levelIndex, isClear, updateKey);
    if (updateKey) DataSyncHelper::UploadPlayData();
}

void TitleHolder::Describe(engine::Fields& fields) {
    fields.Add("levelIndexText", levelIndexText);
}

}  // namespace game
