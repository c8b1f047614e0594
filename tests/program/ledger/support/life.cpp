/*
 * Plays the game to orders that come as lines of JSON, and answers each with a line that tells how
 * the game then stands. LiveInPhone reads the orders and hands them to one Life. For each of them
 * Obey brings the game up to the order's time, adds markers, carries the deed out and looks.
 * Events and wins gather between two looks and are handed over by the next, so an answer that is
 * lost takes them with it. The process leaves by _exit and runs no destructors.
 */
#include "backend/backend.h"
#include "backend/services/control_center_service.h"
#include "backend/services/gift_service.h"
#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/core/file_replacements.h"
#include "engine/core/iso_date.h"
#include "engine/core/preferences.h"
#include "engine/device/desktop/desktop_phone.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/extensions/date_text.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/store/tillward_instance.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/shop/store/store_data.h"
#include "game/meta/shop/store/store_system.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/startup/init_login_helper.h"
#include "platform/account/account_state.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "services/competition/vantrell_helper.h"
#include "services/team/team_db_controller.h"
#include "support/lasting_goods.h"
#include "support/patient_player.h"
#include "support/servers.h"
#include "ui/popup/popup_manager.h"

#include <csignal>

#include <fmt/format.h>
#include <unistd.h>

namespace program::ledger {
namespace {

using foundation::ApplicationScope;
using game::Wallet;
using platform::OstraneHelper;

// The sight's isAsked is true for this popup alone, while IsAsked also takes in the one that
// confirms the choice.
constexpr const char* conflictPopup = "DataSyncConflictPopup";
// Nothing else pays so many coins.
constexpr int racePrize = 500;

// One run of the game, and the hand that plays it.
class Life {
public:
    // The arguments must hold --data with a folder after it. The player's constructor runs the
    // function given to it, which fills other members of this object.
    Life(const std::vector<std::string>& arguments, const Json& markers)
        : servers(std::filesystem::path(*std::next(std::ranges::find(arguments, "--data"))) / "backend"),
          // What is owed is paid before the first page.
          player(arguments, [&](Program& program) {
              // The markers go in at once, since whatever is paid at the start already uses them.
              lasting.emplace([&program] { return program.Time().TrueNow(); }).Supply(markers);
              FollowPrizes();
          }) {
        // The question is the ledger's to answer, and no popup is to ask him for his name.
        player.copyToTake.clear();
        auto& teams = services::team::TeamDBController::Instance();
        if (!teams.IsMyUserExist()) teams.GetTroupel()->SetMyUserName("Ann");
    }

    // Once the game has ended by itself.
    Json End() {
        // There is no game left to look at, so this holds no goods and nothing of what is left.
        // AuditTime still writes the events and, seeing "off", leaves out the comparison.
        return {{"off", "it has ended"},
                {"user", OstraneHelper::UserId().value_or("")},
                {"events", lasting->Events()}};
    }

    // A DriveError becomes the sight's trouble, and the look follows all the same: whatever had
    // been done by then shows in the goods, the events and the wins.
    Json Obey(const Json& order) {
        std::string trouble;
        try {
            CatchUp(order.at("at"), order.at("sleeps"));
            lasting->Supply(order.value("markers", Json::array()));
            // IsAsked sees only the popup on top, so one that is just opening or closing gets a
            // moment to finish.
            player.WaitUntil([] { return !ui::PopupManager::IsChanging(); }, 2);
            // Other orders go through, above all "press", by which the question is answered.
            if (IsAsked() && IsPlay(order.at("do").get<std::string>())) throw DriveError("he is being asked");
            Carry(order);
        } catch (const DriveError& error) {
            trouble = error.what();
        }
        Json sight = Look();
        if (!trouble.empty()) sight["trouble"] = trouble;
        return sight;
    }

private:
    // For which he has to be free.
    static bool IsPlay(std::string_view deed) {
        constexpr std::string_view play[]{"earn",          "buy",     "buy pass", "build task",
                                          "ask for lives", "hurry",   "win",      "win race",
                                          "begin level",   "sign in", "sign out"};
        return std::ranges::count(play, deed) > 0;
    }
    // The beginning fits DataSyncConflictPopup and DataSyncConfirmPopup, so play is refused until
    // the choice is confirmed too.
    static bool IsAsked() { return DrivenGame::TopPopup().starts_with("DataSyncCon"); }

