#pragma once

#include "ui/popup/base_popup_handler.h"

#include <vector>

namespace engine {
class Image;
class TextLabel;
}  // namespace engine

namespace game {

class BasePopupBottomBannerHandler;
struct Theme;
class ThemeTitleHolder;

// The normal one while no level runs.
const Theme& ThemeOfRunningLevel();

// A popup in the colours of its level. Its template builds on "LevelPopup".
class ThemedPopup : public ui::BasePopupHandler {
public:
    void Describe(engine::Fields& fields) override;

protected:
    using BasePopupHandler::BasePopupHandler;

    void ApplyTheme(const Theme& theme);

    ThemeTitleHolder* titleHolder = nullptr;
    BasePopupBottomBannerHandler* popupBottomBannerHandler = nullptr;  // of those that have a strip

private:
    engine::Image* popupBG = nullptr;
    engine::Image* closeButtonImage = nullptr;
    std::vector<engine::Image*> popupLongInnerBGs;
    std::vector<engine::TextLabel*> descTexts;
};

}  // namespace game
