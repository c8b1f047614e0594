#pragma once

#include "engine/scene/drawing/text_label.h"
#include "engine/scene/fields.h"

namespace game {

// A trophy with the player's rank, or "?" while he has none.
class TrophyHolder final : public engine::Component {
public:
    void Setup(int rank) { rankText->SetText(rank >= 1 ? std::to_string(rank) : "?"); }

    void Describe(engine::Fields& fields) override { fields.Add("rankText", rankText); }

private:
    engine::TextLabel* rankText = nullptr;
};

using LeagueTrophyHolder = TrophyHolder;
using RushTrophyHolder = TrophyHolder;

}  // namespace game
