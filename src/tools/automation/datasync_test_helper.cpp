/*
 * Carries out the steps that a test script asks for: it reads the state of sync and login, starts
 * sign-in or connect sequences, and answers the sign-in dialog. Sequences are coroutines handed to
 * the application scope, so a script learns only that one was started and has to ask for the state
 * afterwards. Two flags in a singleton let each kind of sequence run once.
 */
#include "tools/automation/datasync_test_helper.h"

#include "engine/core/console.h"
#include "engine/core/frame_loop.h"
#include "engine/device/desktop/desktop_phone.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "ui/page/page_manager.h"
#include "ui/popup/popup_manager.h"

#include <cstdlib>
#include <stdexcept>
#include <utility>

#include <fmt/format.h>

namespace tools {

using engine::Task;
using platform::OstraneHelper;
using platform::ResolveDataConflictResult;
using platform::imprinta::DataObjects;
using platform::imprinta::ImprintaHelper;

namespace {

constexpr double secondsAfterSequence = 1;

// The flags belong to the kind of sequence, not to the provider: after a Facebook sign-in has
// started, one for Apple only writes a note. Nothing here sets them back.
struct StartedSequences : foundation::Singleton<StartedSequences> {
    bool hasSocialLoginCalled = false;
    bool hasConnectCalled = false;
};

void Note(std::string_view line) {
    engine::Console::Write(engine::ConsoleEntry::Log, line);
}

}  // namespace

bool DummyDataConflictResolver::IsReadyToResolve() const {
    // A conflict waits until a page is there and neither pages nor popups are changing.
    return ui::PageManager::CurrentPage() && !ui::PageManager::IsChanging() &&
           !ui::PopupManager::IsChanging();
}

Task<ResolveDataConflictResult> DummyDataConflictResolver::Execute(std::string, DataObjects, std::string,
                                                                   DataObjects) {
    Note("-----------[Ostrane] select server data immediately");
    co_return ResolveDataConflictResult::SelectServer;
}

void DatasyncTestHelper::Idle() {
    Note("DatasyncTestHelper Constructor");
}

bool DatasyncTestHelper::IsSyncInitialized() {
    return ImprintaHelper::IsSyncInitialized();
}

bool DatasyncTestHelper::IsSocialLoggedIn() {
    return OstraneHelper::IsSocialLoggedIn();
}

bool DatasyncTestHelper::CheckImprintaInit() {
    Note("CheckImprintaInit is not supported in this build : return false");
    return false;
}

bool DatasyncTestHelper::SetDummyDataConflictResolver() {
    ImprintaHelper::SetDataConflictResolver(std::make_shared<DummyDataConflictResolver>());
    return true;
}

void DatasyncTestHelper::SendToken() {
    // An unset variable and an empty one are treated alike. The error names the variable and never
    // its content.
    const char* const token = std::getenv(tokenVariable);
    if (!token || !*token) throw std::runtime_error(fmt::format("{} holds no token", tokenVariable));
    if (!engine::DesktopPhone::Required().socialLogin.AnswerDialog(engine::Secret(token)))
        throw std::runtime_error("no sign-in dialog waits for a token");
}

void DatasyncTestHelper::ResetAutomationConnection() {
    Note("ResetAutomationConnection");
}

bool DatasyncTestHelper::Start(Task<> sequence) {
    // The result of true says only that the sequence was handed over; a later failure does not
    // reach the caller.
    foundation::ApplicationScope().Run(std::move(sequence));
    return true;
}

Task<> DatasyncTestHelper::SocialLogin(TYPE type) {
    // The flag is set before the first await, so a second start finds it even while the first
    // sequence is still running.
    if (std::exchange(StartedSequences::Instance().hasSocialLoginCalled, true))
        co_return Note("-------------- hasSocialLoginCalled");
    co_await OstraneHelper::SocialLogin(type);
    co_await engine::Delay(secondsAfterSequence);
}

Task<> DatasyncTestHelper::ConnectAsync(TYPE type) {
    if (std::exchange(StartedSequences::Instance().hasConnectCalled, true))
        co_return Note("----------- hasConnectCalled");
    // Passes on a successful login result without signing in itself, so a script that needs a real
    // login has to run SocialLogin first.
    co_await ImprintaHelper::SyncWithSocialLoginResult(platform::LoginResult::Success, type);
    co_await engine::Delay(secondsAfterSequence);
}

}  // namespace tools
