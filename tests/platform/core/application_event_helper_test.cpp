/*
 * Checks how a change of focus reaches its listeners: in which order, after a failure, and when
 * listeners come or go meanwhile. FocusListener registers itself, and Dispatch() sends one event
 * and returns the letters that the listeners left in called.
 */
#include "platform/core/application_event_helper.h"

#include "engine/core/application.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

struct FocusListener final : IApplicationEventListener {
    FocusListener(int order, std::function<void()> action) : order(order), action(std::move(action)) {
        ApplicationEventHelper::AddListener(*this);
    }
    int CallbackOrder() const override { return order; }
    void OnApplicationFocus(bool) override { action(); }

    int order;
    std::function<void()> action;
};

class ApplicationEventHelperTest : public PlatformTest {
protected:
    ApplicationEventHelperTest() { ApplicationEventHelper::Initialize(); }

    // Taking the letters also empties called, so each result covers one event.
    std::string Dispatch() {
        engine::Application::SetFocused(true);
        return std::exchange(called, "");
    }

    std::string called;
};

TEST_F(ApplicationEventHelperTest, CallsInOrderAndStopsAtTheFirstFailureForThatEventOnly) {
    bool fails = true;
    // Registered from last to first, so "abc" can only come from CallbackOrder(). Adding middle a
    // second time must not call it twice.
    const FocusListener last(32, [&] { called += 'c'; });
    FocusListener middle(0, [&] {
        called += 'b';
        // Throws in the first event only. That event ends at "ab", and the next one reaches all
        // three.
        if (std::exchange(fails, false)) throw std::runtime_error("broken");
    });
    const FocusListener first(-1, [&] { called += 'a'; });
    ApplicationEventHelper::AddListener(middle);
    EXPECT_EQ(Dispatch(), "ab");
    EXPECT_EQ(TimesLogged("OnApplicationFocus :: End"), 0);
    EXPECT_EQ(Dispatch(), "abc");
}

TEST_F(ApplicationEventHelperTest, WhoGoesDuringADispatchIsNotCalledAndWhoComesHearsTheNext) {
    auto going = std::make_unique<FocusListener>(1, [&] { called += 'g'; });
    std::optional<FocusListener> coming;
    // Runs first, as 0 is the lowest order. It removes the listener of order 1 and adds one of
    // order 2 before their turns, and neither is called. On the second event coming is already set
    // and hears it.
    const FocusListener changing(0, [&] {
        if (!coming) coming.emplace(2, [&] { called += 'c'; });
        going.reset();
    });
    EXPECT_EQ(Dispatch(), "");
    EXPECT_EQ(Dispatch(), "c");
}

}  // namespace
}  // namespace platform
