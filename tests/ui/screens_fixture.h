#pragma once

#include "engine/audio/audio.h"
#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "engine/core/tasks/task_scope.h"
#include "engine/motion/motion.h"
#include "engine/scene/scene.h"
#include "foundation/diagnostics/singleton.h"
#include "ui/lock/escape_button_handler.h"
#include "ui/page/page_manager.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"

#include <gmock/gmock.h>

namespace ui {

// A scene with the popups "A" to "D", which take 0.2 s to open and to close, and the pages "Home" and "Play".
// Each of their steps is noted, as "A WillEnter", and runs `onStep`.
class ScreensTest : public testing::Test {
public:
    void Note(const std::string& screen, const std::string& step);

protected:
    ScreensTest();
    ~ScreensTest() override { onStep = nullptr; }

    // Until nothing changes any more.
    void Rest();
    void Open(const std::string& popup);
    void Tap(engine::Vec2 place);
    void PressBack();
    // Waits for the popup in a task, which notes its answer, a text: "A -> yes", "A -> none".
    void Await(const std::string& popup, engine::Task<AnyValue> shown);
    std::vector<std::string> OpenNames() const;
    // Nothing is locked, and the back key's stack is the page and the open popups.
    void ExpectOrder();

    std::vector<std::string> steps, answers, console;
    std::function<void(const std::string& step)> onStep;

    engine::Subscription listening = engine::Console::Listen(
        [this](engine::ConsoleEntry, std::string_view text) { console.emplace_back(text); });
    engine::FrameLoop loop{engine::MakeVirtualClock(0.05)};
    engine::VirtualTime time{engine::Moment(std::chrono::year(2024) / 5 / 6, std::chrono::hours(12))};
    engine::Preferences preferences;
    engine::Audio audio{engine::Resources::Root() / "sounds"};
    engine::Motion motion{engine::Resources::Root()};
    engine::SceneAssets assets{engine::Resources::Root()};
    foundation::SingletonsEnd singletonsEnd;
    engine::Scene scene{assets};
    engine::TaskScope callers{"callers"};
};

class NotingPopup final : public BasePopupHandler {
public:
    NotingPopup() : BasePopupHandler("NotingPopup") {}

    void OnWillEnter(const AnyValue& param) override;
    void OnDidEnter(const AnyValue& param) override;
    void OnWillLeave() override;
    void OnDidLeave() override;
    void Show() override;
    void Hide() override;
    AnyValue DefaultCloseParam() const override { return "back"; }
    void Describe(engine::Fields& fields) override;

private:
    bool AutoSetSortingOrder() const override { return sortsItself; }

    bool sortsItself = true;
};

// Takes 0.2 s each way.
class NotingTransition final : public IPageTransition {
public:
    engine::Task<> TransitionIn(IPageHandler& entering) override;
    engine::Task<> TransitionOut(IPageHandler& leaving) override;
};

}  // namespace ui
