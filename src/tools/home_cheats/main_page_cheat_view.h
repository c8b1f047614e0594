#pragma once

#include "engine/core/listeners.h"
#include "engine/scene/component.h"
#include "tools/panel/view_creator.h"

namespace engine {
class Button;
class Dropdown;
class TextField;
class TextLabel;
}  // namespace engine

namespace tools {

class MainPageTinkerdeckViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "Main Page"; }
    std::string GetTemplateName() const override { return "MainPageCheatView"; }
};

// The tab on which a tester sets lives, coins, the level and the season pass. It keeps nothing itself.
class MainPageCheatView final : public engine::Component {
public:
    // The controls are tied here and not at each showing, so that a click acts once.
    void WhenCreated() override;
    void WhenEnabled() override;
    void Describe(engine::Fields& fields) override;

private:
    void FillLists();
    void TiePlayerButtons();
    void TiePassButtons();
    void SelectLevel() const;
    void ShowToggles();
    void RefreshPass();

    engine::Dropdown* dataSetDropdown = nullptr;
    engine::Dropdown* logDropdown = nullptr;
    engine::Button* isRichToggle = nullptr;
    engine::Button* plusHeart = nullptr;
    engine::Button* minusHeart = nullptr;
    engine::Button* plusCoin = nullptr;
    engine::Button* minusCoin = nullptr;
    engine::Button* plusInfiniteHeart = nullptr;
    engine::Button* minusInfiniteHeart = nullptr;
    engine::TextField* levelInputField = nullptr;
    engine::Button* selectLevel = nullptr;
    engine::Button* UseTestLevelDataToggle = nullptr;
    engine::TextField* ostraneId = nullptr;
    engine::TextField* socialId = nullptr;
    engine::TextLabel* rushDesc = nullptr;
    engine::TextField* tierInputField = nullptr;
    engine::Button* selectTier = nullptr;
    engine::TextField* localCountInputField = nullptr;
    engine::Button* selectLocalCount = nullptr;
    engine::TextLabel* localCountDesc = nullptr;
    engine::Button* claimAllButton = nullptr;
    engine::Button* resetAllButton = nullptr;
    engine::Button* resetButton = nullptr;
    engine::Subscription dataSetChoices, logLevelChoices;
};

}  // namespace tools