    // The true time, which stays comparable with the order's date however the phone's clock is
    // set.
    engine::Moment Now() { return player.Running().Time().TrueNow(); }

    // Brings the game to the time of the order. A short gap is lived through with the game open, a
    // longer one is spent away. A gap of 60 s is waited out if the phone doesn't sleep, and then
    // isLate is true; if it sleeps, 60 is more than 20, and the game is left for that time. A date
    // that has been reached already changes nothing.
    void CatchUp(const std::string& date, bool sleeps) {
        const double longestWait = sleeps ? 20 : 150;
        const engine::TimeSpan behind = engine::ParseIso8601(date).value() - Now();
        const double seconds = std::chrono::duration<double>(behind).count();
        isLate = seconds > 0 && seconds <= longestWait;
        if (seconds > longestWait) {
            player.Away(seconds);
        } else if (seconds > 0) {
            player.Wait(seconds);
        }
    }

    // Here "count" depends on the deed: minutes for "gain time", writes for "die at write", and
    // pieces or minutes for "buy", as the item has it. An order without a field that its deed
    // needs throws.
    void Carry(const Json& order) {
        const std::string deed = order.at("do");
        if (deed == "wait") return player.Wait(order.at("seconds"));
        if (deed == "away") return player.Away(order.at("seconds"));
        if (deed == "rest") return Rest();
        if (deed == "press") return Press(order.at("button"));
        if (deed == "earn") return Earn(order.at("item"), order.at("count"));
        if (deed == "buy") return Buy(order.at("item"), order.at("count"));
        if (deed == "win") return Win();
        if (deed == "build task") return BuildTask();
        if (deed == "buy pass") return BuyPass();
        if (deed == "ask for lives") return AskForLives();
        if (deed == "win race") return WinRace();
        if (deed == "hurry") return Hurry(order);
        if (deed == "begin level") return player.StartLevel();
        if (deed == "end level") return EndLevel();
        if (deed == "sign in") return SignIn(order.at("person"));
        if (deed == "sign out") return SignOut();
        if (deed == "fault") return Break(order.at("fault"));
        if (deed == "network") return player.Running().Phone().device.SetOnline(order.at("isThere"));
        if (deed == "gift") return SendGift(order);
        if (deed == "message") return LeaveMessage(order);
        if (deed == "picture") return player.Picture(order.at("file").get<std::string>());
        if (deed == "gain time") return lasting->Gain(order.at("item"), order.at("count"));
        if (deed == "lose life") return lasting->LoseLife();
        if (deed == "go home") return GoHome();
        if (deed == "note pass") return lasting->NotePass();
        if (deed == "ask team") return lasting->AskTeam();
        if (deed == "note all") return lasting->NoteAll();
        if (deed == "lose track") return lasting->LoseTrack();
        if (deed == "clock") return SetClock(order.at("setting"));
        if (deed == "zone") return player.SetTimeZone(order.at("name"));
        if (deed == "reboot") return player.Reboot();
        if (deed == "die at write") return DieAtWrite(order.at("count"));
        // This is no DriveError, so Obey doesn't turn it into trouble: it goes on to the caller.
        throw std::invalid_argument("nobody knows how to " + deed);
    }

    // What the phone itself shows may stand in front, and the game is paused behind it.
    void Press(const std::string& button) {
        // Looks anew for each of the two, as pressing the first may have taken the second away.
        for (const char* const away : {"OK", "Cancel"})
            if (player.Look().FindButton(away)) player.PressAndWait(away, 1);
        player.PressAndWait(button, 1);
    }

