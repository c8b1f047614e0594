#pragma once

#include "game/meta/economy/boosters/booster_handler.h"

namespace game {

// What becomes of the ready boosters that were chosen before.
enum class Selection { Keep, Clear };

// A row of booster buttons: the ready ones in a popup, or those of the play page.
class BoosterHolder final : public engine::Component {
public:
    // Also the buttons that are switched off.
    void UpdateBoosters(int levelIndex, const Theme& theme, Selection selection);
    // Those of the play page.
    void ResetBoosters();

    void Describe(engine::Fields& fields) override;

private:
    Zone zone = Zone::ReadyPopup;
    engine::TextLabel* selectBoostersText = nullptr;  // optional
};

}  // namespace game
