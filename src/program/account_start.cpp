/*
 * Runs OstraneHelper's own preparation first, then gives it the Facebook and Google login bridges,
 * which it owns from then on through unique_ptr.
 */
#include "program/account_start.h"

#include "platform/account/bridges/facebook_login_bridge.h"
#include "platform/account/bridges/google_login_bridge.h"
#include "platform/account/ostrane_helper.h"

namespace program {

void SetUpAccount() {
    using platform::OstraneHelper;
    OstraneHelper::AfterAssembliesLoaded();
    OstraneHelper::AddLoginBridge(std::make_unique<platform::FacebookLoginBridge>());
    OstraneHelper::AddLoginBridge(std::make_unique<platform::GoogleLoginBridge>());
}

}  // namespace program
