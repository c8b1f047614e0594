#include "platform/account/service/backend.h"
#include "support/account_fixture.h"

namespace platform::ostrane {
namespace {

using AccountBackendTest = AccountTest;

TEST_F(AccountBackendTest, EachKindOfReplyHasItsCodeAndNoneReachesTheLog) {
    StartAccount();
    struct Case {
        const char* fault;
        ErrorCode error;
        const char* message;
    };
    const Case cases[] = {
        {"down", ErrorCode::NetworkError, ""},
        {"status=401,body=Invalid authentication credentials hunter2", ErrorCode::NetworkError, "401"},
        {"body=", ErrorCode::NetworkError, "result is empty"},
        {R"(body={"accessToken":"hunter2)", ErrorCode::DeserializeFailed, "json is invalid"},
        {R"(body={"accessToken":hunter2})", ErrorCode::DeserializeFailed, "column"},
        {R"(body={"accessToken":["hunter2"]})", ErrorCode::DeserializeFailed, "accessToken"},
        {"body={}", ErrorCode::ServerError, ""},
        {R"(body={"result":"Success","reason":"why"})", ErrorCode::ServerError, "why"},
        {"status=503,body=Invalid authentication credentials", ErrorCode::ServiceUnavailable,
         "service unavailable"},
    };
    for (const auto& [fault, error, message] : cases) {
        servers.SetFault("ostrane", backend::Fault::Parse(fault));
        const Result<LoginResponse> login = Await(Backend::Login({"u", engine::Secret("hunter2")}));
        EXPECT_EQ(login.error, error) << fault;
        EXPECT_THAT(login.message, testing::HasSubstr(message));
        EXPECT_EQ(login.data.has_value(), error == ErrorCode::ServerError);
    }
    EXPECT_TRUE(OstraneHelper::IsReady());
    EXPECT_EQ(TimesLogged("hunter2"), 0);
}

TEST_F(AccountBackendTest, ARefusedTokenExpiresTheSessionOnceAndForTheRun) {
    StartAccount();
    int expiries = 0;
    const engine::Subscription hearing = OstraneHelper::OnSessionExpired().Add([&] { ++expiries; });
    accounts.Obey("expire player-1");
    for (int call = 0; call < 2; ++call)
        EXPECT_EQ(Await(Backend::DeleteId(OstraneHelper::AccessToken())).error, ErrorCode::SessionExpired);
    Await(OstraneHelper::ManualInitAsync());
    EXPECT_FALSE(Await(OstraneHelper::WaitReady()));
    EXPECT_EQ(expiries, 1);
}

TEST_F(AccountBackendTest, ACallNeedsTheTokenOfItsOwnAccount) {
    StartAccount();
    EXPECT_EQ(Await(Backend::DeleteId({})).error, ErrorCode::InvalidInput);
    EXPECT_EQ(Await(Backend::DeleteId(engine::Secret(accounts.Create().accessToken))).error,
              ErrorCode::SessionExpired);
}

}  // namespace
}  // namespace platform::ostrane
