/*
 * Throws random requests at both managers and checks after each round that they have recovered.
 * Act draws one request; Interfere, reached from hooks and callbacks, may draw another in the
 * midst of a change or throw. After a round the interference is switched off, the screens come to
 * rest, and locks, listeners and visible popups are compared. State carries over between rounds,
 * so a leftover can still show up later.
 */
#include "screens_fixture.h"

#include <random>

namespace ui {
namespace {

// Everything that a screen can ask for, at any moment and from any hook or callback, some of which fail.
class RandomRunTest : public ScreensTest, public testing::WithParamInterface<unsigned> {
protected:
    RandomRunTest() {
        // One without any animation, whose changes run within the call.
        assets.templates.Add("Quick", R"({"NotingPopup": {}})");
        PageManager::SetTransition(std::make_shared<NotingTransition>());
        PageManager::ChangeImmediate("Home");
    }

    // The standard fixes the sequence of mt19937 and no library distribution is used, so a seed
    // gives the same numbers everywhere.
    unsigned Draw(unsigned count) { return random() % count; }

    void Interfere() {
        if (!interferes) return;
        if (Draw(5) == 0) Act();
        if (Draw(12) == 0) throw std::runtime_error("broken");
    }

    void Act() {
        const std::string popup = std::array{"A", "B", "C", "D", "Quick", "Lost"}[Draw(6)];
        const std::string page = std::array{"Home", "Play", "Nowhere"}[Draw(3)];
        const AfterClose after = Draw(3) == 0 ? AfterClose::Keep : AfterClose::Destroy;
        const auto callback = [this](const AnyValue&) { Interfere(); };
        // ShowAsync is listed twice and so comes up in 2 of 12 draws. These lambdas may refer to
        // locals because they run before Act returns; the callback can run later and captures just
        // the test.
        const std::function<void()> actions[]{
            [&] { PopupManager::Show(popup, callback); },
            [&] { PopupManager::Queue(popup, {}, callback); },
            [&] { Await(popup, PopupManager::ShowAsync(popup)); },
            [&] { Await(popup, PopupManager::ShowAsync(popup)); },
            [&] { Await(popup, PopupManager::QueueAsync(popup)); },
            [&] { PopupManager::Close({}, after); },
            [&] { PopupManager::CloseByName(popup, {}, after); },
            [&] { PopupManager::CloseImmediate(); },
            [&] { Draw(2) ? PopupManager::CloseAll({}, after) : PopupManager::CloseAllImmediate({}, after); },
            [&] { Draw(2) ? PageManager::Change(page) : PageManager::ChangeImmediate(page); },
            [&] {
                scene.Input().KeyDown("Escape");
                scene.Input().KeyUp("Escape");
            },
            [&] {
                auto* const top = PopupManager::CurrentPopup<NotingPopup>();
                if (top && Draw(4) == 0) top->Object().Destroy();
            },
        };
        actions[Draw(std::size(actions))]();
    }

    std::mt19937 random{GetParam()};
    bool interferes = true;
};

TEST_P(RandomRunTest, EndsWithNoLockHeldAndNobodyWaiting) {
    // The failures are meant.
    engine::Console::SetEnabled(false);
    onStep = [this](const std::string&) { Interfere(); };
    for (int round = 0; round < 40; ++round) {
        interferes = true;
        for (int action = 0; action < 30; ++action) {
            Act();
            // 0 to 0.3 seconds, so requests fall into the 0.2 second animations as well as after
            // them.
            loop.RunFor(Draw(7) * 0.05);
        }
        // Otherwise hooks could keep starting changes and Rest might not end.
        interferes = false;
        Rest();
        ExpectOrder();
        // Finds popups left visible that the manager has lost track of.
        for (const NotingPopup* popup : scene.Root().AllBelow<NotingPopup>(engine::Search::Active))
            EXPECT_THAT(PopupManager::GetOpenedPopups(), testing::Contains(popup));
    }
    PopupManager::CloseAll();
    Rest();
    engine::Console::SetEnabled(true);
    ExpectOrder();
    EXPECT_THAT(OpenNames(), testing::IsEmpty());
    EXPECT_EQ(callers.RunningCount(), 0);
    EXPECT_GT(std::ranges::count(steps, "A DidLeave"), 5) << "hardly anything happened";
}

// Seeds 1 to 8, as the end of Range is excluded.
INSTANTIATE_TEST_SUITE_P(Seed, RandomRunTest, testing::Range(1u, 9u));

}  // namespace
}  // namespace ui
