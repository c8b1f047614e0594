#pragma once

#include "engine/scene/fields.h"
#include "game/meta/home/main_page_tab_type.h"
#include "ui/tabs/tab.h"

namespace game {

// Holds the place of a tab whose feature the game doesn't have yet, and tells the player so.
class UnbuiltTab final : public ui::Tab {
public:
    ui::TabType TabType() const override { return tabType; }
    void Describe(engine::Fields& fields) override { MainPageTabType::Choose(fields, "tabType", tabType); }

private:
    ui::TabType tabType = MainPageTabType::Shop;
};

}  // namespace game
