/*
 * Drives signing in with a social network from the dialog on the phone to the link kept at the
 * backend, with both ends simulated and their faults scripted. A sign-in looks up who owns the
 * social id (GetSocialId), then links a free id (LinkSocialId) or, if another account owns it,
 * leaves the choice to the resolver. The fixture's constructor already starts the game, so a test
 * body begins with the device logged in as "player-1". StartGame called again plays a restart with
 * the preferences kept. Tasks advance while the loop runs, through Await, RunFor or RunUntil.
 */
#include "engine/core/frame_loop.h"
#include "engine/device/desktop/accounts/network_token.h"
#include "platform/account/backend_request_header.h"
#include "platform/account/bridges/facebook_login_bridge.h"
#include "platform/account/bridges/google_login_bridge.h"
#include "platform/account/for_this_account.h"
#include "platform/account/ostrane_base_extern.h"
#include "platform/http/service_address.h"
#include "platform/rest/rest_call.h"
#include "support/account_fixture.h"

#include <nlohmann/json.hpp>

namespace platform {
namespace {

using engine::Secret;
using engine::Task;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Optional;
using testing::StartsWith;
using Choice = ResolveDuplicateLoginResult;

// Plays the part of whoever decides between the server's account and the device's own. Tests
// replace choose and followUp, which may also throw. choose runs a frame after the question and
// followUp two seconds after the choice, so a test can step in between.
struct ScriptedResolver final : IDuplicateLoginResolver {
    int ExecuteOrder() const override { return order; }
    bool IsReadyToResolve() const override { return isReady; }
    Task<Choice> Execute(std::string, Secret, std::string, Secret) override {
        co_await engine::NextFrame();
        co_return choose();
    }
    Task<bool> ProcessAfterResolve(Choice choice) override {
        // Recorded before the delay, so it holds the account the phone speaks for while the switch
        // is still pending. A value here also tells a test that the follow-up has begun.
        followedUpAs = OstraneHelper::UserId();
        co_await engine::Delay(2);
        // Choice::Error ends the expression at once, and followUp is not called for it.
        co_return (choice != Choice::Error && followUp());
    }

    int order = 100;
    bool isReady = true;
    std::function<Choice()> choose = [] { return Choice::SelectServer; };
    std::function<bool()> followUp = [] { return true; };
    std::optional<std::string> followedUpAs;
};

class SocialLoginTest : public AccountTest {
protected:
    SocialLoginTest() { StartGame(); }

    // Bridges and resolver are registered after Restart and before StartAccount, because the
    // account's start already checks a stored sign-in and may ask the resolver.
    void StartGame() {
        Restart();
        ApplicationEventHelper::Initialize();
        OstraneHelper::AddLoginBridge(std::make_unique<FacebookLoginBridge>());
        OstraneHelper::AddLoginBridge(std::make_unique<GoogleLoginBridge>());
        OstraneHelper::SetDuplicateLoginResolver(resolver);
        StartAccount();
    }
    // The 0.1 seconds let the dialog appear before its button is pressed. The task comes back
    // unfinished, so a test can change faults or let time pass before awaiting it.
    Task<LoginResult> BeginSignIn(const char* answer = "Anna Baker", TYPE type = TYPE::FACEBOOK) {
        Task<LoginResult> signIn = OstraneHelper::SocialLogin(type);
        loop.RunFor(0.1);
        phone.screens.Press(answer);
        return signIn;
    }
    LoginResult SignIn(const char* answer = "Anna Baker", TYPE type = TYPE::FACEBOOK) {
        return Await(BeginSignIn(answer, type));
    }
    // Anna belongs to "player-1", and this device is "player-2".
    void BecomeSecondDevice() {
        ASSERT_EQ(SignIn(), LoginResult::Success);
        // Without its preferences the device forgets the first account, and the next start creates
        // a new one. The backend still holds Anna's link to the old one, which is what makes the
        // following sign-in a conflict.
        preferences.DeleteAll();
        StartGame();
    }
    // Empty when there is none.
    std::string OwnerOfAnna() { return accounts.State().at("links").value("FACEBOOK 1001", ""); }
    // Three things have to agree: the user id the helper reports, the account to which the backend
    // assigns the access token, and the id found after a restart. The restart is part of the
    // check, so whatever follows works in a new session.
    void ExpectAccountAlsoAfterARestart(const std::string& userId) {
        EXPECT_EQ(OstraneHelper::UserId(), userId);
        EXPECT_EQ(accounts.AccountOfToken(OstraneHelper::AccessToken().Reveal()), userId);
        EXPECT_TRUE(OstraneHelper::IsReady());
        StartGame();
        EXPECT_EQ(OstraneHelper::UserId(), userId);
    }

