#include "engine/motion/tween.h"

#include "engine/core/tasks/task_scope.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::DoubleNear;
using testing::ElementsAre;

class TweenTest : public testing::Test {
protected:
    FrameLoop loop{MakeVirtualClock(0.1)};
    Tweens tweens;
    double x = 0;
    std::vector<std::string> log;

    Tween MoveX(double end, double seconds) {
        return TweenTo([this] { return x; }, [this](double value) { x = value; }, end, seconds)
            .SetEase(Ease::Linear);
    }
    std::function<void()> Note(std::string entry) {
        return [this, entry] { log.push_back(entry); };
    }
    std::vector<double> Frames(int count) {
        std::vector<double> seen;
        for (int i = 0; i < count; ++i) {
            loop.RunFrame();
            seen.push_back(x);
        }
        return seen;
    }
    static auto Near(std::vector<double> values) {
        return testing::Pointwise(DoubleNear(1e-6), std::move(values));
    }
};

TEST_F(TweenTest, ReadsItsStartWhenItFirstRuns) {
    MoveX(5, 0.4).OnComplete(Note("there"));
    x = 1;
    EXPECT_THAT(Frames(4), Near({2, 3, 4, 5}));
    EXPECT_THAT(log, ElementsAre("there"));
    EXPECT_EQ(tweens.RunningCount(), 0);
}

TEST_F(TweenTest, TheLaterOfTwoWins) {
    MoveX(100, 0.4);
    MoveX(4, 0.2);
    Frames(1);
    EXPECT_THAT(Frames(1), Near({4}));
}

TEST_F(TweenTest, WaitsForItsDelayAndSwingsToAndFro) {
    MoveX(2, 0.2).SetDelay(0.1).SetLoops(3, LoopType::Yoyo);
    EXPECT_THAT(Frames(8), Near({0, 1, 2, 1, 0, 1, 2, 2}));
    x = 0;
    Tween endless = MoveX(2, 0.2).SetLoops(endlessly);
    EXPECT_THAT(Frames(5), Near({1, 0, 1, 0, 1}));
    endless.Complete();
    EXPECT_EQ(x, 2);
    EXPECT_FALSE(endless.IsActive());
}

TEST_F(TweenTest, FollowsScaledTimeUnlessTold) {
    loop.SetTimeScale(0);
    MoveX(2, 0.2);
    double y = 0;
    TweenNumber(0, 2, 0.2, [&](double value) { y = value; }).SetUnscaled();
    Frames(2);
    EXPECT_EQ(x, 0);
    EXPECT_EQ(y, 2);
}

// The order in which a board's pieces grow, fly, settle and report.
TEST_F(TweenTest, SequenceKeepsItsTimes) {
    Sequence sequence;
    sequence.Append(MoveX(2, 0.2))
        .AppendCallback(Note("turn"))
        .AppendInterval(0.1)
        .Append(MoveX(0, 0.2).OnComplete(Note("back")))
        .Join(TweenNumber(0, 1, 0.1, [](double) {}).OnComplete(Note("joined")))
        .InsertCallback(0.1, Note("inserted"))
        .OnComplete(Note("end"));
    EXPECT_THAT(Frames(6), Near({1, 2, 2, 1, 0, 0}));
    EXPECT_THAT(log, ElementsAre("inserted", "turn", "joined", "back", "end"));
}

TEST_F(TweenTest, SequenceReadsEachStartInItsTurnAlsoInOneLongFrame) {
    FrameLoop slow(MakeVirtualClock(0.33));
    Tweens slowTweens;
    Sequence sequence;
    sequence.Append(MoveX(4, 0.1))
        .Append(TweenAlong([this] { return x; }, [this](double value) { x = value; },
                           [](double start) { return [start](double part) { return start + part; }; }, 0.1));
    slow.RunFrame();
    EXPECT_NEAR(x, 5, 1e-9);
}

TEST_F(TweenTest, SequenceRepeatsAndGoesBack) {
    Sequence again;
    again.Append(MoveX(1, 0.1)).Append(MoveX(3, 0.1)).AppendCallback(Note("round")).SetLoops(2);
    EXPECT_THAT(Frames(4), Near({1, 0, 1, 3}));
    EXPECT_EQ(log.size(), 2u);

    x = 0;
    Sequence swing;
    swing.Append(MoveX(1, 0.1)).Append(MoveX(3, 0.1)).SetLoops(endlessly, LoopType::Yoyo);
    EXPECT_THAT(Frames(6), Near({1, 3, 1, 0, 1, 3}));
}

TEST_F(TweenTest, EmptySequenceEndsAtTheNextUpdate) {
    Sequence sequence;
    sequence.OnComplete(Note("done"));
    EXPECT_TRUE(log.empty());
    loop.RunFrame();
    EXPECT_THAT(log, ElementsAre("done"));
}

TEST_F(TweenTest, KillStopsAndCompleteJumpsByNameAndByTarget) {
    MoveX(4, 0.4).SetId(7).OnComplete(Note("killed"));
    Frames(1);
    EXPECT_TRUE(Tweens::IsRunning(7));
    Tweens::Kill(7);
    EXPECT_THAT(Frames(1), Near({1}));

    MoveX(4, 0.4).SetId("pulse").OnComplete(Note("completed"));
    Tweens::Complete("pulse");
    EXPECT_EQ(x, 4);
    Sequence sequence;
    sequence.Append(MoveX(9, 0.4)).AppendCallback(Note("silent")).SetId("pulse");
    Tweens::Complete("pulse", Callbacks::Skip);
    EXPECT_EQ(x, 9);
    EXPECT_THAT(log, ElementsAre("completed"));
}

