/*
 * Checks how PopupManager opens, stacks, queues and closes popups, and that their openers are
 * released. Popups A to D animate for 0.2 seconds each way, so a Show or Close without a Rest
 * after it usually leaves a change running, which several tests use to interfere. Hooks and events
 * are noted in the order of their calls, and awaited popups leave their answer, with none for an
 * empty one. ExpectOrder catches locks and key listeners left behind.
 */
#include "engine/scene/scene_loader.h"
#include "screens_fixture.h"
#include "ui/popup/popup_memory_policy.h"
#include "ui/screen/screen_events.h"

namespace ui {
namespace {

using namespace engine;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using PopupManagerTest = ScreensTest;

TEST_F(PopupManagerTest, APopupGoesThroughItsStepsAndAnswersItsOpener) {
    const Subscription events[]{PopupEvent::OnWillEnter([this] { Note("event", "1"); }),
                                PopupEvent::OnDidEnter([this] { Note("event", "2"); }),
                                PopupEvent::OnWillLeave([this] { Note("event", "3"); }),
                                PopupEvent::OnDidLeave([this] { Note("event", "4"); }),
                                ScreenTools::Listen([this](IHandler&, ScreenTools::Action action) {
                                    Note("tools", action == ScreenTools::Action::Attach ? "on" : "off");
                                })};
    PopupManager::Show("A", "!",
                       [this](const AnyValue& answer) { Note("answer", answer.Or<std::string>()); });
    Rest();
    const Handle<NotingPopup> popup = PopupManager::CurrentPopup<NotingPopup>();
    PopupManager::Close("yes");
    Rest();
    // The popup's own hook comes before the event of the same step, and the opener hears its
    // answer last, after Hide.
    EXPECT_THAT(steps, ElementsAre("A Show", "A WillEnter!", "event 1", "tools on", "A In", "A DidEnter!",
                                   "event 2", "tools off", "A WillLeave", "event 3", "A Out", "A DidLeave",
                                   "event 4", "A Hide", "answer yes"));
    EXPECT_FALSE(popup);
    EXPECT_FALSE(PopupManager::Contains("A"));
    ExpectOrder();
}

TEST_F(PopupManagerTest, ATypedShowGivesTheDefaultForAnyOtherType) {
    enum class Choice { None, One };
    // Nothing is converted: true and 7.0 give 0, although C++ itself would turn them into an int.
    const std::pair<AnyValue, int> cases[]{{7, 7}, {true, 0}, {Choice::One, 0}, {7.0, 0}, {{}, 0}};
    for (const auto& [answer, expected] : cases) {
        Task<int> shown = PopupManager::ShowAsync<int>("A");
        Rest();
        PopupManager::CloseImmediate(answer);
        EXPECT_EQ(shown.Result(), expected);
    }
}

TEST_F(PopupManagerTest, WhoeverWaitsForAPopupThatNeverOpensGoesOn) {
    assets.templates.Add("NoHandler", "{}");
    // A is opening from here until Rest. Both requests for B are refused: the awaited one is
    // answered at once, the callback is dropped, and the early Close leaves A alone.
    Await("A", PopupManager::ShowAsync("A"));
    Await("B", PopupManager::ShowAsync("B"));
    PopupManager::Show("B", [](const AnyValue&) { ADD_FAILURE() << "a refused popup has closed"; });
    PopupManager::Close("too early");
    Rest();
    Await("A again", PopupManager::ShowAsync("A"));
    Await("Lost", PopupManager::QueueAsync("Lost"));
    Await("NoHandler", PopupManager::ShowAsync("NoHandler"));
    // C waits behind A, but the immediate close doesn't let it follow; it gets an empty answer and
    // stays shut.
    Await("C", PopupManager::QueueAsync("C"));
    PopupManager::CloseImmediate("now");
    Rest();
    EXPECT_THAT(answers, ElementsAre("B -> none", "A again -> none", "Lost -> none", "NoHandler -> none",
                                     "A -> now", "C -> none"));
    for (const char* text : {"Popup IsChanging", "Target Popup is Active Already.", "req.asset == null",
                             "NoHandler not have component: ui::IPopupHandler",
                             "LoadOrCreatePopup: PopupHandler == null", "POPUP NOT EXIST: Lost"})
        EXPECT_THAT(console, Contains(HasSubstr(text)));
    EXPECT_THAT(OpenNames(), IsEmpty());
}

TEST_F(PopupManagerTest, QueuedPopupsFollowTheOneThatWasOnTopEachWithItsOwnAnswer) {
    Open("A");
    for (const char* name : {"B", "C"})
        Await(name, PopupManager::QueueAsync(name));
    // B and C were queued while A was on top, so closing D leads back to A, and B waits until A
    // itself closes.
    Open("D");
    for (const char* next : {"A", "B", "C"}) {
        PopupManager::Close(std::string("before ") + next);
        Rest();
        EXPECT_THAT(OpenNames(), ElementsAre(next));
    }
    EXPECT_THAT(answers, ElementsAre("D -> before A", "A -> before B", "B -> before C"));
}

TEST_F(PopupManagerTest, WhatACloseCallbackShowsComesBeforeTheQueueAndIsNotDestroyed) {
    // The callback asks for A while A is being closed. The new showing has to win over both the
    // destruction that belongs to the close and the queued B.
    PopupManager::Show("A", [](const AnyValue&) { PopupManager::Show("A"); });
    PopupManager::Queue("B");
    Rest();
    PopupManager::Close();
    Rest();
    EXPECT_THAT(OpenNames(), ElementsAre("A"));
    EXPECT_TRUE(PopupManager::Contains("A"));

    // Also when it is asked for while its follower opens.
    onStep = [this](const std::string& step) {
        if (step == "B In") Await("A", PopupManager::QueueAsync("A"));
    };
    for (const char* next : {"B", "A"}) {
        PopupManager::Close();
        Rest();
        EXPECT_THAT(OpenNames(), ElementsAre(next));
    }
}

TEST_F(PopupManagerTest, OneThatIsToCloseWaitsForItsTurnAndMeansOnlyThisShowing) {
    Await("A", PopupManager::ShowAsync("A"));
    // A is still opening here, so the request waits until it has opened and then closes it.
    PopupManager::CloseWhenOnTop(*PopupManager::CurrentPopup(), "opened");
    Rest();
    Open("B");
    const IPopupHandler& covered = *PopupManager::CurrentPopup();
    Open("C");
    PopupManager::CloseWhenOnTop(covered, "uncovered");
    Rest();
    EXPECT_THAT(OpenNames(), ElementsAre("B", "C"));
    PopupManager::Close("read");
    Rest();
    EXPECT_THAT(answers, ElementsAre("A -> opened", "C -> read", "B -> uncovered"));

    Open("A");
    const IPopupHandler& kept = *PopupManager::CurrentPopup();
    Open("B");
    PopupManager::CloseWhenOnTop(kept);
    // The object is kept and used again for the next A, so a request remembered by object alone
    // would close that one too.
    PopupManager::CloseAllImmediate({}, AfterClose::Keep);
    Open("A");
    EXPECT_THAT(OpenNames(), ElementsAre("A"));
    ExpectOrder();
}

TEST_F(PopupManagerTest, CloseAllAlsoOpensAndClosesTheQueued) {
    Open("A");
    Open("B");
    Await("C", PopupManager::QueueAsync("C"));
    PopupManager::CloseAll("v");
    Rest();
    // C was queued while B was on top, so it comes up between B and A and closes with the same
    // value.
    EXPECT_THAT(answers, ElementsAre("B -> v", "C -> v", "A -> v"));
    EXPECT_EQ(PopupManager::GetPopupCount(), 0);
}

TEST_F(PopupManagerTest, NothingFollowsAPopupThatClosesUnanswered) {
    bool isGoingOn = false;
    // The coroutine reaches its captures through this lambda object, which therefore has to live
    // until the coroutine ends.
    const auto follow = [&]() -> Task<> {
        co_await PopupManager::ShowAsync<bool>("A");
        isGoingOn = true;
    };
    const Task<> following = follow();
    Rest();
    Open("B");
    // The waiting coroutine is ended without running what follows its co_await, so it is done and
    // yet the flag stays false.
    PopupManager::CloseAll(Unanswered());
    Rest();
    EXPECT_THAT(OpenNames(), IsEmpty());
    EXPECT_TRUE(following.IsDone());
    EXPECT_FALSE(isGoingOn);
}

TEST_F(PopupManagerTest, ClosingALowerPopupLeavesTheBackKeyWithTheTopOne) {
    Open("A");
    Open("B");
    PopupManager::CloseByName("A", "by name");
    Rest();
    ExpectOrder();
    PressBack();
    Rest();
    EXPECT_THAT(answers, ElementsAre("A -> by name", "B -> back"));
}

TEST_F(PopupManagerTest, AFailureAtAnyStepLeavesNothingLocked) {
    for (const char* failing :
         {"Show", "WillEnter", "In", "DidEnter", "WillLeave", "Out", "DidLeave", "Hide"}) {
        SCOPED_TRACE(failing);
        // Hooks fail in a plain call, In and Out inside an awaited animation task, so both ways of
        // passing on an error are covered.
        onStep = [failing](const std::string& step) {
            if (step == std::string("A ") + failing) throw std::runtime_error("broken");
        };
        Open("A");
        ExpectOrder();
        PopupManager::Close();
        Rest();
        ExpectOrder();
        EXPECT_EQ(callers.RunningCount(), 0);
    }
}

TEST_F(PopupManagerTest, ClearAnswersEveryoneAlsoInTheMiddleOfAChange) {
    Open("A");
    Await("B", PopupManager::QueueAsync("B"));
    Await("C", PopupManager::ShowAsync("C"));
    const IPopupHandler& opening = *PopupManager::CurrentPopup();
    steps.clear();
    PopupManager::Clear();
    // Checked before a frame has run, so Clear must let go of the locks within the call. The
    // opening of C mustn't go on afterwards: no DidEnter follows.
    ExpectOrder();
    Rest();
    EXPECT_THAT(answers, ElementsAre("A -> none", "B -> none", "C -> none"));
    EXPECT_THAT(steps, ElementsAre("C WillLeave", "C DidLeave"));
    EXPECT_TRUE(opening.IsActivePopup());
    ExpectOrder();
}

TEST_F(PopupManagerTest, PopupsThatGoWithTheirSceneReleaseTheirOpeners) {
    assets.templates.Add("Shop",
                         R"({"PopupParent": {}, "children": [{"name": "Placed", "template": "Slow"}]})");
    assets.templates.Add("Empty", "{}");
    scene.Loader().Load("Shop");
    PopupManager::SetMemoryPolicy(
        std::make_shared<PopupInstantiatePolicy>(PopupInstantiatePolicy::Parent::Existing));
    Open("Placed");
    // Placed belongs to the scene and has no template of that name, so if this close destroyed it,
    // it couldn't be opened again.
    PopupManager::Close("kept");
    Rest();
    EXPECT_TRUE(PopupManager::Contains("Placed"));

    Open("Placed");
    Await("A", PopupManager::ShowAsync("A"));
    // The scene goes while A is opening above Placed, and both openers have to be released.
    scene.Loader().Load("Empty");
    Rest();
    EXPECT_THAT(answers, ElementsAre("Placed -> kept", "Placed -> none", "A -> none"));
    EXPECT_EQ(PopupManager::GetPopupCount(), 0);
    Open("A");
    EXPECT_THAT(OpenNames(), ElementsAre("A"));
    ExpectOrder();
}

TEST_F(PopupManagerTest, AGlobalAnimationTakesThePlaceOfThePopupsOwn) {
    struct OnlyOpensA : IGlobalPopupAnimation {
        Task<> AnimationIn() override { return {}; }
        Task<> AnimationOut() override { return {}; }
        bool CanAnimateIn(const std::string& name) override { return name == "A"; }
        bool CanAnimateOut(const std::string&) override { return false; }
    };
    PopupManager::SetGlobalAnimation(std::make_shared<OnlyOpensA>());
    // The global task is already finished when it is returned, so the opening ends within the
    // call. Out is refused, and the popup's own animation is still running when the steps are
    // compared.
    PopupManager::Show("A");
    EXPECT_FALSE(PopupManager::IsChanging());
    PopupManager::Close();
    EXPECT_THAT(steps, ElementsAre("A Show", "A WillEnter", "A DidEnter", "A WillLeave", "A Out"));
}

}  // namespace
}  // namespace ui
