/*
 * Runs the helper against a simulated server to see when the store of one device and the account's
 * record on the server replace or complete each other. TakeNewDevice stands for a fresh phone of
 * the same account, Save sets values and gives the upload time, and EndSync reports the outcome of
 * a cloud save, which decides on upload or download. What came of it is read from the device, the
 * server or the last request.
 */
#include "platform/common_db/common_db_helper.h"

#include "platform/common_db/backend.h"
#include "platform/common_db/common_db_prefs.h"
#include "support/account_fixture.h"

namespace platform::common_db {
namespace {

using Choice = ResolveDataConflictResult;
using Ints = std::map<std::string, int>;

class CommonDBHelperTest : public AccountTest {
protected:
    CommonDBHelperTest() { TakeNewDevice(); }

    // The login is written after the wipe and before StartAccount, so that the empty device signs
    // in to the same account.
    void TakeNewDevice() {
        Restart();
        preferences.DeleteAll();
        preferences.SetString("OSTRANE_LOGIN_INFO",
                              R"({"userId": "player-1", "password": ")" + account.password + "\"}");
        CommonDBHelper::AfterAssembliesLoaded();
        StartAccount();
    }
    void Save(const Ints& values) {
        for (const auto& [key, value] : values)
            CommonDBPrefs::SetInt(key, value);
        CommonDBPrefs::Save();
        loop.RunFor(1);
    }
    void EndSync(Choice choice, SyncResult result = SyncResult::Success) {
        CommonDBHelper::OnCompleteDataSync(result, choice);
        loop.RunFor(1);
    }

    static Ints OnDevice() { return *CommonDBPrefs::DataSet().IntData(); }
    Ints OnServer() { return *Await(Backend::Read(account.accessToken)).value().common.value().intDataMap; }
    // Takes the newest request to the server for an update, so it must be called before OnServer
    // or another read.
    Ints LastSent() const {
        return *engine::FromJsonText<UpdateRequest>(servers.Requests("commondb").back().body).intDataMap;
    }

