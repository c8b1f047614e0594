#pragma once

#include "engine/graphics/sprite.h"
#include "services/leaderboard/marquel_helper.h"

namespace game::Marquel {

// What the leaderboard's client and its screen ask of the game.
class ExternalFunctionsDelegate final : public services::marquel::IExternalFunctionsDelegate {
public:
    // From now on a new name or team makes the client fetch its lists anew.
    static void Init();

    bool IsReadyTeamAPI() const override { return false; }
    std::string MyTeamId() const override;
    std::string MyName() const override;
    std::string MyCountry() const override;

    static engine::SpriteRef GetTeamBadgeSprite(int badgeIndex);
    static void PlayButtonClickSound();
    // Who joins the team there is taken to its tab.
    static void ShowTeamInfoPopup(const std::string& teamId);
};

}  // namespace game::Marquel
