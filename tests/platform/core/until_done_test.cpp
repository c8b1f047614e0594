/*
 * Checks the repeating of work until a server has answered it: the pauses, the network's return, a
 * second request under the same name, a server's own waiting time and a change of account.
 * Attempt() builds work that notes in tries when it ran and then returns or throws what the test
 * chose. UntilDone() gets it under a name, and running the loop lets the pauses pass.
 */
#include "platform/core/until_done.h"

#include "platform/account/ostrane_base_extern.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"
#include "support/account_fixture.h"

#include <map>

namespace platform {
namespace {

using engine::Task;
using testing::ElementsAre;

class UntilDoneTest : public AccountTest {
protected:
    UntilDoneTest() { StartAccount(); }

    // Notes when it is tried, in seconds from now.
    auto Attempt(std::string name, std::function<Tried()> outcome, double lasts = 0) {
        // The start is captured when the attempt is made, not when it first runs, so waiting
        // behind other work shows up in the notes.
        return [=, this, start = loop.UnscaledTime()]() -> Task<Tried> {
            // The lambda may go before its task ends.
            auto& notes = tries[name];
            const auto end = outcome;
            // Whole seconds are enough here and hide the fractions that frames add.
            notes.push_back(static_cast<int>(loop.UnscaledTime() - start));
            co_await engine::Delay(lasts);
            co_return end();
        };
    }

    std::map<std::string, std::vector<int>> tries;
};

TEST_F(UntilDoneTest, TriesAgainAfterGrowingPausesAndAsTheNetworkReturnsButNotWhatWasAnswered) {
    int left = 3;
    // Counts 3 down to 2, 1 and 0: two tries go unanswered and the third is answered.
    const auto answersLate = [&] { return --left > 0 ? Tried::Unanswered : Tried::Answered; };
    UntilDone("late", Attempt("late", answersLate));
    UntilDone("answered", Attempt("answered", [] { return Tried::Answered; }));
    UntilDone("broken", Attempt("broken", []() -> Tried { throw std::runtime_error("no wallet"); }));
    UntilDone("never", Attempt("never", [] { return Tried::Unanswered; }));
    loop.RunFor(100);
    phone.device.SetOnline(false);
    loop.RunFor(500);
    phone.device.SetOnline(true);
    loop.RunFor(1);
    EXPECT_THAT(tries["late"], ElementsAre(0, 5, 15));
    EXPECT_THAT(tries["answered"], ElementsAre(0));
    EXPECT_THAT(tries["broken"], ElementsAre(0));
    EXPECT_EQ(TimesLogged("no wallet"), 1);
    // The pauses double: 5, 10, 20 and 40 seconds give tries at 5, 15, 35 and 75. The next would
    // be due at 155, but the phone is offline from 100 to 600 and the network's return sets it
    // off.
    EXPECT_THAT(tries["never"], ElementsAre(0, 5, 15, 35, 75, 600));
}

TEST_F(UntilDoneTest, OneOfAThingRunsAndWhoAsksAgainHasItTriedAtOnce) {
    const auto unanswered = [] { return Tried::Unanswered; };
    UntilDone("level", Attempt("first", unanswered, 1));
    UntilDone("level", Attempt("second", unanswered, 1));
    loop.RunFor(4);
    EXPECT_THAT(tries["first"], ElementsAre(0));
    // The first attempt is still running for a second, and the second waits for it to end instead
    // of running beside it.
    EXPECT_THAT(tries["second"], ElementsAre(1));
    UntilDone("level", Attempt("third", [] { return Tried::Answered; }));
    loop.RunFor(600);
    EXPECT_THAT(tries["second"], ElementsAre(1));
    // Asked for at 4 seconds, during the pause of the second, the third runs at once and takes its
    // place. Its answer ends the work under that name.
    EXPECT_THAT(tries["third"], ElementsAre(0));
}

TEST_F(UntilDoneTest, AfterAnOutageNoPhoneAsksInTheSecondThatTheServerHasNamed) {
    const std::string url = ServiceUrl("country");
    servers.SetFault("country", {.status = 503, .retryAfter = 74, .times = 1});
    const auto attempt = [url]() -> Task<Tried> {
        // Copied into the coroutine before it first waits, since the lambda that holds url may be
        // gone afterwards.
        const std::string address = url;
        const auto reply = co_await WebRequestHelper::Get(address, 5);
        co_return reply.error.IsFailure() ? Tried::Unanswered : Tried::Answered;
    };
    UntilDone("country", attempt, TriedFor::Phone, {url});
    UntilDone("another server's", Attempt("another server's", [] { return Tried::Unanswered; }));
    loop.RunFor(78);
    // A player who taps now is served.
    EXPECT_FALSE(WebRequestHelper::IsServiceUnavailable(url));
    // The server named 74 seconds. At 78 it may be asked again, but the repeated work holds back a
    // little longer and comes within the next minute. Work for another server keeps its usual
    // pauses.
    EXPECT_EQ(servers.Requests("country").size(), 1);
    loop.RunFor(60);
    EXPECT_EQ(servers.Requests("country").size(), 2);
    EXPECT_THAT(tries["another server's"], ElementsAre(0, 5, 15, 35, 75));
}

TEST_F(UntilDoneTest, WhatIsTriedForAnAccountEndsWithIt) {
    const auto unanswered = [] { return Tried::Unanswered; };
    UntilDone("gifts", Attempt("former gifts", unanswered));
    // Tied to the phone, so it goes on through the change of account. The gifts above use the
    // default and end with the former account, which leaves their name free for the new one.
    UntilDone("prices", Attempt("prices", unanswered), TriedFor::Phone);
    const auto other = accounts.Create();
    const auto login = Await(
        OstraneBaseExtern::LoginWithRequestedInfoAsync(other.userId, engine::Secret(other.password), {}));
    ASSERT_TRUE(OstraneBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(*login));
    UntilDone("gifts", Attempt("gifts", unanswered));
    loop.RunFor(20);
    EXPECT_THAT(tries["former gifts"], ElementsAre(0));
    EXPECT_THAT(tries["prices"], ElementsAre(0, 5, 15));
    EXPECT_THAT(tries["gifts"], ElementsAre(0, 5, 15));
}

}  // namespace
}  // namespace platform
