/*
 * Finds a name to show for the player: the one in the team data, else the one saved in the
 * preferences, else a made-up one. The made-up name is saved when first created, so later calls
 * return the same one.
 */
#include "game/social/ranking/player_name.h"

#include "engine/core/preferences.h"
#include "engine/core/random.h"
#include "services/team/team_db_controller.h"

#include <fmt/format.h>

namespace game {

std::string PlayerName::MyName() {
    const std::string name = services::team::TeamDBController::Instance().MyData().Name;
    if (!name.empty()) return name;
    // TempMyName runs before the lookup, so the made-up name is created and saved even when a
    // stored name is found.
    return engine::Preferences::Current().GetString(services::team::Troupel::UserNameKey, TempMyName());
}

std::string PlayerName::TempMyName() {
    engine::Preferences& preferences = engine::Preferences::Current();
    if (!preferences.HasKey(TempNameKey)) {
        preferences.SetString(TempNameKey, CreateTempMyName());
        preferences.Save();
    }
    return preferences.GetString(TempNameKey, "User");
}

std::string PlayerName::CreateTempMyName() {
    // Padded with zeros to six digits: 42 becomes "User000042".
    return fmt::format("User{:06}", engine::Random().Next(0, 1'000'000));
}

}  // namespace game
