/*
 * Checks the notices a player gets when the account cannot be used: the outage text made from a
 * 503 and its retry time, and the alerts for a ban and a deletion. Each alert is a task, so the
 * tests run the frame loop to let it appear, be answered or give up.
 */
#include "support/account_fixture.h"

namespace platform {
namespace {

using AccountNoticesTest = AccountTest;

TEST_F(AccountNoticesTest, TheOutageNamesItsEndInLocalTimeAndTheDevicesLanguage) {
    EXPECT_EQ(OstraneHelper::GetServiceUnavailableMessage(), "");
    time.SetTimeZone("Asia/Seoul");
    // retryAfter is in seconds, here 2 h 5 min. The expected 23:05 therefore means a start at
    // 21:00 in Seoul, which is 12:00 UTC.
    servers.SetFault("ostrane", {.status = 503, .retryAfter = 2 * 3600 + 5 * 60});
    StartAccount();
    const std::pair<const char*, const char*> cases[] = {
        {"nl", "The server is under maintenance.\nPlease try again after Mar 1, 11:05 PM."},
        {"de", "Der Server wird gerade gewartet.\nBitte versuche es nach 1. Mar 23:05 erneut."},
        {"ko", "서버 점검 중입니다.\n3/1 23:05 이후에 다시 시도해주세요."},
        {"zh-TW", "伺服器正在維護中。\n請於 3/1 23:05 之後重試。"}};
    for (const auto& [language, message] : cases) {
        phone.device.facts.language = language;
        EXPECT_EQ(OstraneHelper::GetServiceUnavailableMessage(), message);
    }
}

TEST_F(AccountNoticesTest, ASecondAlertWaitsItsTurn) {
    const engine::Task<> first = OstraneHelper::ShowLoginBanAlert(),
                         second = OstraneHelper::ShowAccountDeletedAlert();
    for (const char* title : {"Account Banned", "Account Deleted"}) {
        ASSERT_TRUE(phone.screens.Top());
        EXPECT_EQ(phone.screens.Top()->title, title);
        EXPECT_FALSE(second.IsDone());
        phone.screens.Press("Quit Game");
        loop.RunFor(0.1);
    }
    EXPECT_TRUE(first.IsDone() && second.IsDone());
}

TEST_F(AccountNoticesTest, WhatFollowsAnAlertHappensAlsoWhenThePhoneNeverShowsIt) {
    for (const engine::PhoneFault fault : {engine::PhoneFault::Error, engine::PhoneFault::Silence}) {
        phone.dialogs.SetFault(fault);
        const engine::Task<> notice = OstraneHelper::ShowLoginBanAlert();
        // A silent phone sends no answer, so the task has to end by a time limit of its own,
        // within these 11 seconds.
        loop.RunFor(11);
        EXPECT_TRUE(notice.IsDone());
    }
}

}  // namespace
}  // namespace platform