    // At home.
    void Rest() {
        // A session that has expired leaves no way but out.
        if (const Sight sight = player.Look(); sight.popups.empty() && sight.FindButton("Ok"))
            player.PressAndWait("Ok", 1);
        player.Rest();
        // The question has to stay as it is, since a press on the way home might answer it.
        if (IsAsked()) return;
        const Sight sight = player.Look();
        if (sight.page == "MetaPage") player.UseIfThere({"Close"});
        if (sight.FindButton("HomeButton")) player.UseIfThere({"HomeButton"});
        // Going home can bring up something new, so the game has to come to rest again.
        player.Rest();
    }

    // What is earned or bought brings a coin too: a question that shows this copy then shows another number.
    static void Earn(const std::string& item, int count) {
        // Keeps the item and its coin in one write, so that a saved copy has both or neither.
        const engine::Preferences::Batch oneWrite;
        Wallet::Gain(item, count, "ledger");
        Wallet::Gain(game::ItemId::Coin, 1, "ledger");
        Wallet::Save();
    }

    // In the shop, whose plain coins are something else for once.
    static engine::Task<> BuyInShop(std::string item, int count) {
        // If this says no, nothing is bought and no trouble is told; it shows only in the goods of
        // the next sight. The item is taken by value because the task goes on after its caller has
        // moved on.
        if (!co_await game::StoreSystem::AwaitOwnGame()) co_return;
        // A copy, so that the shop keeps its own rewards. It lives in the task until the purchase
        // is through, which lets BuyItem take its address.
        game::ShopItem offer = *game::TillwardInstance::Required().GetShopItemByID("coin1000");
        offer.rewards = {{item, count}, {game::ItemId::Coin, 1}};
        co_await game::StoreSystem::BuyItem(&offer, "ledger", {}, game::GainAnimation::No,
                                            game::SuccessPopup::No);
    }

    void Buy(const std::string& item, int count) {
        // Starts the purchase without waiting for its result; the game then gets 3 seconds to
        // finish it.
        ApplicationScope().Run(BuyInShop(item, count));
        player.Wait(3);
    }

    void EndLevel() {
        // Counted only once Win has come back, so that a level that couldn't be won adds nothing
        // to wins.
        player.Win();
        ++wins;
    }

    // Without a point in any race.
    static void Win() {
        // Writes the next level straight into the record, 42 after 41, without the board, and
        // leaves wins alone.
        game::PlayerInfo::UpdateFirstTryLevel(game::PlayerInfo::HighestClearedLevelIndex() + 1, true, true);
    }

    // He doesn't wait for its end.
    void BuildTask() {
        player.UseIfThere({"MetaIcon", "Task"});
        player.Wait(1);
    }

    // From the main page's other tabs.
    void GoHome() {
        player.UseIfThere({"HomeButton"});
        Rest();
    }

    void BuyPass() {
        ApplicationScope().Run(game::PremiumPassHelper::Buy(game::PremiumPassBuyPlaceType::Shop));
        player.Wait(4);
    }

    void AskForLives() {
        auto& teams = services::team::TeamDBController::Instance();
        if (!teams.HasTeam()) {
            ApplicationScope().Run(teams.JoinTeamAsync("team-13"));
            player.Wait(2);
        }
        // Asked again because joining may have failed, or may not be through yet.
        if (teams.HasTeam()) ApplicationScope().Run(teams.RequestHeartAsync());
        player.Wait(1);
    }

    // The prize waits on every phone that has this account.
    void WinRace() {
        Rest();
        player.UseIfThere({"DevadOvizuIcon", "Start"});
        player.Wait(2);
        // The race hears of fifteen wins with no level played for them. Each is added to wins in
        // its own round, so if a wait throws, those before it are still counted.
        for (int win = 0; win < 15; ++win, ++wins) {
            game::DevadOvizuHelper::OnLevelClear();
            player.Wait(0.2);
        }
    }