    std::shared_ptr<ScriptedResolver> resolver = std::make_shared<ScriptedResolver>();
};

TEST_F(SocialLoginTest, ASignInLinksAndLastsUntilTheSignOutWhichKeepsTheLink) {
    // With the SDK started, the sign-out can end the network's own session too, which is checked
    // after the loop. ASignOutEndsEvenIfTheSdkNeverStarts covers the other case.
    phone.socialSdk.Init({});
    for (const auto& [type, key] : {std::pair{TYPE::FACEBOOK, "FB_LB_INFO"}, {TYPE::GOOGLE, "GO_LB_INFO"}}) {
        EXPECT_EQ(SignIn("Anna Baker", type), LoginResult::Success);
        const backend::Json sent = servers.Requests("ostrane").back().JsonBody();
        EXPECT_EQ(sent.at("socialType"), engine::EnumName(type));
        EXPECT_EQ(sent.at("socialId"), "1001");
        EXPECT_EQ(sent.at("previousId"), "");
        // The stored sign-in must not lie in the preferences as plain JSON, whose object would
        // begin with a brace.
        EXPECT_THAT(preferences.GetString(key), testing::Not(StartsWith("{")));
        StartGame();
        EXPECT_EQ(OstraneHelper::LoggedInType(), type);

        Await(OstraneHelper::SocialLogout());
        EXPECT_TRUE(OstraneHelper::IsReadyToSocialLogin());
        EXPECT_FALSE(preferences.HasKey(key));
    }
    EXPECT_FALSE(phone.socialLogin.IsLoggedIn());
    EXPECT_EQ(SignIn(), LoginResult::Success);
    // The sign-out kept the link, so the id already belongs to this account. The lookup settles
    // the sign-in, and no LinkSocialId follows as the last request.
    EXPECT_EQ(servers.Requests("ostrane").back().path, "/social/GetSocialId");
    EXPECT_TRUE(Await(OstraneHelper::DisconnectSocialLogin()));
    EXPECT_EQ(OwnerOfAnna(), "");
}

TEST_F(SocialLoginTest, EachFailureIsReportedOnceWithItsReason) {
    int reports = 0;
    const auto hearing = OstraneHelper::OnCompleteSocialLogin().Add([&](LoginResult, TYPE) { ++reports; });
    // Bridges are registered for Facebook and Google alone, so Apple is turned down with no dialog
    // to answer.
    EXPECT_EQ(SignIn("", TYPE::APPLE), LoginResult::NotSupportedSocial);
    EXPECT_EQ(SignIn("Cancel"), LoginResult::NativeLoginFail);
    EXPECT_EQ(SignIn("No answer", TYPE::GOOGLE), LoginResult::NativeLoginFail);
    phone.socialLogin.SetFault(engine::PhoneFault::Error);
    EXPECT_EQ(SignIn(), LoginResult::NativeLoginFail);
    phone.socialLogin.SetFault(engine::PhoneFault::None);
    // One report for each of the four attempts: Apple, the cancelled dialog, the unanswered one
    // and the failing SDK.
    EXPECT_EQ(reports, 4);

    // A fault without a path already strikes the lookup, while one with a path lets the other
    // calls through, so the fifth case gets as far as linking. In the fourth the lookup names an
    // account whose login then fails. The same 503 stands twice because the second attempt meets
    // the outage the first has left on record, and gives the shorter reason.
    const std::pair<const char*, const char*> cases[] = {
        {"down", "SocialLogin GetSocialId fail. NetworkError / "},
        {R"(body={"result":"success"})", "linkedUserId is null"},
        {R"(body={"result":"success","userId":"u"})", "linkedPassword is null"},
        {R"(path=/social/GetSocialId,body={"result":"success","userId":"u","password":"p"})",
         "SocialLogin Login fail. ServerError / "},
        {"path=/social/LinkSocialId,status=500", "SocialLogin LinkSocialId fail. NetworkError / "},
        {"status=503", "SocialLogin GetSocialId service unavailable"},
        {"status=503", "service unavailable"}};
    for (const auto& [fault, reason] : cases) {
        reports = 0;
        servers.SetFault("ostrane", backend::Fault::Parse(fault));
        SignIn();
        EXPECT_THAT(OstraneHelper::OnCompleteSocialLoginFailReason(), Optional(StartsWith(reason)));
        EXPECT_TRUE(OstraneHelper::IsReadyToSocialLogin());
        EXPECT_EQ(reports, 1);
    }
}

TEST_F(SocialLoginTest, WithoutAnAnswerInThreeSecondsItFailsAndALateOneIsIgnored) {
    for (const char* answer : {"No answer", "Late answer"}) {
        Task<LoginResult> signIn = BeginSignIn(answer);
        // Counted from the pressed answer, 2.9 seconds fall short of the limit and the 0.2 after
        // them make 3.1, which exceeds it.
        loop.RunFor(2.9);
        EXPECT_FALSE(signIn.IsDone());
        loop.RunFor(0.2);
        ASSERT_TRUE(signIn.IsDone());
        EXPECT_EQ(signIn.Result(), LoginResult::NativeLoginFail);
        // Gives the late answer time to arrive. It must not store a sign-in that has already been
        // reported as failed.
        loop.RunFor(5);
        EXPECT_FALSE(preferences.HasKey("FB_LB_INFO"));
    }
    // At 1.5 seconds the same late answer falls inside the limit and counts.
    phone.socialLogin.dialog.lateSeconds = 1.5;
    EXPECT_EQ(SignIn("Late answer"), LoginResult::Success);
}

TEST_F(SocialLoginTest, ANetworkThatStaysSilentEndsTheSignIn) {
    phone.socialLogin.SetFault(engine::PhoneFault::Silence);
    Task<LoginResult> signIn = OstraneHelper::SocialLogin(TYPE::FACEBOOK);
    // Here the SDK itself is silent, so there is no dialog to press and the sign-in must end by
    // itself within 61 seconds. The sign-in after it shows that the stalled one blocks nothing.
    loop.RunFor(61);
    ASSERT_TRUE(signIn.IsDone());
    EXPECT_EQ(signIn.Result(), LoginResult::NativeLoginFail);
    phone.socialLogin.SetFault(engine::PhoneFault::None);
    EXPECT_EQ(SignIn(), LoginResult::Success);
}

TEST_F(SocialLoginTest, FriendsComeWithTheReplyOnBothPaths) {
    const auto friends = ElementsAre("id : 1002", "name : Ben Miller", "id : 1003", "name : Chloe Sweet");
    SignIn();
    EXPECT_THAT(Await(OstraneHelper::GetFriends()), friends);
    // After the restart nobody presses a dialog, so the friends have to come by way of the stored
    // sign-in.
    StartGame();
    EXPECT_THAT(Await(OstraneHelper::GetFriends()), friends);
    phone.device.SetOnline(false);
    EXPECT_THAT(Await(OstraneHelper::GetFriends()), IsEmpty());
}

TEST_F(SocialLoginTest, APlayerWhoMustNotBeTrackedGetsTheLimitedSignIn) {
    phone.device.facts.platform = engine::RuntimePlatform::IPhone;
    EXPECT_EQ(SignIn(), LoginResult::Success);
    // ElementsAre compares the whole list in order, so a full login tried before the limited one,
    // or any further call to the SDK, fails the test.
    EXPECT_THAT(phone.socialLogin.TakeCalls(),
                ElementsAre("LogInLimited public_profile,email", "CurrentProfile"));
}

TEST_F(SocialLoginTest, TakingTheServersAccountBringsItsBansToo) {
    // A chat ban still allows logging in to the account, unlike the plain Ban in
    // ABannedAccountIsRefusedWithItsWordsAndAnotherPersonMaySignIn. It has to arrive together with
    // the account.
    accounts.Ban("player-1", RestrictionType::TeamChatBan);
    BecomeSecondDevice();
    EXPECT_FALSE(OstraneHelper::IsBanned());
    EXPECT_EQ(SignIn(), LoginResult::SuccessWithResolveDuplicateLogin);
    // Until then the phone speaks for its own account.
    EXPECT_EQ(resolver->followedUpAs, "player-2");
    EXPECT_TRUE(OstraneHelper::IsBanned());
    ExpectAccountAlsoAfterARestart("player-1");
}

TEST_F(SocialLoginTest, KeepingTheOwnAccountMovesTheLink) {
    BecomeSecondDevice();
    resolver->choose = [] { return Choice::SelectClient; };
    EXPECT_EQ(SignIn(), LoginResult::SuccessWithResolveDuplicateLogin);
    EXPECT_EQ(OwnerOfAnna(), "player-2");
    ExpectAccountAlsoAfterARestart("player-2");
}

// Whoever is asked which account to keep reads whether the other can be found again.
TEST_F(SocialLoginTest, AnAccountWhoseLinkHasMovedAwayCountsAsLinkedNoMore) {
    // Optional, so that a resolver that was never asked does not pass for the answer false.
    std::optional<bool> wasLinked;
    resolver->choose = [&] {
        wasLinked = OstraneHelper::IsLinked();
        return Choice::Error;
    };
    SignIn("Ben Miller");
    Await(OstraneHelper::SocialLogout());
    backend::Json& links = accounts.State().at("links");
    // One new account takes Anna's Facebook id and Ben's Google id, so both of the next sign-ins
    // meet another owner and ask the resolver. Ben's Facebook id 1002 still belongs to this
    // player, hence IsLinked has to stay true.
    links["FACEBOOK 1001"] = links["GOOGLE 1002"] = accounts.Create().userId;
    SignIn("Anna Baker");
    EXPECT_THAT(wasLinked, Optional(true));
    SignIn("Ben Miller", TYPE::GOOGLE);
    EXPECT_THAT(wasLinked, Optional(true));
    OstraneHelper::GetLoginBridge(TYPE::FACEBOOK)->Logout();
    // Now the id by which this account was linked has another owner as well. The lookup that finds
    // this must withdraw the remembered link before the resolver is asked.
    links["FACEBOOK 1002"] = links["FACEBOOK 1001"];
    SignIn("Ben Miller");
    EXPECT_THAT(wasLinked, Optional(false));
}

TEST_F(SocialLoginTest, ASignInThatNeverArrivedLeavesTheOtherNetworksLink) {
    SignIn();
    Await(OstraneHelper::SocialLogout());
    // The lookup gets through and only the link request stays without an answer.
    servers.SetFault("ostrane", {.silent = true, .path = "/social/LinkSocialId"});
    Task<LoginResult> signingIn = BeginSignIn("Ben Miller", TYPE::GOOGLE);
    loop.RunFor(5);
    // From here the whole service is silent, so asking whether the link was made brings nothing
    // either, and the sign-in ends as a NetworkError with its outcome unknown.
    servers.SetFault("ostrane", {.silent = true});
    EXPECT_EQ(Await(std::move(signingIn)), LoginResult::NetworkError);
    servers.ClearFaults();
    StartGame();
    EXPECT_FALSE(OstraneHelper::IsSocialLoggedIn());
    // The restart finds no owner for Ben's Google id and drops that sign-in. The Facebook link
    // made at the beginning is a separate one and must still count.
    EXPECT_TRUE(OstraneHelper::IsLinked());
}

TEST_F(SocialLoginTest, AKeptAccountStaysSignedInOnceItIsLinked) {
    BecomeSecondDevice();
    resolver->choose = [] { return Choice::SelectClient; };
    // The follow-up fails, yet the sign-in succeeds: the own account is kept and the link has
    // already moved to it, so there is nothing to go back to.
    resolver->followUp = [] { return false; };
    EXPECT_EQ(SignIn(), LoginResult::SuccessWithResolveDuplicateLogin);
    EXPECT_EQ(OwnerOfAnna(), "player-2");

    // Each wipe makes the next start create another account, "player-3" here and "player-4" in the
    // last round.
    preferences.DeleteAll();
    StartGame();
    // With "cut" the backend does the work but its answer is lost. The lookup still works, so the
    // client can find out that the link was made.
    servers.SetFault("ostrane", backend::Fault::Parse("path=/social/LinkSocialId,cut"));
    EXPECT_EQ(SignIn(), LoginResult::SuccessWithResolveDuplicateLogin);
    EXPECT_EQ(OwnerOfAnna(), "player-3");

    preferences.DeleteAll();
    StartGame();
    resolver->choose = [&] {
        // Set from inside choose, after the lookup has succeeded. From then on answers are lost,
        // so the link is made but cannot be confirmed until the next start.
        servers.SetFault("ostrane", backend::Fault::Parse("cut"));
        return Choice::SelectClient;
    };
    EXPECT_EQ(SignIn(), LoginResult::NetworkError);
    servers.ClearFaults();
    StartGame();
    EXPECT_EQ(OwnerOfAnna(), "player-4");
    EXPECT_TRUE(OstraneHelper::IsSocialLoggedIn());
}

TEST_F(SocialLoginTest, WhoOnlyKnowsTheNumberOfAPersonGetsNeitherHerAccountNorHerLink) {
    using engine::NetworkToken;
    SignIn();
    const backend::AccountService::Credentials stranger = accounts.Create();
    // Asks the backend directly, logged in as a different account, and names "player-1" as the
    // previous owner. Knowing the social id and its owner must not be enough.
    const auto ask = [&](const std::string& path, const Secret& token) {
        const backend::Json body{{"socialType", "FACEBOOK"},
                                 {"socialId", "1001"},
                                 {"socialToken", token.Reveal()},
                                 {"previousId", "player-1"}};
        return servers
            .Handle({.service = "ostrane",
                     .method = "POST",
                     .path = path,
                     .headers = {{"Authorization", "Bearer " + stranger.accessToken},
                                 {"userId", stranger.userId}},
                     .body = body.dump()})
            .reply.body;
    };
    // The tokens are an empty one, an invented one, a genuine one for another id and a genuine one
    // for the same id at the other network. The refusal must not give away the owner either.
    for (const Secret& token : {Secret(), Secret("guess"), NetworkToken::Issue("FACEBOOK", "1002"),
                                NetworkToken::Issue("GOOGLE", "1001")}) {
        for (const char* path : {"/social/GetSocialId", "/social/LinkSocialId"}) {
            EXPECT_THAT(ask(path, token), testing::AllOf(testing::HasSubstr("unproven"),
                                                         testing::Not(testing::HasSubstr("player-1"))));
        }
    }
    EXPECT_EQ(OwnerOfAnna(), "player-1");
    // The same stranger with the genuine token does get the owner, so it is the token that
    // decides.
    EXPECT_THAT(ask("/social/GetSocialId", phone.socialLogin.latestToken), testing::HasSubstr("player-1"));
    // The social id must not turn up in the log.
    EXPECT_EQ(TimesLogged("1001"), 0);
}

TEST_F(SocialLoginTest, ABannedAccountIsRefusedWithItsWordsAndAnotherPersonMaySignIn) {
    BecomeSecondDevice();
    accounts.Ban("player-1");
    Task<LoginResult> signIn = BeginSignIn();
    loop.RunFor(1);
    // The ban stops the switch before the follow-up, and the sign-in stays open until its alert
    // has been answered.
    ASSERT_TRUE(phone.screens.Top());
    EXPECT_EQ(phone.screens.Top()->title, "Account Banned");
    phone.screens.Press("OK");
    EXPECT_EQ(Await(std::move(signIn)), LoginResult::QorviLoginFail);
    EXPECT_FALSE(resolver->followedUpAs);
    EXPECT_EQ(SignIn("Ben Miller"), LoginResult::Success);
    ExpectAccountAlsoAfterARestart("player-2");
}

TEST_F(SocialLoginTest, OnlyAnAnswerSignsAPlayerOut) {
    SignIn();
    // A lost line, an error status, a lost answer, a bare failure and a body that is not JSON:
    // none of them says that the link is gone, so the stored sign-in survives each start. The path
    // confines the fault to the lookup, and the login itself works.
    for (const char* fault : {"down", "status=500", "cut", R"(body={"result":"failure"})", "body=<html>"}) {
        servers.SetFault("ostrane", backend::Fault::Parse(std::string("path=/social/GetSocialId,") + fault));
        StartGame();
        EXPECT_TRUE(OstraneHelper::IsReady()) << fault;
        EXPECT_TRUE(OstraneHelper::IsSocialLoggedIn()) << fault;
    }
    // "not found" is a statement about the link itself, and it ends the sign-in.
    servers.SetFault("ostrane",
                     backend::Fault::Parse(R"(path=/social/GetSocialId,body={"result":"not found"})"));
    StartGame();
    EXPECT_FALSE(OstraneHelper::IsSocialLoggedIn());
}

TEST_F(SocialLoginTest, AResolutionThatFailsAnywhereLeavesAccountAndLinkAsTheyWere) {
    BecomeSecondDevice();
    // The mishaps strike one after another: asking, choosing by exception and by cancellation,
    // following up, storing and linking.
    const std::function<void()> mishaps[] = {
        [&] { resolver->isReady = false; },
        [&] { resolver->choose = []() -> Choice { throw std::runtime_error("broken"); }; },
        [&] { resolver->choose = []() -> Choice { throw engine::TaskCancelled(); }; },
        [&] { resolver->followUp = [] { return false; }; },
        [&] {
            resolver->followUp = []() -> bool {
                const engine::Preferences::Batch batch;
                // The server's account is already stored when the next line throws, and inside an
                // open batch. "player-2" has to be brought back both for the running game and for
                // the next start.
                OstraneHelper::StoreServerAccount();
                throw std::runtime_error("half way");
            };
        },
        [&] {
            resolver->choose = [] { return Choice::SelectClient; };
            // "down" loses the request itself, and times=1 brings the line back afterwards. The
            // client can then learn that no link was made and report a plain failure instead of an
            // unknown outcome.
            servers.SetFault("ostrane", backend::Fault::Parse("path=/social/LinkSocialId,down,times=1"));
        }};
    // The rounds share one device, and each must leave it as found for the next. Assigning to
    // *resolver clears the previous mishap while the registered object stays the same.
    for (const auto& mishap : mishaps) {
        *resolver = {};
        mishap();
        EXPECT_EQ(SignIn(), LoginResult::QorviLoginFail);
        EXPECT_EQ(OwnerOfAnna(), "player-1");
        ExpectAccountAlsoAfterARestart("player-2");
    }
}

TEST_F(SocialLoginTest, WhatSpeaksForAnAccountEndsOnceAnotherHasTakenItsPlace) {
    BecomeSecondDevice();
    const Secret formerToken = OstraneHelper::AccessToken();
    // The delay of 1000 seconds, with a timeout of 2000, keeps the requests open for the whole
    // test, so nothing but the change of account can end them.
    servers.SetFault("hollicot", {.delay = 1000});
    const auto ask = [] {
        return PostForJson<RestResponse>({.url = ServiceUrl("hollicot", "/LoadItems"),
                                          .timeoutSec = 2000,
                                          .headers = BackendRequestHeader().Headers()});
    };
    const auto waitForThePlayer = []() -> Task<bool> {
        co_await engine::Delay(1000);
        co_return true;
    };
    auto request = ask();
    // waitForThePlayer would return true, so the false read later can come only from the second
    // argument, which ForThisAccount yields once the account has been replaced.
    Task<bool> flow = ForThisAccount(waitForThePlayer(), false);

    resolver->followUp = [] { return false; };
    EXPECT_EQ(SignIn(), LoginResult::QorviLoginFail);
    Await(OstraneHelper::SocialLogout());
    StartAccount();
    // A failed switch, a sign-out and a fresh start all leave "player-2" in place, so what was
    // begun for it must go on.
    EXPECT_FALSE(request.IsDone() || flow.IsDone());

    resolver->followUp = [] { return true; };
    Task<RestReply<RestResponse>> late;
    resolver->choose = [&] {
        OstraneHelper::BeginDuplicateLogin();
        // This request goes out in the middle of the switch, before the new account is in place,
        // and has to end just like the one sent long before.
        late = ask();
        return Choice::SelectServer;
    };
    EXPECT_EQ(SignIn(), LoginResult::SuccessWithResolveDuplicateLogin);
    for (auto* former : {&request, &late})
        EXPECT_THROW(former->Result(), engine::TaskCancelled);
    EXPECT_FALSE(flow.Result());
    auto next = ask();
    // A late answer may still report the former token as expired. That must not end the new
    // session, while the same report about the current token does.
    OstraneHelper::SetSessionExpire(formerToken);
    EXPECT_TRUE(OstraneHelper::IsReady());
    EXPECT_FALSE(next.IsDone());
    OstraneHelper::SetSessionExpire(OstraneHelper::AccessToken());
    EXPECT_EQ(OstraneHelper::CurrentState(), LoginState::SessionExpired);
}

TEST_F(SocialLoginTest, AGameThatEndsDuringTheSwitchKeepsItsOwnAccount) {
    BecomeSecondDevice();
    // The task is dropped, and the sign-in goes on without anyone holding it.
    std::ignore = BeginSignIn();
    // followedUpAs is set before the resolver's delay of two seconds, so the restart falls inside
    // the switch, before the server's account has been taken over.
    ASSERT_TRUE(loop.RunUntil([&] { return resolver->followedUpAs.has_value(); }));
    StartGame();
    EXPECT_EQ(OstraneHelper::UserId(), "player-2");
}

TEST_F(SocialLoginTest, TheStartAsksWhenTheLinkHasMovedAndNobodyIsSignedOutForIt) {
    BecomeSecondDevice();
    for (const Choice choice : {Choice::Error, Choice::SelectServer}) {
        resolver->isReady = false;
        SignIn();
        // The sign-in has just failed for want of a ready resolver. Writing the type by hand makes
        // the next start find a Facebook sign-in whose id belongs to "player-1".
        preferences.SetInt("LH_LOGGEDIN_TYPE", static_cast<int>(TYPE::FACEBOOK));
        resolver->isReady = true;
        resolver->choose = [choice] { return choice; };
        StartGame();
        EXPECT_TRUE(OstraneHelper::IsReady());
        EXPECT_TRUE(OstraneHelper::IsSocialLoggedIn());
        // Error keeps the own account and SelectServer moves to the other, but in both cases the
        // player stays signed in.
        EXPECT_EQ(OstraneHelper::UserId(), choice == Choice::Error ? "player-2" : "player-1");
    }
}

TEST_F(SocialLoginTest, ASignOutEndsEvenIfTheSdkNeverStarts) {
    SignIn();
    Await(OstraneHelper::SocialLogout());
    EXPECT_FALSE(preferences.HasKey("FB_LB_INFO"));
}

TEST_F(SocialLoginTest, ALinkWithoutAnAnswerIsAskedForUntilTheLineIsBackOrTheNextStart) {
    const auto loseLineAfterTheLink = [&] {
        // The backend records the link, but its answer would come a second later and is cut. Once
        // the owner shows up the service goes down, so the client cannot tell whether the link was
        // made.
        servers.SetFault("ostrane", backend::Fault::Parse("path=/social/LinkSocialId,delay=1,cut"));
        Task<LoginResult> signIn = BeginSignIn();
        EXPECT_TRUE(loop.RunUntil([&] { return !OwnerOfAnna().empty(); }));
        servers.SetFault("ostrane", backend::Fault::Parse("down"));
        return signIn;
    };
    Task<LoginResult> signIn = loseLineAfterTheLink();
    // The line returns while the client is still asking, and it learns of the link in time.
    loop.RunFor(4);
    servers.ClearFaults();
    EXPECT_EQ(Await(std::move(signIn)), LoginResult::Success);

    Await(OstraneHelper::DisconnectSocialLogin());
    // This time the line stays down until the asking ends. The next start finds the link and
    // confirms the sign-in.
    EXPECT_EQ(Await(loseLineAfterTheLink()), LoginResult::NetworkError);
    servers.ClearFaults();
    StartGame();
    EXPECT_TRUE(OstraneHelper::IsSocialLoggedIn());
    accounts.State()["links"].clear();
    StartGame();
    EXPECT_FALSE(OstraneHelper::IsSocialLoggedIn());
}

TEST_F(SocialLoginTest, ADeletionNeedsTheSignInAgainAndChangesNothingOnTheDevice) {
    SignIn();
    // The bridge loses its sign-in, so DeleteUser has to bring up the dialog again, and cancelling
    // that refuses the deletion.
    OstraneHelper::GetLoginBridge(TYPE::FACEBOOK)->Reset();
    Task<foundation::ErrorReason> refused = OstraneHelper::DeleteUser();
    loop.RunFor(0.1);
    phone.screens.Press("Cancel");
    EXPECT_EQ(Await(std::move(refused)).reason, "Login Failed");

    SignIn();
    EXPECT_TRUE(Await(OstraneHelper::DeleteUser()).isOk);
    EXPECT_TRUE(OstraneHelper::IsReady());
    // Its token is refused, for the account is gone.
    EXPECT_TRUE(Await(OstraneHelper::DeleteUser()).isOk);
    // The second call found the account gone and ended the login on the device, so the third has
    // nothing left to delete.
    EXPECT_EQ(Await(OstraneHelper::DeleteUser()).reason, "Not Logined");
}

TEST_F(SocialLoginTest, ADeletionWhoseAnswerIsLostIsFoundOut) {
    // The deletion request is lost but a login still works, which proves that the account exists.
    // The outcome is known, so the deletion does not stay open.
    servers.SetFault("ostrane", backend::Fault::Parse("path=/DeleteId,down"));
    EXPECT_FALSE(Await(OstraneHelper::DeleteUser()).isOk);
    EXPECT_FALSE(OstraneHelper::IsDeletionOpen());
    // It had to log in anew, which ends the former token.
    EXPECT_EQ(accounts.AccountOfToken(OstraneHelper::AccessToken().Reveal()), "player-1");
    // Now the login fails as well. Nobody can tell whether the account still exists, and the
    // deletion stays open.
    servers.SetFault("ostrane", backend::Fault::Parse("down"));
    EXPECT_FALSE(Await(OstraneHelper::DeleteUser()).isOk);
    EXPECT_TRUE(OstraneHelper::IsDeletionOpen());
    // In an outage nothing has happened, and nobody is kept waiting for more.
    servers.SetFault("ostrane", backend::Fault::Parse("status=503,retryAfter=60"));
    const double before = loop.Time();
    EXPECT_FALSE(Await(OstraneHelper::DeleteUser()).isOk);
    EXPECT_FALSE(OstraneHelper::IsDeletionOpen());
    EXPECT_LT(loop.Time() - before, 1);
    // Waits out the 60 seconds named by the 503, so that the next call meets the cut answer and
    // not the remembered outage. The account is then found to be gone, which counts as a success.
    loop.RunFor(60);
    servers.SetFault("ostrane", backend::Fault::Parse("path=/DeleteId,cut"));
    EXPECT_TRUE(Await(OstraneHelper::DeleteUser()).isOk);
}

TEST_F(SocialLoginTest, AToolMovesTheDeviceToAnotherAccountAndItsCancellationEndsOnlyTheWait) {
    const auto other = accounts.Create();
    const auto login =
        Await(OstraneBaseExtern::LoginWithRequestedInfoAsync(other.userId, Secret(other.password), {}));
    ASSERT_TRUE(login);
    // With its third field empty the login info is refused, and the device keeps "player-1".
    EXPECT_FALSE(
        OstraneBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo({login->userId, login->password, {}}));
    EXPECT_EQ(OstraneBaseExtern::GetCurrentLoginInfo()->userId, "player-1");
    EXPECT_TRUE(OstraneBaseExtern::ReplaceCurrentUserInfoWithRequestedInfo(*login));

    // Signs in at the network alone, so the account is not linked by this step.
    OstraneHelper::GetLoginBridge(TYPE::FACEBOOK)->Login({});
    loop.RunFor(0.1);
    phone.screens.Press("Anna Baker");
    loop.RunFor(1);
    engine::CancellationSource source;
    Task<bool> linking = OstraneBaseExtern::LinkSocialInfoToServerAsync("FACEBOOK", "1001", source.Token());
    // Cancelling makes the caller's wait end with false, but the link request goes on and has
    // reached the backend a second later.
    source.Cancel();
    EXPECT_FALSE(Await(std::move(linking)));
    loop.RunFor(1);
    EXPECT_EQ(OwnerOfAnna(), "player-2");
    ExpectAccountAlsoAfterARestart("player-2");
}

}  // namespace
}  // namespace platform
