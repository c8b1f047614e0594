/*
 * Records purchases on the pivrel server and checks the totals that come back, for one account and
 * for the accounts sharing a social id. Launch begins a new run and brings up help, platform,
 * login and account in that order. Requests about the player then wait for a data sync to end
 * well, which tests report through EndSync. Purchases that couldn't be delivered are stored in
 * preferences and sent later, so the totals have to hold across restarts and failures.
 */
#include "platform/player_record/pivrel_helper.h"

#include "platform/cloud_save/imprinta_helper.h"
#include "platform/help/help.h"
#include "platform/player_record/backend.h"
#include "platform/profile/profile.h"
#include "support/account_fixture.h"
#include "support/instant_bridge.h"

namespace platform::pivrel {
namespace {

class PivrelHelperTest : public AccountTest {
protected:
    PivrelHelperTest() { Launch(); }

    void Launch() {
        Restart();
        Profile::KeepLocalLogOn();
        Help::BeforeSceneLoad();
        StartPlatform();
        PivrelHelper::AfterAssembliesLoaded();
        // The bridge must be there before the account starts and before SignIn uses it.
        OstraneHelper::AddLoginBridge(std::make_unique<InstantBridge>());
        StartAccount();
    }
    // Stands in for the cloud save by raising its event directly; the second of running lets the
    // work that follows it finish.
    void EndSync(SyncResult result, ResolveDataConflictResult choice = ResolveDataConflictResult::None) {
        imprinta::ImprintaHelper::OnCompleteDataSync().Call(result, choice);
        loop.RunFor(1);
    }
    void SignIn() {
        EXPECT_EQ(Await(OstraneHelper::SocialLogin(TYPE::GOOGLE)), LoginResult::Success);
        loop.RunFor(1);
    }
    // The flag is only visible from outside in the data handed to the help desk, so the help page
    // is opened and closed again to read it.
    void ExpectPayerFlag(const char* value) {
        Help::ShowHelp();
        phone.screens.PressBack();
        EXPECT_THAT(phone.helpDesk.Metadata(), testing::Contains(testing::Pair("pivrel_pu", value)));
    }
};

TEST_F(PivrelHelperTest, APurchaseWaitsForASyncThatSucceedsAndMakesAPayerForGood) {
    EndSync(SyncResult::Success);
    ExpectPayerFlag("false");
    Launch();
    // Neither a failed sync nor a successful one whose conflict ended in an error releases the
    // purchase.
    EndSync(SyncResult::Fail);
    EndSync(SyncResult::Success, ResolveDataConflictResult::Error);
    Await(PivrelHelper::UpdatePurchase("coin1000", "0.99"));
    // The wait is bounded: after 15 logged rounds UpdatePurchase returns, and the server has still
    // seen only one request over both runs.
    EXPECT_EQ(TimesLogged("Pivrel :: WaitUntilReady : wait .."), 15);
    EXPECT_EQ(servers.Requests("pivrel").size(), 1);

    Launch();
    EndSync(SyncResult::Success);
    ExpectPayerFlag("true");
    // The sum is there without a new purchase, so the one held back in the previous run was stored
    // and sent after this sync.
    EXPECT_FLOAT_EQ(Await(PivrelHelper::GetData()).value().purchaseSum, 0.99f);
}

TEST_F(PivrelHelperTest, EachPurchaseIsCountedOnceWhateverTheLineDoes) {
    // Three failures with different risks: the server can't be reached, it refuses, or it counts
    // the purchase while the answer is lost. In the last case simply sending again would count it
    // twice.
    for (const char* fault : {"down,times=3", "path=/user/UpdatePurchase,status=500,times=2",
                              // It arrives, and its answer doesn't.
                              "path=/user/UpdatePurchase,cut,times=1"}) {
        Launch();
        EndSync(SyncResult::Success);
        // The totals grow from case to case, so each case compares with its own beginning.
        const auto before = Await(PivrelHelper::GetData());
        servers.SetFault("pivrel", backend::Fault::Parse(fault));
        // Neither task is awaited, so the second purchase is made while the first is still being
        // retried.
        std::ignore = PivrelHelper::UpdatePurchase("coin1000", "1");
        std::ignore = PivrelHelper::UpdatePurchase("bundle", "2");
        loop.RunFor(60);
        const PivrelData after = Await(PivrelHelper::GetData()).value();
        // Two purchases of 1 and 2 must add exactly 2 to the count and 3 to the sum.
        EXPECT_EQ(after.purchaseCount, before->purchaseCount + 2) << fault;
        EXPECT_EQ(after.purchaseSum, before->purchaseSum + 3) << fault;
    }
    // Nothing may stay owed after delivery, or the next run would send it again.
    EXPECT_FALSE(preferences.HasKey("PIVREL_OWED_PURCHASES"));
}

TEST_F(PivrelHelperTest, TheAccountsOfOneSocialIdAreCountedTogether) {
    EndSync(SyncResult::Success);
    SignIn();
    const PivrelData figures{.isRich = true, .purchaseCount = 3, .purchaseSum = 2};
    // Sets the first account's figures directly on the server, so the later sums start from known
    // numbers.
    Await(Backend::Replace(OstraneHelper::AccessToken(), {PivrelHelper::RepoId(), figures}));
    EXPECT_TRUE(Await(OstraneHelper::DisconnectSocialLogin()));

    // Empty preferences make the next launch look like a new install, which therefore gets a new
    // account, player-2.
    preferences.DeleteAll();
    Launch();
    EXPECT_EQ(Await(Backend::Create(OstraneHelper::AccessToken())).value().user.value().userId, "player-2");
    EndSync(SyncResult::Success);
    SignIn();
    EndSync(SyncResult::Success);
    ExpectPayerFlag("true");
    Await(PivrelHelper::UpdatePurchase("bundle", "1.5"));
    const PivrelData merged = Await(PivrelHelper::GetData()).value();
    // The first account's 3 purchases worth 2 join the second's one worth 1.5, giving 4 and 3.5.
    // Disconnecting the first account earlier didn't take its share away.
    EXPECT_EQ(std::tie(merged.userId, merged.isRich, merged.purchaseCount, merged.purchaseSum),
              std::tuple("player-2", true, 4, 3.5f));
    EXPECT_EQ(merged.lastPurchaseItem, "bundle");
}

TEST_F(PivrelHelperTest, OnlyHeWhoIsSignedInLearnsAndChangesWhatAPersonHasPaid) {
    EndSync(SyncResult::Success);
    SignIn();
    Await(PivrelHelper::UpdatePurchase("coin1000", "0.99"));
    EXPECT_FLOAT_EQ(Await(PivrelHelper::GetGlobalData()).value().at("purchaseSum"), 0.99f);
    // The social id must not appear in the log.
    EXPECT_EQ(TimesLogged("\"ada\""), 0);

    const auto stranger = accounts.Create();
    // Goes straight to the server with the stranger's own valid token, while the body names the
    // social id of somebody else.
    const auto ask = [&](const char* path) {
        const engine::HttpHeaders proof{{"userId", stranger.userId},
                                        {"Authorization", "Bearer " + stranger.accessToken}};
        return servers
            .Handle({"pivrel", "POST", path, "", proof,
                     R"({"repoId":"blast","socialId":"ada","purchaseItem":"x","purchaseSum":"-1e300"})"})
            .reply;
    };
    EXPECT_EQ(ask("/user/ReadAll").status, 403);
    EXPECT_EQ(ask("/user/UpdateSocial").status, 403);
    // This is accepted, but it counts for the stranger's own account only: the sum for "ada" is
    // still 0.99 at the end.
    EXPECT_EQ(ask("/user/UpdatePurchase").status, 200);
    EXPECT_THAT(ask("/user/Read").body, testing::Not(testing::HasSubstr("player-1")));
    EXPECT_FLOAT_EQ(Await(PivrelHelper::GetGlobalData()).value().at("purchaseSum"), 0.99f);
}

TEST_F(PivrelHelperTest, ABadReplyGivesNothingAndSaysWhy) {
    EndSync(SyncResult::Success);
    // Four ways a reply can be unusable: a field of the wrong type, data of another player, valid
    // JSON of the wrong shape, and text that isn't JSON. Each has its own message, so the log
    // tells them apart.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"result": "success", "user": [{"userId": "player-1", "createdAt": null}]})",
         "createdAt: expected"},
        {R"({"result": "success", "user": [{"userId": "another"}]})", "could not found my data"},
        {"[]", " ::fail deserialize : "},
        {"Invalid authentication credentials", "Session Expired !!"}};
    for (const auto& [body, logged] : cases) {
        servers.SetFault("pivrel", {.body = body});
        // Clearing the log first makes the count of 1 belong to this case alone.
        console.clear();
        EXPECT_FALSE(Await(PivrelHelper::GetData())) << body;
        EXPECT_EQ(TimesLogged(logged), 1) << body;
    }
}

}  // namespace
}  // namespace platform::pivrel