    // He takes up the phone and presses whatever leads on the moment he sees it.
    void Hurry(const Json& order) {
        // He looks ten times a second of the game's time, so an order of 3 seconds gives about 30
        // looks. Time spent away comes on top of that.
        constexpr double glance = 0.1;
        // The fault and the network are set before he goes away, so that the return already meets
        // them.
        Break(order.at("fault"));
        player.Running().Phone().device.SetOnline(true);
        if (order.at("away") > 0) player.Away(order.at("away"));
        // Without an item in the order there is nothing to buy, and this counts as done from the
        // start.
        bool hasBought = !order.contains("item");
        // Stops as soon as the question appears, so that no hasty tap answers it.
        for (double left = order.at("seconds"); left > 0 && !IsAsked(); left -= glance) {
            const Sight sight = player.Look();
            if (Driver::WaitsForMove()) {
                EndLevel();
            } else if (!hasBought && sight.page == "MainPage" && sight.popups.empty() && !sight.locked) {
                // Set before the purchase starts: it is still running at the next look, which
                // would otherwise buy a second time. If the main page is never free within the
                // time, nothing is bought.
                hasBought = true;
                ApplicationScope().Run(BuyInShop(order.at("item"), order.at("count")));
            } else {
                PressOn(sight);
            }
            player.Wait(glance);
        }
    }

    void PressOn(const Sight& sight) {
        // Its own screens stand in front of whatever the game is about to do.
        if (sight.locked && !engine::Application::IsPaused()) return;
        // The order decides when several are there: where both Play and Close can be pressed, it
        // is Play. One look leads to one tap at most.
        for (const char* const label :
             {"Claim", "Collect", "Next", "Continue", "Play", "PlayButton", "OK", "Go", "Start", "Close"}) {
            if (const Sight::Button* const button = sight.FindButton(label)) return player.Tap(button->place);
        }
        // A chest takes a tap anywhere.
        if (!sight.popups.empty() && !sight.buttons.empty()) player.Tap(sight.buttons.back().place);
    }

    // The phone's settings are another program.
    void SetClock(const std::string& setting) {
        player.SetClock(setting);
        player.Away(1);
    }

    // In the write that pays a prize he gets its mark too, so that each copy tells whether it has it.
    void FollowPrizes() {
        // A prize is known by its amount, a change of exactly 500 coins. The mark's own gain calls
        // this again and ends there, as long as the mark isn't 500 coins itself.
        prizes = Wallet::ItemChangedCallback().Add(
            [this](const game::InventoryItem& item, int count, game::ItemCount meaning) {
                if (meaning != game::ItemCount::Change || item.id != game::ItemId::Coin || count != racePrize)
                    return;
                // The mark depends on the account and on the device. Where the servers have none
                // for the two, the prize goes unmarked.
                const Json mark = servers.MarkFor(OstraneHelper::UserId().value_or(""),
                                                  services::vantrell::VantrellHelper::DeviceId());
                if (!mark.is_null()) Wallet::Gain(mark.at("item"), mark.at("count"), "ledger");
            });
    }

    void SignIn(const std::string& person) {
        // Both checks come before anything is touched, so an order that can't be carried out
        // changes nothing and comes back as trouble.
        if (!DrivenGame::TopPopup().empty()) throw DriveError("something is open");
        if (player.Look().page == "MetaPage") throw DriveError("nobody can sign in there");
        ApplicationScope().Run(game::DataSyncHelper::ProcessDataSync(nullptr));
        player.Wait(1);
        player.UseIfThere({"Facebook"});
        player.Wait(1);
        player.UseIfThere({person});
    }

    void SignOut() {
        if (!DrivenGame::TopPopup().empty()) throw DriveError("something is open");
        // Stricter than for signing in, which only the MetaPage rules out.
        if (player.Look().page != "MainPage") throw DriveError("nobody can sign out there");
        ApplicationScope().Run(OstraneHelper::SocialLogout());
    }

