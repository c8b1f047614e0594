/*
 * Feeds a table view with episode cards from the pool. The table asks for count, size and card
 * through the callbacks set in Initialize and hands cards back to ReleaseCell. episodeItems
 * follows the cards that are out, so that OnWillLoad can refresh them.
 */
#include "game/meta/home/episodes/list/episode_tab.h"

#include "engine/scene/fields.h"
#include "engine/scene/layout_rect.h"
#include "game/meta/home/episodes/list/episode_item.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "resources/pool/pool.h"
#include "ui/lists/table_view.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

using namespace engine;

namespace {

// Cells run against the episodes: cell = 12 - index. Episode 0 is cell 12, episode 11 is cell 1,
// and cell 0 is left for the extra card.
constexpr int comingSoonCell = 0, firstEpisodeCell = MetaManager::EpisodeCount;

}  // namespace

bool EpisodeTab::IsLast(int cell) {
    return cell == firstEpisodeCell;
}

void EpisodeTab::Initialize(ui::TabSwiper& swiper) {
    Tab::Initialize(swiper);
    ui::TableView& table = *tableScrollRect;
    answers.clear();
    answers.push_back(table.OnGetTotalCellItemCount([] { return firstEpisodeCell + 1; }));
    answers.push_back(table.OnGetCellItemSize([](int cell) {
        return Vec2{504, cell == comingSoonCell ? 435.f : 624.f};
    }));
    answers.push_back(table.OnGetCellItem([this](int cell) { return GetCell(cell); }));
    answers.push_back(table.OnReleaseCellItem([this](SceneObject& card) { ReleaseCell(card); }));
    ShowCurrentEpisode();
    // It also lies under the notch and the tab buttons.
    maskingPattern->SetSize(canvasRect->Size() + Vec2{0, 400});
}

void EpisodeTab::OnWillLoad() {
    Tab::OnWillLoad();
    ShowCurrentEpisode();
    for (const auto& [id, item] : episodeItems)
        item->Refresh();
}

void EpisodeTab::ShowCurrentEpisode() {
    // The stored index may lie outside the list: -1 gives 13, clamped to 12, and 20 gives -8,
    // clamped to 0.
    const int current =
        std::clamp(firstEpisodeCell - MetaManager::Instance().EpisodeIndex(), 0, firstEpisodeCell);
    tableScrollRect->RefreshAll(ui::ResetPos::Yes, current, 0.5f);
}

void EpisodeTab::UnInitialize() {
    Tab::UnInitialize();
    // Comes before the answers are dropped, so that ReleaseCell is still subscribed while the
    // cells are cleared.
    tableScrollRect->ClearAllCells();
    answers.clear();
    episodeItems.clear();
}

SceneObject* EpisodeTab::GetCell(int cell) {
    SceneObject& card =
        resources::Pool::GetItem(cell == comingSoonCell ? "EpisodeItemComingSoon" : "EpisodeItem",
                                 &tableScrollRect->Content()->Object());
    card.SetLocalScale(1);
    // A card without an EpisodeItem is passed on as it is and not tracked.
    if (auto* const item = card.Get<EpisodeItem>()) {
        const int episodeIndex = firstEpisodeCell - cell;
        card.SetName(fmt::format("Episode_{}", episodeIndex));
        item->Initialize(episodeIndex);
        episodeItems[card.Id()] = item;
    }
    return &card;
}

void EpisodeTab::ReleaseCell(SceneObject& card) {
    if (auto* const item = card.Get<EpisodeItem>()) item->UnInitialize();
    // Does nothing for a card that was not tracked.
    episodeItems.erase(card.Id());
    resources::Pool::AbandonImmediate(card);
}

void EpisodeTab::Describe(Fields& fields) {
    fields.Add("tableScrollRect", tableScrollRect)
        .Add("canvasRect", canvasRect)
        .Add("maskingPattern", maskingPattern);
}

}  // namespace game
