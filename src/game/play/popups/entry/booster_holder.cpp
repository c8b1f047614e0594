/*
 * Hands a level, a theme and the row's zone to the booster buttons below one scene object, so that
 * popups and the play page can share the same kind of row.
 */
#include "game/play/popups/entry/booster_holder.h"

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/play/boosters/ingame_booster_handler.h"
#include "game/ui/widgets/theme.h"

namespace game {

void BoosterHolder::UpdateBoosters(int levelIndex, const Theme& theme, Selection selection) {
    if (selectBoostersText) selectBoostersText->SetTint(theme.contentTextColor);
    // Must come before the buttons are set up: a ReadyBoosterHandler selects itself in InitBooster
    // while its time is unlimited, and clearing afterwards would lose that choice.
    if (selection == Selection::Clear) BoosterData::ClearReadyBooster();
    for (BoosterHandler* button : Object().AllBelow<BoosterHandler>())
        button->InitBooster(levelIndex, zone, theme);
}

void BoosterHolder::ResetBoosters() {
    for (IngameBoosterHandler* button : Object().AllBelow<IngameBoosterHandler>())
        button->ResetBooster();
}

void BoosterHolder::Describe(engine::Fields& fields) {
    fields.Add("selectBoostersText", selectBoostersText)
        .Choice(
            "zone", zone,
            {{"ReadyPopup", Zone::ReadyPopup}, {"FailPopup", Zone::FailPopup}, {"PlayPage", Zone::PlayPage}});
}

}  // namespace game
