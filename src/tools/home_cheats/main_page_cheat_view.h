#pragma once

#include "tools/panel/form_view.h"
#include "tools/panel/view_creator.h"

#include <string>

namespace tools {

class MainPageTinkerdeckViewCreator final : public ITinkerdeckViewCreator {
public:
    std::string GetTabTitle() const override { return "Main Page"; }
    std::string GetTemplateName() const override { return "MainPageCheatView"; }
};

// The tab on which a tester sets lives, coins, the level and the season pass. It keeps nothing but what is
// being typed.
class MainPageCheatView final : public FormView {
public:
    void WhenEnabled() override { RefreshPass(); }

private:
    void DrawControls(const Form& form) override;
    void AddPlayer(const Form& form);
    void AddFlags(const Form& row) const;
    void AddPass(const Form& form);

    void SelectLevel() const;
    void RefreshPass();

    std::string level, tier, localCount;
};

}  // namespace tools