    // Initialised before the constructor's body, which already needs the password.
    const backend::AccountService::Credentials account = accounts.Create();
};

TEST_F(CommonDBHelperTest, TwoDevicesOfOneAccountShareARecord) {
    CommonDBPrefs::SetString("name", "Éclair");
    Save({{"a", 1}, {"b", 1}});
    Save({{"b", 2}});
    EXPECT_EQ(LastSent(), (Ints{{"b", 2}}));

    TakeNewDevice();
    CommonDBHelper::OnCompleteInitOstrane(DataSync::Allowed);
    // Init alone doesn't open the store while a cloud save may still choose the other side; the
    // end of the sync does.
    EXPECT_FALSE(CommonDBPrefs::IsReady());
    EndSync(Choice::None);
    EXPECT_EQ(OnDevice(), (Ints{{"a", 1}, {"b", 2}}));
    EXPECT_EQ(CommonDBPrefs::GetString("name", ""), "Éclair");
    EXPECT_TRUE(
        Await(Backend::Create(accounts.Create().accessToken)).value().common.value().intDataMap->empty());
}

TEST_F(CommonDBHelperTest, AfterAnyFailedUpdateTheNextSaveSendsThoseKeysAgain) {
    const backend::Fault faults[] = {
        {.down = true}, {.body = R"({"result": "fail"})"}, {.body = "plain text"}};
    for (const backend::Fault& fault : faults) {
        servers.SetFault("commondb", fault);
        Save({{"a", 1}});
        servers.ClearFaults();
        // A failed upload leaves a marked as unsent, so this one carries both.
        Save({{"b", 2}});
        EXPECT_EQ(LastSent(), (Ints{{"a", 1}, {"b", 2}})) << fault.body.value_or("");
    }
    // After a success nothing is marked, and the empty save still sends a request.
    Save({});
    EXPECT_EQ(LastSent(), Ints());
}

TEST_F(CommonDBHelperTest, ARefusedKeyExpiresTheSessionAndNothingMoreIsSent) {
    accounts.ExpireTokens(account.userId);
    Save({{"a", 1}});
    Save({{"b", 2}});
    EXPECT_EQ(OstraneHelper::CurrentState(), LoginState::SessionExpired);
    EXPECT_EQ(servers.Requests("commondb").size(), 1u);
}

TEST_F(CommonDBHelperTest, AnUpdateThatFailsAfterTheRecordWasLoadedAgainMarksTheNewOne) {
    servers.SetFault("commondb", {.silent = true, .times = 1});
    Save({{"a", 1}});
    CommonDBHelper::OnCompleteInitOstrane(DataSync::Allowed);
    // Long enough for the unanswered request to fail, by which time the record it came from has
    // been replaced by a loaded one.
    loop.RunFor(16);
    Save({});
    EXPECT_EQ(OnServer(), (Ints{{"a", 1}}));
}

TEST_F(CommonDBHelperTest, EachOutcomeOfACloudSyncUploadsDownloadsOrDoesNothing) {
    const Ints device{{"device", 1}}, server{{"server", 2}};
    // No choice or the server's downloads; the client's uploads and replaces the whole record. An
    // error, a failure or a sync that isn't allowed leaves both sides alone.
    const struct {
        SyncResult result;
        Choice choice;
        Ints onDevice, onServer;
    } cases[] = {{SyncResult::Success, Choice::None, server, server},
                 {SyncResult::Success, Choice::SelectServer, server, server},
                 {SyncResult::Success, Choice::SelectClient, device, device},
                 {SyncResult::Success, Choice::Error, device, server},
                 {SyncResult::Fail, Choice::SelectClient, device, server},
                 {SyncResult::NotAllowed, Choice::None, device, server}};
    for (const auto& [result, choice, onDevice, onServer] : cases) {
        SCOPED_TRACE(engine::EnumName(result) + " " + engine::EnumName(choice));
        TakeNewDevice();
        Await(Backend::Replace(account.accessToken, {{std::make_shared<Ints>(server)}}));
        // Set but not saved, so that this alone sends nothing before the outcome is known.
        CommonDBPrefs::SetInt("device", 1);
        EndSync(choice, result);
        EXPECT_EQ(OnDevice(), onDevice);
        EXPECT_EQ(OnServer(), onServer);
        EXPECT_TRUE(CommonDBPrefs::IsReady());
    }
}

TEST_F(CommonDBHelperTest, WithoutACloudSaveTheStoredCopyIsUploadedAndTheStoreIsReadyEvenIfThatFails) {
    Save({{"server", 2}});
    // Online comes last because its upload has to replace the server's record, which can then be
    // read.
    for (const bool isOnline : {false, true}) {
        phone.device.SetOnline(isOnline);
        TakeNewDevice();
        // Written after TakeNewDevice, which wipes the preferences.
        preferences.SetString("CommonDBPrefs_dev", R"({"intData": {"device": 1}})");
        CommonDBHelper::OnCompleteInitOstrane(DataSync::NotAllowed);
        EXPECT_TRUE(loop.RunUntil(CommonDBPrefs::IsReady));
    }
    EXPECT_EQ(OnServer(), (Ints{{"device", 1}}));
}

TEST_F(CommonDBHelperTest, WhatWasSavedBeforeTheAccountWasReadySurvivesTheDownload) {
    Save({{"other device", 1}});
    phone.device.SetOnline(false);
    TakeNewDevice();
    Save({{"early", 2}});
    phone.device.SetOnline(true);
    Await(OstraneHelper::ManualInitAsync());
    CommonDBHelper::OnCompleteInitOstrane(DataSync::Allowed);

    // The first end of sync can't upload early, so it must not download over it either. The second
    // gets through and joins both records.
    servers.SetFault("commondb", {.status = 500, .path = "/Update", .times = 1});
    EndSync(Choice::None);
    EXPECT_EQ(OnDevice(), (Ints{{"early", 2}}));
    EndSync(Choice::None);
    EXPECT_EQ(OnDevice(), (Ints{{"early", 2}, {"other device", 1}}));
    EXPECT_EQ(OnServer(), OnDevice());
}

TEST_F(CommonDBHelperTest, WithoutASectionTheStoreNeverBecomesReady) {
    Restart();
    ConfigManager::SetConfig(engine::FromJsonText<Config>(R"({"configs": {"staging": {}}})"));
    CommonDBHelper::OnCompleteInitOstrane(DataSync::NotAllowed);
    EndSync(Choice::None);
    EXPECT_FALSE(CommonDBPrefs::IsReady());
}

}  // namespace
}  // namespace platform::common_db
