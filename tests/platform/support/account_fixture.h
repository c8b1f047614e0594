#pragma once

#include "backend/services/account_service.h"
#include "platform/account/ostrane_helper.h"
#include "support/platform_fixture.h"

namespace platform {

// For what needs an account. The first that the back end makes is "player-1".
class AccountTest : public PlatformTest {
protected:
    using TYPE = LoginBridge::TYPE;

    // The account's start, to its end: the first creates one, and after a Restart it logs in.
    void StartAccount() { Await(OstraneHelper::InitAsync()); }

    backend::AccountService& accounts = servers.Get<backend::AccountService>();
};

}  // namespace platform
