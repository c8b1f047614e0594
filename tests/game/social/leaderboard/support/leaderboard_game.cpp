#include "support/leaderboard_game.h"

#include "engine/scene/layout_rect.h"
#include "engine/scene/scene.h"
#include "platform/account/ostrane_helper.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

std::vector<LeaderboardItem*> ItemsOnShow(const SceneObject& lists, std::string_view parentName) {
    std::vector<LeaderboardItem*> items = lists.AllBelow<LeaderboardItem>();
    std::erase_if(items, [&](const LeaderboardItem* item) {
        return !item->Object().IsActive() || item->Object().Parent()->Name() != parentName;
    });
    return items;
}

}  // namespace

long LeaderboardGame::TimesAsked(std::string_view path) {
    return std::ranges::count(Servers().Requests("marquel"), path, &backend::Request::path);
}

void LeaderboardGame::ListPlayers(int count, int myRank) {
    std::string rows;
    for (int rank = 1; rank <= count; ++rank) {
        const std::string baker = fmt::format("Baker {}", rank);
        rows += fmt::format(R"({}{{"userId":"{}","name":"{}","score1":{}}})", rank > 1 ? "," : "",
                            rank == myRank ? platform::OstraneHelper::UserId().value() : baker,
                            rank == myRank ? "Me" : baker, 5000 - rank);
    }
    AnswerPlayers(R"({"local":[],"global":[)" + rows + "]}");
}

void LeaderboardGame::AnswerPlayers(std::string body) {
    Servers().SetFault("marquel", {.body = std::move(body), .path = "/players/list"});
}

SceneObject& LeaderboardGame::InTab(std::string_view name) {
    return *Running().Scene().Root().FindBelow("LeaderboardTab")->FindBelow(name);
}

std::vector<LeaderboardItem*> LeaderboardGame::Rows() {
    std::vector<LeaderboardItem*> rows = ItemsOnShow(InTab("Lists"), "Content");
    std::ranges::sort(rows, {}, [](const LeaderboardItem* row) { return row->Data()->Rank(); });
    return rows;
}

LeaderboardItem* LeaderboardGame::Pinned() {
    const std::vector<LeaderboardItem*> pinned = ItemsOnShow(InTab("Lists"), "Pinned");
    if (pinned.size() > 1) throw program::DriveError("several rows are pinned");
    return pinned.empty() ? nullptr : pinned.front();
}

void LeaderboardGame::TapRow(const LeaderboardItem& row) {
    Tap(row.Object().Rect()->WorldArea().Centre());
}

}  // namespace game
