/*
 * Builds a gallery page on which a tester runs the account flows by hand. ShowAccount adds an
 * AccountExhibit to the page and ties each button to one of its coroutines. Most of these wait for
 * OstraneHelper, the others post an order to the control service. All leave their result in the
 * one string answer, which a readout at the bottom shows, while the readouts at the top ask
 * OstraneHelper for the current account and network.
 */
#include "engine/core/enum_names.h"
#include "engine/scene/scene_object.h"
#include "platform/account/ostrane_helper.h"
#include "platform/http/service_address.h"
#include "platform/http/web_request_helper.h"
#include "platform/ump/facebook_initializer.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;

namespace {

using platform::OstraneHelper;

// Starts the account's flows as the game's screens do, and gives the back end a tester's orders.
class AccountExhibit final : public Component {
public:
    Task<> SignIn(OstraneHelper::TYPE type) {
        // Written before the wait, so that the readout shows the sign-in under way until the
        // result replaces it.
        answer = "signing in";
        answer = EnumName(co_await OstraneHelper::SocialLogin(type));
    }
    Task<> SignOut() {
        co_await OstraneHelper::SocialLogout();
        answer = "signed out";
    }
    Task<> Unlink() {
        answer = co_await OstraneHelper::DisconnectSocialLogin() ? "unlinked" : "not unlinked";
    }
    Task<> ListFriends() {
        std::vector<std::string> names;
        for (const std::string& entry : co_await OstraneHelper::GetFriends()) {
            // Only entries that begin with the label count, and the label is cut off: "name : abc"
            // is listed as "abc".
            if (constexpr std::string_view label = "name : "; entry.starts_with(label))
                names.push_back(entry.substr(label.size()));
        }
        answer = names.empty() ? "no friends" : fmt::format("{}", fmt::join(names, ", "));
    }
    Task<> Connect() {
        // Starts the connection only from the disconnected state. In any other state it just waits
        // for the outcome.
        if (OstraneHelper::CurrentState() == platform::LoginState::Disconnected)
            co_await OstraneHelper::ManualInitAsync();
        answer = co_await OstraneHelper::WaitReady() ? "ready" : "not ready";
        // The answer is set first, so it can already be read while the alert is up.
        if (OstraneHelper::IsServiceUnavailable()) co_await OstraneHelper::ShowServiceUnavailableAlert();
    }
    Task<> DeleteAccount() {
        const foundation::ErrorReason deletion = co_await OstraneHelper::DeleteUser();
        answer = deletion.isOk ? "deleted: start again" : "not deleted";
    }
    // Both strings are taken by value: the callers pass temporaries, which are gone once the
    // coroutine has been suspended.
    Task<> Order(std::string path, std::string order) {
        const auto [error, reply] = co_await platform::WebRequestHelper::Post(
            platform::ServiceUrl("control", path), order, 5, std::nullopt);
        answer = error.IsFailure() ? "the order has failed" : "the server has obeyed";
    }
    // No coroutine itself: it builds the text at once and hands on the task of Order, so verb need
    // not outlive the call. The account is the one signed in at the press.
    Task<> OrderForAccount(const std::string& verb) {
        return Order("/account", verb + " " + OstraneHelper::UserId().value_or(""));
    }

    // Shared by all flows. If two run at once, the one that writes last is the one shown.
    std::string answer = "no answer yet";
};

}  // namespace

void ShowAccount(SceneObject& page) {
    using enum OstraneHelper::TYPE;
    platform::FacebookInitializer::Initialize();
    auto& exhibit = page.Add<AccountExhibit>();
    // Makes a button's handler from a member coroutine. The flow and its arguments are copied,
    // because the press comes after ShowAccount has returned; the exhibit is held by reference, as
    // it belongs to the page. Each press starts a new routine.
    const auto running = [&](auto flow, auto... arguments) {
        return [=, &exhibit] { exhibit.StartRoutine((exhibit.*flow)(arguments...)); };
    };
    AddReadout(page, {0, 460}, [] {
        return OstraneHelper::UserId().value_or("no account") + ": " +
               EnumName(OstraneHelper::CurrentState());
    });
    AddReadout(page, {0, 400}, [] { return "network: " + EnumName(OstraneHelper::LoggedInType()); });
    AddSprite(page, "icon_network_friends", {-270, 425});
    AddSprite(page, "icon_network_phone", {270, 425});
    AddButtonPairs(
        page, 240,
        {{"Facebook", running(&AccountExhibit::SignIn, FACEBOOK)},
         {"Google", running(&AccountExhibit::SignIn, GOOGLE)},
         {"Sign out", running(&AccountExhibit::SignOut)},
         {"Unlink", running(&AccountExhibit::Unlink)},
         {"Friends", running(&AccountExhibit::ListFriends)},
         {"Connect", running(&AccountExhibit::Connect)},
         {"Delete", running(&AccountExhibit::DeleteAccount)},
         {"Ban", running(&AccountExhibit::OrderForAccount, "ban")},
         {"Expire token", running(&AccountExhibit::OrderForAccount, "expire")},
         {"Outage", running(&AccountExhibit::Order, "/fault", "ostrane:status=503,retryAfter=120,times=1")}});
    AddReadout(page, {0, -340}, [&exhibit] { return exhibit.answer; });
    AddCaption(page, "A ban or a deletion shows at the next start", {0, -440});
}

}  // namespace tools
