/*
 * Runs the league from joining to the paid reward on a gallery page. The league button starts a
 * coroutine that opens a panel inside a host popup, wires the panel's core and waits for the value
 * the popup is closed with. A claim made in the ranking leads to a second panel, and the reward is
 * given after that one hands a claim back. The hosts are registered before the button, since
 * panels are opened by their name plus "Host".
 */
#include "engine/core/enum_names.h"
#include "engine/scene/scene.h"
#include "engine/scene/template_library.h"
#include "foundation/diagnostics/application_scope.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/social/league/league_button.h"
#include "game/social/league/league_popup_cores.h"
#include "game/ui/status/status_overlay.h"
#include "tools/gallery/pages.h"
#include "tools/gallery/parts.h"
#include "ui/popup/base_popup_handler.h"
#include "ui/popup/popup_manager.h"
#include "ui/toast/toast_message_system.h"

#include <fmt/format.h>

namespace tools {

using namespace engine;
using ui::PopupManager;

namespace {

using game::VantrellLeagueHelper;
using LeagueClaim = game::LeaguePopupCore::ClaimResult;

// Around one of the league's cores, which it is opened to wire. Only the core's buttons close it.
class LeagueHostPopup final : public ui::BasePopupHandler {
public:
    using Wiring = std::function<void(SceneObject& panel)>;

    LeagueHostPopup() : BasePopupHandler("LeagueHostPopup") {}

    void OnWillEnter(const ui::AnyValue& param) override {
        BasePopupHandler::OnWillEnter(param);
        // The wiring runs on the child that AddLeagueHost names Panel, so the core has its
        // callbacks from the moment the popup enters.
        param.Or<Wiring>()(*Object().Find("Panel"));
    }

private:
    bool CanEscape() const override { return false; }
};

// Wraps a panel's template in a popup: "LeaguePanel" becomes "LeaguePanelHost". Doubled braces
// come out of fmt as single ones, and the lone pair takes the panel's name.
void AddLeagueHost(TemplateLibrary& templates, const std::string& panel) {
    templates.Add(panel + "Host", fmt::format(R"({{
        "template": "BarePopup",
        "CustomScaleAnimation": {{"curtain": "Curtain", "root": "Panel", "inCurtainAlpha": 0.65}},
        "LeagueHostPopup": {{}},
        "children": [{{"name": "Panel", "template": "{}"}}]
    }})",
                                              panel));
}

// Taking a Wiring turns each caller's lambda into the type that OnWillEnter asks for.
Task<ui::AnyValue> HostLeaguePanel(const std::string& panel, LeagueHostPopup::Wiring wiring) {
    return PopupManager::ShowAsync(panel + "Host", std::move(wiring));
}

// Closes without a value, so the waiting coroutine finds no claim in its answer.
void CloseLeaguePanel() {
    PopupManager::Close();
}

// The claim becomes the popup's answer and so reaches the coroutine that awaits it.
void CloseWithLeagueClaim(const LeagueClaim& claim) {
    PopupManager::Close(claim);
}

Task<ui::AnyValue> OfferLeague() {
    return HostLeaguePanel("LeagueJoinPanel", [](SceneObject& panel) {
        auto& core = *panel.Get<game::LeagueJoinPopupCore>();
        core.OnClickCloseButton = CloseLeaguePanel;
        // Whatever the result, it's shown by name and the panel closes.
        core.OnReceiveJoinResult = [](services::vantrell::JoinResultType result) {
            ui::ToastMessageSystem::Instance().ShowMessage("Join: " + EnumName(result));
            CloseLeaguePanel();
        };
    });
}

Task<> PayLeagueClaim(services::vantrell::ReceiveRewardResult claim) {
    const ui::AnyValue confirmed = co_await HostLeaguePanel("LeagueRewardPanel", [claim](SceneObject& panel) {
        auto& core = *panel.Get<game::LeagueGainRewardPopupCore>();
        core.OnClickTap = CloseWithLeagueClaim;
        core.Setup(claim);
    });
    // Without a claim handed back from the panel, nothing is paid. What is owed is read only after
    // this point.
    if (!confirmed.Or<LeagueClaim>()) co_return;
    co_await game::RewardManager::GiveRewardsAndShowAnim(
        game::RewardParam(VantrellLeagueHelper::Reward().Owed(), VantrellLeagueHelper::Delegate::RewardSource,
                          game::RewardParam::Type::EventReward));
}

// Takes a handle, as the button may be gone by the time the popups are closed; it's tested before
// the refresh at the end.
Task<> ShowLeagueRanking(Handle<game::LeagueButton> button) {
    // So that a clock that was moved shows at once.
    VantrellLeagueHelper::ReserveUpdateCache();
    const ui::AnyValue answer = co_await HostLeaguePanel("LeaguePanel", [](SceneObject& panel) {
        auto& core = *panel.Get<game::LeaguePopupCore>();
        core.OnClickCloseButton = CloseLeaguePanel;
        core.OnClickClaimButton = CloseWithLeagueClaim;
        core.Init();
    });
    const auto claim = answer.Or<LeagueClaim>();
    // Two cases skip the payment: the ranking was closed without a claim, or the claim doesn't
    // allow its cache to be removed.
    if (claim && claim->IsAllowRemoveCacheAfterClaim()) co_await PayLeagueClaim(*claim);
    if (button) button->RefreshBackground();
}

// Submits once for each level won; a count of zero submits nothing.
void WinLeagueLevels(int count) {
    for (int level = 0; level < count; ++level)
        VantrellLeagueHelper::Submit();
}

}  // namespace

void ShowLeague(SceneObject& page) {
    RegisterComponent<LeagueHostPopup>("LeagueHostPopup");
    for (const char* panel : {"LeagueJoinPanel", "LeaguePanel", "LeagueRewardPanel"})
        AddLeagueHost(page.GetScene().Assets().templates, panel);
    AddStatusOverlay(page);
    game::StatusOverlay::ShowUpFromMainPage(nullptr, &game::HeartManager::Instance());

    auto& button = *AddTemplate(page, "LeagueButton", {0, 240}).Get<game::LeagueButton>();
    button.Object().SetName("League");
    button.ShowLeagueJoinPopup = [] { foundation::ApplicationScope().Run(OfferLeague()); };
    button.ShowLeaguePopup = [&button] { foundation::ApplicationScope().Run(ShowLeagueRanking(button)); };

    AddButtonPairs(page, -20,
                   {{"One win", [] { WinLeagueLevels(1); }}, {"Twenty wins", [] { WinLeagueLevels(20); }}});
    AddCaption(page, "Start with --server-clock +7d to end it", {0, -140});
}

}  // namespace tools