    void Break(const std::string& fault) {
        // Clears what an earlier order has broken, so that faults don't pile up. With "none" that
        // is all.
        player.Fault("none");
        if (fault != "none") player.Fault(fault);
    }

    void SendGift(const Json& order) {
        // Goes straight to the servers, and to the user in the order, who needn't be the one on
        // this phone.
        player.Servers().Get<backend::GiftService>().Send(order.at("user"),
                                                          {order.at("item"), order.at("count")});
    }

    void LeaveMessage(const Json& order) {
        auto& center = player.Servers().Get<backend::ControlCenterService>();
        center.LeaveMessage({"Sorry", "For the outage", order.at("item"), order.at("count")});
        // Saved at once, because the process ends without an orderly shutdown and nothing would
        // save it later.
        center.SaveState();
    }

    void DieAtWrite(int count) {
        // Lets that many writes through and dies at the one after: with 2 the third kills the
        // process, with 0 the first. SIGKILL can't be caught, so neither the answer nor End's last
        // word is sent.
        writes = engine::FileReplacements().Add([left = count](const std::filesystem::path&) mutable {
            if (--left < 0) raise(SIGKILL);
        });
    }

    // Whose copy the question compares with this phone's.
    static std::string OtherAccount() {
        // While a login has met an account that exists already, the other copy is that account's.
        // Otherwise both copies belong to the user who is signed in, one on the phone and one in
        // the cloud. The household looks up the cloud's copy by this name.
        const bool isSwitching = OstraneHelper::CurrentState() == platform::LoginState::DuplicateLogin;
        return isSwitching ? platform::ostrane::AccountState::Instance().server.info.userId
                           : OstraneHelper::UserId().value_or("");
    }

    // In the rounds that run, by the id of the group.
    static Json Points() {
        using services::vantrell::VantrellHelper;
        Json points = Json::object();
        for (const auto& [key, user] : VantrellHelper::VantrellUsers()) {
            const auto entry = VantrellHelper::Instance().GetMyData(user.get());
            // A missing entry counts as over, and that is what lets the next line use the entry
            // without asking again.
            const bool isOver = !entry || entry->localEndTime <= engine::Clock::UtcNow();
            if (!isOver && !entry->groupId.empty()) points[entry->groupId] = entry->score;
        }
        return points;
    }

    // Won, and in no request yet. Where another phone has joined the next round by then, they count in that.
    static int PointsInHand() {
        using services::vantrell::VantrellHelper;
        // The largest number of any one user and not the sum: 3 and 2 give 3. Unlike in Points, it
        // doesn't matter here whether the round is over.
        int points = 0;
        for (const auto& [key, user] : VantrellHelper::VantrellUsers()) {
            if (const auto entry = VantrellHelper::Instance().GetMyData(user.get()))
                points = std::max(points, entry->newScore);
        }
        return points;
    }

    // Won before he could join the rush, and in no record of its client.
    static int WaitingWins() {
        // Read from the saved text itself: no text means none, and otherwise each entry in "times"
        // is one win.
        const std::string wins = engine::Preferences::Current().GetString("DAZEZI_DEDA_WAITING_WINS");
        return wins.empty() ? 0 : static_cast<int>(Json::parse(wins).at("times").size());
    }

    // Its service has told of this account, since the start or the last change.
    static bool KnowsPoints() {
        using namespace services::vantrell;
        // Both are needed: a client that is ready may still hold the points of a former account.
        const VantrellHelperImpl& client = VantrellHelper::Instance();
        return client.CurrentState() == VantrellState::Ready && !client.HoldsFormerAccounts();
    }

