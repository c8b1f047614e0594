#pragma once

#include "engine/graphics/geometry.h"
#include "engine/graphics/sprite.h"
#include "services/team/team_db_controller.h"
#include "ui/lock/screen_wait.h"
#include "ui/toast/toast_message_system.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace ui {
class TableView;
}

// What the team screens share. Their namespace keeps them apart from the game's parts of the same names.
namespace game::troupel {

using services::team::ChatMessage;
using services::team::ChatType;
using services::team::DBErrorCode;
using services::team::DBResult;
using services::team::MemberRank;
using services::team::Team;
using services::team::TeamDBController;
using services::team::TeamMember;

inline constexpr int TotalBadgeCount = 95;

namespace texts {
inline constexpr const char* networkIsUnstable = "Network is unstable.\nPlease try after a while.";
inline constexpr const char* requestIsPending = "Your request is pending for arrival.";
inline constexpr const char* teamIsFull = "This team is full!";
inline constexpr const char* hasTeamAlready = "You must leave your team\nbefore joining a new one!";
inline constexpr const char* invalidName = "Invalid name. Please type another one.";
}  // namespace texts

inline TeamDBController& Teams() {
    return TeamDBController::Instance();
}

// In the player's team; None for whoever is not in it.
MemberRank RankOf(const std::string& userId);
MemberRank MyRank();

// A blank text shows nothing.
void Toast(const std::string& text, ui::MessagePos position = ui::MessagePos::Center);
// Tells the player why it didn't work. Only what may work later is put down to the network; which code that
// was is shown where cheats are on.
void ReportFailure(DBErrorCode error);

// The screen is locked for as long as the call is waited for. One that takes too long counts as failed, and
// runs on.
template <typename T>
engine::Task<T> WhileLoading(engine::Task<T> call, ui::ScreenPatience patience = {}) {
    std::optional<T> result = co_await ui::AwaitOnScreen<T>(std::move(call), {}, patience);
    co_return result ? std::move(*result) : T(DBErrorCode::TransactionFail);
}

// Without the blanks around it, in UTF-16 units.
bool HasThreeCharacters(std::string_view name);
// What somebody else wrote, as one paragraph of a bearable length.
std::string ShownText(std::string_view written);
// The same for a place inside a text with tags, where it must open none.
std::string ShownAmongTags(std::string_view written);
// "12/30"
std::string MemberCountText(const Team& team);
std::string TeamTypeText(const Team& team);
// The blank badge for an index that there is not.
engine::SpriteRef BadgeSprite(int badgeIndex);

// The answers to a table whose cells come from the pool.
struct PooledCells {
    std::string itemName;
    std::function<int()> count;
    std::function<engine::Vec2(int index)> size;
    std::function<void(engine::SceneObject& cell, int index)> fill;
    // Before a cell goes back.
    std::function<void(engine::SceneObject& cell)> empty = {};
};
// It is answered for as long as the result is kept.
[[nodiscard]] std::vector<engine::Subscription> AnswerTable(ui::TableView& table, PooledCells cells);

}  // namespace game::troupel
