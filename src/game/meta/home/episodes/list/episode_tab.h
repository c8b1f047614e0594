#pragma once

#include "engine/core/listeners.h"
#include "game/meta/home/main_page_tab_type.h"
#include "ui/tabs/tab.h"

#include <map>
#include <vector>

namespace engine {
class LayoutRect;
}  // namespace engine

namespace ui {
class TableView;
}

namespace game {

class EpisodeItem;

// All episodes, the first at the bottom, below a card that promises more.
class EpisodeTab final : public ui::Tab {
public:
    static bool IsLast(int cell);

    ui::TabType TabType() const override { return MainPageTabType::Episode; }
    void Initialize(ui::TabSwiper& swiper) override;
    void UnInitialize() override;
    void OnWillLoad() override;

    void Describe(engine::Fields& fields) override;

private:
    void ShowCurrentEpisode();
    engine::SceneObject* GetCell(int cell);
    void ReleaseCell(engine::SceneObject& card);

    ui::TableView* tableScrollRect = nullptr;
    engine::LayoutRect* canvasRect = nullptr;
    engine::LayoutRect* maskingPattern = nullptr;
    std::map<long, EpisodeItem*> episodeItems;  // the cards in view, by their objects' ids
    std::vector<engine::Subscription> answers;
};

}  // namespace game