    // Asking isn't free of effects. It sets wins back to 0 and empties the events, so each is told
    // once, and it may add an event of its own through the look at lasting goods.
    Json Look() {
        const Sight sight = player.Look();
        Json goods = Json::object();
        for (const auto& item : Wallet::Inventory())
            goods[item.id] = item.count;
        // What isn't in the wallet is put among the goods under names of its own, so that the
        // ledger can treat it like them.
        goods[Entry::mails] = game::InboxSystem::MailCount();
        const game::PremiumPassUserData pass = game::PremiumPassHelper::LoadUserDataOnDataSync();
        goods[Entry::pass] = pass.isPremiumUser;
        // The game's JSON is another type than the ledger's, so it goes through text.
        goods[Entry::passClaims] = Copy::PassClaims(Json::parse(engine::ToJson(pass).ToText()));
        goods[Entry::rushGift] = game::DazeziDedaHelper::HasExposeRankStartPopup();
        Json seen{{"time", foundation::ToText(Now().ToUtc(), "yyyy-MM-dd'T'HH:mm:ss'Z'")},
                  {"user", OstraneHelper::UserId().value_or("")},
                  {"other", OtherAccount()},
                  {"device", platform::imprinta::ImprintaHelper::DeviceId()},
                  {"points", Points()},
                  {"pointsInHand", PointsInHand()},
                  {"waitingWins", WaitingWins()},
                  {"wins", std::exchange(wins, 0)},
                  {"isLate", isLate},
                  {"knowsPoints", KnowsPoints()},
                  {"hasServices", OstraneHelper::IsReady()},
                  {"isSettled",
                   game::InitLoginHelper::IsSettled() && !platform::imprinta::ImprintaHelper::HasPlayedOn()},
                  {"isSignedIn", OstraneHelper::IsSocialLoggedIn()},
                  {"isLinked", OstraneHelper::IsLinked()},
                  {"levels", game::PlayerInfo::HighestClearedLevelIndex()},
                  {"starsSpent", game::MetaManager::Instance().UseCost()},
                  {"goods", goods},
                  {"page", sight.page},
                  {"popups", sight.popups},
                  {"isAsked", DrivenGame::TopPopup() == conflictPopup}};
        seen["texts"] = sight.texts;
        // Has to come before the events are taken: it may note that the phone is ahead, and that
        // belongs in this answer.
        seen["lasting"] = lasting->Look();
        seen["events"] = lasting->Events();
        return seen;
    }

    // The order of the members matters. The player's constructor calls back into this object,
    // makes lasting and fills prizes, and a prize paid then asks servers for its mark. All three
    // therefore stand before player; behind it, they would be used before they exist or be
    // initialized over what was put in them.
    std::optional<LastingGoods> lasting;
    Servers servers;
    engine::Subscription prizes;
    PatientPlayer player;
    engine::Subscription writes;
    int wins = 0;         // since the last answer
    bool isLate = false;  // it has lived through what the other phone has done already
};

}  // namespace

// Takes one order a line and gives one answer a line, until the orders end or the game does. It
// never returns.
void LiveInPhone(int orders, int answers, const std::vector<std::string>& arguments, const Json& markers) {
    const auto answer = [&](const Json& sight) {
        const std::string line = sight.dump() + "\n";
        // Written straight to the descriptor, because _exit flushes no buffers. If nobody can take
        // the answer any more, there is nothing left to play for.
        if (write(answers, line.data(), line.size()) < 0) _exit(0);
    };
    Life life(arguments, markers);
    // If an order makes the game end, this answer stands in for the one to that order. Leaving
    // right here keeps Obey from sending a second.
    const engine::Subscription quitting = engine::Application::OnEnd([&] {
        answer(life.End());
        _exit(0);
    });
    FILE* const mouth = fdopen(orders, "r");
    char* line = nullptr;
    size_t room = 0;
    // The buffer is used again for each line and grows as needed. The line break at its end is no
    // trouble for the parser, which skips white space.
    while (getline(&line, &room, mouth) > 0)
        answer(life.Obey(Json::parse(line)));
    // As a kill would: nothing that an orderly end saves.
    _exit(0);
}

}  // namespace program::ledger