TEST_F(TweenTest, CallbacksMayEndAndStartTweensAndFail) {
    Tween other;
    MoveX(1, 0.1).OnComplete([&] {
        other.Kill();
        for (int i = 0; i < 100; ++i)
            MoveX(7, 0.1);
    });
    other = TweenNumber(0, 1, 0.1, [](double) {}).OnComplete(Note("never"));
    Sequence failing;
    failing.AppendCallback([] { throw std::runtime_error("no such tile"); }).AppendCallback(Note("goes on"));
    EXPECT_THAT(Frames(2), Near({1, 7}));
    EXPECT_THAT(log, ElementsAre("goes on"));
}

TEST_F(TweenTest, TaskGoesOnWhenItsTweenEndsInAnyWay) {
    TaskScope scope("test");
    const auto wait = [](Tween tween, std::function<void()> then) -> Task<> {
        co_await tween;
        then();
    };
    scope.Run(wait(MoveX(1, 0.1), Note("completed")));
    Tween killed = MoveX(1, 5);
    scope.Run(wait(killed, Note("killed")));
    scope.Run(wait(Tween(), Note("none")));
    EXPECT_THAT(log, ElementsAre("none"));
    Frames(2);
    EXPECT_THAT(log, ElementsAre("none", "completed"));
    killed.Kill();
    Frames(1);
    EXPECT_THAT(log, ElementsAre("none", "completed", "killed"));
}

enum class Form { LeaveRunning, Complete, Stop };

Task<> AwaitIn(Form form, Tween tween, CancellationToken token, std::function<void()> then) {
    if (form == Form::LeaveRunning) co_await tween.OrLeaveRunning(token);
    if (form == Form::Complete) co_await tween.OrComplete(token);
    if (form == Form::Stop) co_await tween.OrStop(token);
    then();
}

TEST_F(TweenTest, CancelledWaitsEndWithoutErrorInThreeForms) {
    struct Case {
        Form form;
        double xWhenCancelled, xLater;
        std::vector<std::string> log;
    };
    for (const Case& expected :
         {Case{Form::LeaveRunning, 1, 2, {"went on"}}, Case{Form::Complete, 4, 4, {"arrived", "went on"}},
          Case{Form::Stop, 1, 1, {"went on"}}}) {
        x = 0;
        log.clear();
        CancellationSource source;
        TaskScope scope("test");
        Tween tween = MoveX(4, 0.4).OnComplete(Note("arrived"));
        scope.Run(AwaitIn(expected.form, tween, source.Token(), Note("went on")));
        Frames(1);
        source.Cancel();
        EXPECT_NEAR(x, expected.xWhenCancelled, 1e-9);
        EXPECT_EQ(log, expected.log);
        EXPECT_THAT(Frames(1), Near({expected.xLater}));
        tween.Kill();
    }
}

TEST_F(TweenTest, SequenceLendsItsEase) {
    Sequence sequence;
    sequence.Append(TweenNumber(0, 1, 0.2, [this](double value) { x = value; })).SetEase(Ease::OutBack, 10);
    EXPECT_GT(Frames(1).front(), 2);
}

TEST(EaseTest, EveryEaseRunsFromStartToEnd) {
    for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
        const Easing easing(static_cast<Ease>(i));
        EXPECT_NEAR(easing.At(0), 0, 1e-3) << i;
        EXPECT_NEAR(easing.At(1), 1, 1e-9) << i;
        EXPECT_NEAR(easing.At(0.5 - 1e-7), easing.At(0.5 + 1e-7), 1e-3) << i;
    }
    EXPECT_NEAR(Easing(Ease::OutQuad).At(0.5), 0.75, 1e-9);
    EXPECT_LT(Easing(Ease::InBack).At(0.3), 0);
    EXPECT_GT(Easing(Ease::OutBack, 10).At(0.5), Easing(Ease::OutBack).At(0.5));
    EXPECT_EQ(EaseFromName("InOutBack"), Ease::InOutBack);
    EXPECT_EQ(EaseFromName("inoutback"), std::nullopt);
}

TEST(CurveTest, PassesThroughItsKeysWithTheirSlopes) {
    const Curve curve({{0, 0, 0, 0}, {0.2, 0.15, 0.95, 0.95}, {0.7, 0.85, 1.1, 1.1}, {1, 1, 0, 0}});
    EXPECT_EQ(curve.At(-1), 0);
    EXPECT_NEAR(curve.At(0.2), 0.15, 1e-9);
    EXPECT_NEAR(curve.At(0.7), 0.85, 1e-9);
    EXPECT_EQ(curve.At(2), 1);
    EXPECT_NEAR((curve.At(0.7001) - curve.At(0.6999)) / 0.0002, 1.1, 1e-3);
}

TEST_F(TweenTest, ACallbackThatCompletesItsOwnTweenIsCalledOnce) {
    const auto finish = [] { Tweens::Complete("run"); };
    MoveX(1, 0.1).SetId("run").OnComplete([&] {
        log.push_back("there");
        finish();
    });
    loop.RunFrame();
    MoveX(5, 1).SetId("run").OnUpdate(finish).OnComplete(Note("early"));
    EXPECT_THAT(Frames(1), Near({5}));
    EXPECT_THAT(log, ElementsAre("there", "early"));
}

}  // namespace
}  // namespace engine
