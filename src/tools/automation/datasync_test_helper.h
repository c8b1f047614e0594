#pragma once

#include "engine/core/tasks/task.h"
#include "platform/account/login_bridge.h"
#include "platform/cloud_save/data_conflict_resolver.h"

namespace tools {

// Keeps the server's copy at once, so that no conflict waits for a screen.
class DummyDataConflictResolver final : public platform::imprinta::IDataConflictResolver {
public:
    bool IsReadyToResolve() const override;
    engine::Task<platform::ResolveDataConflictResult> Execute(std::string, platform::imprinta::DataObjects,
                                                              std::string,
                                                              platform::imprinta::DataObjects) override;
};

// What a script that tests the cloud save calls from outside. Those that sign in or connect only start their
// sequence and answer true; each of the two sequences works once in a run, also when it fails.
class DatasyncTestHelper {
public:
    using TYPE = platform::LoginBridge::TYPE;

    // The environment variable that holds the token for SendToken: a secret stays out of the assets.
    static constexpr const char* tokenVariable = "BLAST_TEST_ACCESS_TOKEN";

    static void Idle();
    static bool IsSyncInitialized();
    static bool IsSocialLoggedIn();
    static bool CheckImprintaInit();
    static bool SetDummyDataConflictResolver();

    static bool ConnectImprintaOnFacebook() { return Start(ConnectAsync(TYPE::FACEBOOK)); }
    static bool ConnectImprintaOnApple() { return Start(ConnectAsync(TYPE::APPLE)); }
    static bool StartToConnectImprintaOnEditor() { return ConnectImprintaOnFacebook(); }
    static bool SocialLoginFacebook() { return Start(SocialLogin(TYPE::FACEBOOK)); }
    static bool SocialLoginApple() { return Start(SocialLogin(TYPE::APPLE)); }
    // Answers the open sign-in dialog. Throws without one, and without a token.
    static void SendToken();

    // Scripts call these too, but they change nothing.
    static bool DisconnectImprintaFromFacebook() { return Start(DisonnectAsync(TYPE::FACEBOOK)); }
    static bool DisconnectImprintaFromApple() { return Start(DisonnectAsync(TYPE::APPLE)); }
    static void ResetAutomationConnection();
    static void ClickScreenPoint(float /*x*/, float /*y*/) {}

private:
    static bool Start(engine::Task<> sequence);
    static engine::Task<> SocialLogin(TYPE type);
    static engine::Task<> ConnectAsync(TYPE type);
    static engine::Task<> DisonnectAsync(TYPE) { return {}; }
};

}  // namespace tools
