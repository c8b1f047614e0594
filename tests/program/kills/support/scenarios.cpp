/*
 * Builds the list of scenarios that KillTrial plays. A scenario is data: the state to begin from,
 * the steps to run on a player, and in brings the expected changes as Difference prints them. The
 * approach and the deed run in the undisturbed play alone, while the claim is repeated after every
 * restart and so must cope with a reward already taken. Steps press the game's buttons, or call
 * its managers and servers directly where that gets them to a state sooner.
 */
#include "support/scenarios.h"

#include "backend/backend.h"
#include "backend/rankings/competition_service.h"
#include "backend/services/control_center_service.h"
#include "backend/services/gift_service.h"
#include "backend/team/chat_service.h"
#include "engine/core/preferences.h"
#include "engine/device/desktop/desktop_phone.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/login_info.h"
#include "game/board/progress/player_info.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/piggy_bank/piggy_bank_manager.h"
#include "game/meta/economy/rewards/reward_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/events/basket/picnic_basket_manager.h"
#include "game/meta/events/cake/zedo_zariz_manager.h"
#include "game/meta/events/rockets/zazovi_zarer_manager.h"
#include "game/meta/events/spin/daily_spin_manager.h"
#include "game/meta/events/spin/daily_spin_popup.h"
#include "game/meta/events/treats/vuzez_ariro_manager.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/sync/data_sync_helper.h"
#include "game/social/league/vantrell_league_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/team/troupel_manager.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "platform/account/ostrane_helper.h"
#include "services/team/team_db_controller.h"
#include "ui/popup/popup_manager.h"

#include <nlohmann/json.hpp>

namespace program {
namespace {

using namespace game;
using namespace std::chrono_literals;
using foundation::ApplicationScope;
using troupel::Teams;
using Player = PatientPlayer;

// A Monday. KillTrial runs the game in UTC, so it holds whatever the machine's own zone is.
constexpr const char* monday = "2026-12-28T03:00:00";
constexpr const char* openTeam = "team-13";
// LeadTeam admits him under this id, and the scenarios then send lives and questions in his name,
// so the two must agree.
const backend::ChatAuthor teammate{"guest-1499", "Bo"};

// Not the same as leaving the claim out: a scenario with a claim is recorded from the start of the
// game, even if there is nothing to press.
void ComesByItself(Player&) {}

// The step outlives the call, so it keeps its own copy of the names. Player::Use takes an
// initializer list, which can't be made from a vector, hence one call for each button.
Scenario::Step Uses(std::vector<std::string> buttons) {
    return [buttons](Player& player) {
        for (const std::string& button : buttons)
            player.Use({button});
    };
}

// Covers the dearest purchase below, 900 coins, and one use of a booster. FallBehindCloud takes
// the same 5000 coins and two bombs away again, so the amounts must change together.
void GiveSupplies(Player&) {
    RewardManager::GiveRewards(
        TillwardStatus::EARN,
        {RewardInfo::Coin(5000), RewardInfo::Bomb(2), RewardInfo::Rainbow(2), RewardInfo::Scoop(2)}, "test");
    BoosterData::SetHasReadyBoosterTutorialShown(true);
}

// Only a level's loss takes one, which a kill forestalls.
void SpareLives(Player&) {
    HeartManager::Instance().AddInfiniteHeartTime(30);
}

void TakeName() {
    Teams().GetTroupel()->SetMyUserName("Ann");
}

// StartLevel begins from the home, so the rest at the end is needed before another level can
// follow, as in WinRush.
void WinLevel(Player& player) {
    player.StartLevel();
    player.Win();
    player.Rest();
}

void OpenHeartStore(Player&) {
    // Spent before the deed, so that the outcome counts from 5 - 3 = 2 lives: a refill brings 3
    // and a video 1.
    HeartManager::Instance().UseHeart(3, "test");
    ui::PopupManager::Show("HeartStorePopup");
}

void DoTask(Player& player) {
    player.Use({"MetaIcon"});
    player.Wait(2);
    player.Use({"Task"});
    // Use doesn't wait for what its last press does, so the task gets its time here.
    player.Wait(8);
}

void JoinRush(Player& player) {
    TakeName();
    WinLevel(player);
}

void WinRush(Player& player) {
    JoinRush(player);
    // JoinRush comes first, because there must be an entry to write to. The score is set by hand
    // in place of many wins.
    DazeziDedaHelper::Instance().MyData()->score = 200;
    WinLevel(player);
}

void JoinRace(Player& player) {
    TakeName();
    player.Use({"DevadOvizuIcon", "Start"});
    player.Wait(3);
    player.Rest();
}

// He has seen the end and left the chest for later. Then the service carries his claim out, but the game
// doesn't hear of it, and he claims again.
Scenario::Step ClaimsWithoutAnswer(std::string icon) {
    // One reply is cut, so the second press meets a claim that is already booked. It must not pay
    // twice: brings is the same +1100 or +500 as in the scenarios without the fault. A restart
    // runs this step again and sets the fault anew.
    return [icon](Player& player) {
        player.Running().Servers().SetFault("vantrell", {.cut = true, .path = "/Confirm", .times = 1});
        player.UseIfThere({icon});
        player.Rest();
        player.UseIfThere({icon});
    };
}

void ReachRaceGoal(Player& player) {
    JoinRace(player);
    // Reports fifteen cleared levels without playing them, and lets the game run a little after
    // each.
    for (int win = 0; win < 15; ++win) {
        DevadOvizuHelper::OnLevelClear();
        player.Wait(0.2);
    }
}

void BuyPass(Player& player) {
    ApplicationScope().Run(PremiumPassHelper::Buy(PremiumPassBuyPlaceType::Shop));
    player.Rest();
}

void JoinTeam(Player& player) {
    TakeName();
    ApplicationScope().Run(Teams().JoinTeamAsync(openTeam));
    player.Wait(2);
}

backend::ChatService& ChatOf(Player& player) {
    return player.Running().Servers().Get<backend::ChatService>();
}

// Alone with one teammate, so that no made-up player sends lives.
void LeadTeam(Player& player) {
    TakeName();
    TroupelManager::SetHasShownFirstTeamTutorialKey(true);
    ApplicationScope().Run(Teams().CreateMyTeamAsync("Sugar Rush", "We bake.", 3, 0, false));
    player.Wait(2);
    // Admits the teammate on the server's side. The team's UId is read from the game, so the wait
    // above must have let the new team arrive.
    backend::TeamRegister teams = ChatOf(player).Teams();
    teams.Admit(Teams().TeamData().UId, teams.NewMember(teammate.userId, teammate.name, 10, 0),
                backend::ranks::member);
    player.Use({"TeamButton"});
}

void SignIn(Player& player) {
    // Makes the step repeatable. After a restart from a state in which he had signed in already,
    // Use would wait in vain for the button and throw.
    if (platform::OstraneHelper::IsSocialLoggedIn()) return;
    ApplicationScope().Run(DataSyncHelper::ProcessDataSync(nullptr));
    player.Use({"Facebook"});
    player.Wait(1);
    // The network may remember him.
    if (!player.Running().Phone().screens.Names().empty()) player.Press(player.Look().buttons.front().text);
}

// On a phone that he then gives up.
void FillCloud(Player& player) {
    // What the old phone leaves in the cloud besides its levels: supplies, two mails and a cleared
    // task. He signs in after they are there, and the rest gives the upload its time.
    GiveSupplies(player);
    InboxSystem::AddHeartMail(2, "Bo");
    MetaManager::Instance().ClearTask();
    SignIn(player);
    player.Rest();
}

// As if he had played on with another phone.
void FallBehindCloud(Player& player) {
    FillCloud(player);
    // Offline before anything is taken away, or the losses would reach the cloud too. Afterwards
    // the cloud is ahead by one level, 14 against 13, and by 5000 coins, two bombs and two mails.
    player.Running().Phone().device.SetOnline(false);
    PlayerInfo::SetHighestClearedLevelIndex(13);
    Wallet::Use(ItemId::Coin, 5000);
    Wallet::Use(ItemId::Bomb, 2);
    Wallet::Save();
    InboxSystem::RemoveAll();
    for (const char* const key : {"IMPRINTA_LAST_UPDATED_AT", "IMPRINTA_SHARED_COPY"})
        engine::Preferences::Current().DeleteKey(key);
}

void LoseNetwork(Player& player) {
    player.Running().Phone().device.SetOnline(false);
}

void SendGoods(Player& player) {
    // Sent after the phone's copy and the cloud's have parted, so neither holds these goods, and
    // they must arrive whichever copy is taken.
    player.Running().Servers().Get<backend::GiftService>().Send("player-1", {"coin", 500});
    auto& center = player.Running().Servers().Get<backend::ControlCenterService>();
    center.LeaveMessage({"Sorry", "For the outage", "booster_bomb", 3});
    // The message was left outside a request, so the state is written here for the next start to
    // read.
    center.SaveState();
}

// Each of these has an approach and a deed, so recording begins when a level is about to be
// started or ended, and a kill during the deed may leave it undone.
std::vector<Scenario> Levels() {
    return {
        {.name = "win",
         .brings = "race score +1, rocket missions +2, rockets +2, rush score +1, stars +1",
         .cleared = 52,
         .date = monday,
         .prepare =
             [](Player& player) {
                 PicnicBasketManager::Instance().ShowTutorial();
                 JoinRush(player);
                 JoinRace(player);
             },
         .approach =
             [](Player& player) {
                 player.StartLevel();
                 // Collected in the level but not yet booked, which is left to the win. In brings,
                 // rockets show as two missions done and a count of 2. Treats sort after the stars
                 // and can stay out, since brings need only be an unbroken part of the outcome.
                 VuzezAriroManager::Instance().UpdateTempProgress(90);
                 ZazoviZarerManager::Instance().UpdateTempProgress(17);
             },
         .deed = &Player::Win},
        {.name = "win that joins the rush",
         .brings = "minutes of lives +30, piggy bank +500, rush score +1",
         .cleared = 36,
         .prepare = [](Player&) { TakeName(); },
         .approach = &Player::StartLevel,
         .deed = &Player::Win},
        {.name = "loss",
         .brings = "heart -1",
         .approach = &Player::StartLevel,
         .deed =
             [](Player& player) {
                 player.RunOutOfMoves();
                 // Gives the level up: PlayOn isn't among the labels that Rest looks for.
                 player.Rest();
             }},
        {.name = "paid continue",
         .brings = "coin -900",
         .cleared = 21,
         .prepare = GiveSupplies,
         .approach =
             [](Player& player) {
                 SpareLives(player);
                 player.StartLevel();
                 player.RunOutOfMoves();
             },
         .deed =
             [](Player& player) {
                 player.Use({"PlayOn"});
                 player.Wait(3);
                 // The bought moves aren't played. The level must be about to end, because GoOn
                 // rests next, and a board under way doesn't count as rest.
                 player.RunOutOfMoves();
             }},
        {.name = "start boosters",
         .brings = "booster_bomb -1, booster_rainbow -1",
         .cleared = 10,
         .prepare = GiveSupplies,
         .approach =
             [](Player& player) {
                 SpareLives(player);
                 // With 10 levels cleared the next one is "Level 11". The boosters are chosen here
                 // but used up only by Play, in the deed.
                 player.Use({"Level 11", "Bomb", "Rainbow"});
             },
         .deed =
             [](Player& player) {
                 player.Use({"Play"});
                 player.AwaitBoard();
                 player.RunOutOfMoves();
             }},
    };
}

// These are deeds too: a kill may end with the deal done or undone, but not with 900 coins gone
// and no lives. Where coins are the price, GiveSupplies provides them beforehand.
std::vector<Scenario> Purchases() {
    return {
        {.name = "coins",
         .brings = "coin +5000, payer +1",
         .cleared = 3,
         .deed = Uses({"ShopButton", "$7.99"})},
        {.name = "bundle", .brings = "coin +2500", .deed = Uses({"IconBeginnerBundle", "$0.99"})},
        {.name = "pass bought",
         .brings = "coin +100, gold_ticket +1, heart +3",
         .cleared = 31,
         .deed = Uses({"PremiumPassIcon", "Activate", "Buy"})},
        {.name = "heart store",
         .brings = "coin -900, heart +3",
         .prepare = GiveSupplies,
         .approach = OpenHeartStore,
         .deed = Uses({"Refill"})},
        {.name = "booster store",
         .brings = "booster_rocket +3, coin -600",
         .cleared = 10,
         .prepare = GiveSupplies,
         .approach = Uses({"Level 11", "Rocket"}),
         .deed = Uses({"Buy"})},
        {.name = "video",
         .brings = "heart +1",
         .cleared = 21,
         .approach = OpenHeartStore,
         .deed =
             [](Player& player) {
                 player.Use({"WatchAd"});
                 player.Wait(9);
                 player.Use({"Close"});
                 player.Wait(1);
             }},
        {.name = "piggy bank",
         .brings = "coin +2500",
         .cleared = 14,
         .prepare = [](Player&) { PiggyBankManager::Instance().WritePiggyCoin(2500); },
         .deed = Uses({"PiggyBankButton", "Buy"})},
        {.name = "spin",
         .brings = "coin -400",
         .prepare =
             [](Player& player) {
                 GiveSupplies(player);
                 // Starts at a spin that costs 400. Brings names the price alone, and other
                 // changes may stand beside it in the outcome.
                 DailySpinManager::Instance().Data().SetSpinIndex(2);
             },
         .approach = [](Player&) { ui::PopupManager::Show(DailySpinPopup::Name); },
         .deed = Uses({"Spin"})},
        {.name = "episode task", .brings = "stars -1, tasks +1", .deed = DoTask},
        {.name = "episode chest",
         .brings = "coin +100, episodes +1",
         .prepare =
             [](Player&) {
                 // With five tasks cleared beforehand, the one done in the deed ends the episode,
                 // hence episodes +1.
                 for (int task = 0; task < 5; ++task)
                     MetaManager::Instance().ClearTask();
             },
         .deed =
             [](Player& player) {
                 DoTask(player);
                 player.Tap({0, 0});
             }},
    };
}

// The daily gift comes after an absence of 24 hours. The inbox gives a life only where there is
// room, so three are spent in the approach, before the deed is measured.
std::vector<Scenario> Gifts() {
    return {
        {.name = "daily gift", .brings = "coin +100", .absence = 24h, .claim = ComesByItself},
        {.name = "operator's gift",
         .brings = "coin +500, mails +2",
         .cleared = 3,
         .prepare =
             [](Player& player) {
                 auto& gifts = player.Running().Servers().Get<backend::GiftService>();
                 gifts.Send("player-1", {"coin", 500});
                 // Lives arrive as mails, so brings has mails +2 and no hearts.
                 gifts.Send("player-1", {"heart", 2});
             },
         .claim = ComesByItself},
        {.name = "life from the inbox",
         .brings = "heart +1, mails -1",
         .prepare = [](Player&) { InboxSystem::AddHeartMail(1, "Bo"); },
         .approach = [](Player&) { HeartManager::Instance().UseHeart(3, "test"); },
         .deed = Uses({"Inbox", "Get"})},
    };
}

// The collected amounts are put in by hand. With a claim and no deed, the whole start is recorded,
// and each kill must end exactly where the undisturbed play does. Treats and cake share one
// collecting step between claimed and ended, as the reward must be the same whether he fetches it
// or the event runs out.
std::vector<Scenario> Events() {
    const auto collectTreats = [](Player&) {
        VuzezAriroManager::Instance().UpdateProgress(270);
        VuzezAriroManager::Instance().UpdateState();
    };
    const auto collectBerries = [](Player&) { ZedoZarizManager::Instance().UpdateProgress(24); };
    const auto collectKeys = [](Player& player) {
        BuyPass(player);
        PremiumPassHelper::Manager().UpdateProgress(318);
    };
    return {
        {.name = "treats claimed",
         .brings = "item_rollingpin +1, item_scoop +1",
         .cleared = 52,
         .date = monday,
         .prepare = collectTreats,
         .claim = [](Player& player) { player.UseIfThere({"VuzezAriroBanner"}); }},
        {.name = "treats ended",
         .brings = "item_rollingpin +1, item_scoop +1",
         .cleared = 52,
         .date = monday,
         .prepare = collectTreats,
         .absence = 4 * 24h,
         .claim = ComesByItself},
        {.name = "rockets",
         .brings = "booster_bomb +1, coin +100",
         .cleared = 22,
         .prepare = [](Player&) { ZazoviZarerManager::Instance().UpdateProgress(17); },
         .claim = ComesByItself},
        {.name = "rockets' gift box",
         .brings = "booster_rainbow +1, booster_rocket +1",
         .cleared = 22,
         .prepare =
             [](Player&) {
                 // The index goes first, so that the 70 rockets count for the mission it selects.
                 ZazoviZarerManager::Instance().SetIndex(8);
                 ZazoviZarerManager::Instance().UpdateProgress(70);
             },
         .claim = ComesByItself},
        {.name = "cake claimed",
         .brings = "minutes of booster_bomb +15",
         .cleared = 36,
         .prepare = collectBerries,
         .claim = [](Player& player) { player.UseIfThere({"ZedoZarizBanner"}); }},
        {.name = "cake ended",
         .brings = "minutes of booster_bomb +15",
         .cleared = 36,
         .prepare = collectBerries,
         .absence = 2 * 24h,
         .claim = ComesByItself},
        {.name = "pass claimed",
         .brings = "booster_rocket +1",
         .cleared = 31,
         .prepare =
             [](Player& player) {
                 BuyPass(player);
                 PremiumPassHelper::Manager().UpdateProgress(3);
             },
         .claim = [](Player& player) { player.UseIfThere({"PremiumPassIcon"}); }},
        {.name = "pass ended",
         .brings = "coin +1900",
         .cleared = 31,
         .prepare = collectKeys,
         .absence = 30 * 24h,
         .claim = [](Player& player) { player.UseIfThere({"PremiumPassIcon"}); }},
    };
}

// Contests that are prepared and then claimed, except for the race that is merely joined, which is
// a deed. Claims go through UseIfThere, as the icon may be gone on a start that follows a booked
// claim.
std::vector<Scenario> Competitions() {
    return {
        {.name = "rush ended",
         .brings = "coin +1100",
         .cleared = 26,
         .prepare = WinRush,
         .absence = 3 * 24h,
         .claim = [](Player& player) { player.UseIfThere({"Rush"}); }},
        {.name = "rush ended, and its claim unanswered",
         .brings = "coin +1100",
         .cleared = 26,
         .prepare =
             [](Player& player) {
                 WinRush(player);
                 // Marks the popup about the result as shown, so that the reward waits behind the
                 // Rush icon until the fault is in place.
                 DazeziDedaHelper::SetHasExposeRankFinishedPopup(true);
             },
         .absence = 3 * 24h,
         .claim = ClaimsWithoutAnswer("Rush")},
        {.name = "dog race joined", .brings = "races +1", .cleared = 26, .deed = JoinRace},
        {.name = "dog race won",
         .brings = "coin +500",
         .cleared = 26,
         .prepare = ReachRaceGoal,
         .claim = [](Player& player) { player.UseIfThere({"DevadOvizuIcon"}); }},
        {.name = "dog race won, and its claim unanswered",
         .brings = "coin +500",
         .cleared = 26,
         .prepare =
             [](Player& player) {
                 ReachRaceGoal(player);
                 // Rest alone would take the reward, since Answer looks for Claim before Close.
                 player.Use({"DevadOvizuIcon", "Close"});
                 player.Rest();
             },
         .claim = ClaimsWithoutAnswer("DevadOvizuIcon")},
        {.name = "dog race ended",
         .brings = "coin +600",
         .cleared = 26,
         .prepare = ReachRaceGoal,
         .absence = 3 * 24h,
         .claim = [](Player& player) { player.UseIfThere({"DevadOvizuIcon"}); }},
        {.name = "league",
         .brings = "coin +1000",
         .prepare =
             [](Player& player) {
                 player.Use({"League", "Continue"});
                 player.Wait(2);
                 // Written into his entry directly. As this is a gallery page, Prepare plays no
                 // level and Count asks nothing of the cloud.
                 VantrellLeagueHelper::GetMyData()->score = 500;
                 player.Use({"One win"});
                 player.Wait(1);
             },
         .absence = 7 * 24h,
         .galleryPage = "League",
         .claim =
             [](Player& player) {
                 // Pressed by name, because Answer compares whole labels and "Claim" doesn't match
                 // "Claim!".
                 player.UseIfThere({"Claim!", "League"});
             }},
        {.name = "treasure race",
         .brings = "coin +500",
         .prepare =
             [](Player& player) {
                 // Three times five make fifteen levels. Use pauses before each press but not
                 // after the last, hence the wait.
                 player.Use(
                     {"VantrellRaceSceneBanner", "Start", "Close", "Clear five", "Clear five", "Clear five"});
                 player.Wait(2);
             },
         .galleryPage = "TreasureRace",
         .claim = [](Player& player) { player.UseIfThere({"VantrellRaceSceneBanner"}); }},
    };
}

// Where clearedOnNewPhone is set, the servers move to a new phone, and the change in levels
// follows from the two numbers: loading the cloud's copy gives 14 - 2 = +12, and for the change of
// account 14 - 30 = -16.
std::vector<Scenario> TeamsAndCloud() {
    return {
        {.name = "first team",
         .brings = "coin +900",
         .cleared = 24,
         .prepare = JoinTeam,
         .claim = [](Player& player) { player.UseIfThere({"TeamButton"}); }},
        {.name = "life from a teammate",
         .brings = "mails +1",
         .cleared = 24,
         .prepare = LeadTeam,
         .approach = Uses({"TeamButton", "AskLives"}),
         .deed =
             [](Player& player) {
                 // The life is sent on the server while the game runs. The waits let his own
                 // request go out before it and the life come in after it.
                 player.Wait(1);
                 ChatOf(player).SendLife(Teams().TeamData().UId, teammate, Teams().MyData().UId);
                 player.Wait(1);
             }},
        {.name = "lives that waited",
         .brings = "mails +2",
         .cleared = 24,
         .prepare =
             [](Player& player) {
                 LeadTeam(player);
                 // Put straight into the stored state, as if sent while he was away. Each life has
                 // an id of its own, and SaveState writes both to disk for the next start.
                 for (const char* id : {"life-1", "life-2"})
                     ChatOf(player).State()["lives"][Teams().MyData().UId].push_back(
                         {{"_id", id}, {"userId", teammate.userId}, {"senderName", teammate.name}});
                 ChatOf(player).SaveState();
             },
         .claim = [](Player& player) { player.UseIfThere({"TeamButton"}); }},
        {.name = "help for a teammate",
         .brings = "coin +5",
         .cleared = 24,
         .prepare =
             [](Player& player) {
                 LeadTeam(player);
                 ChatOf(player).AskForLives(Teams().TeamData().UId, teammate, "Lives, please");
                 ChatOf(player).SaveState();
             },
         .claim =
             [](Player& player) {
                 player.UseIfThere({"TeamButton", "Help"});
                 player.Wait(1);
             }},
        {.name = "cloud copy loaded",
         .brings = "levels +12, mails +2, signed in +1",
         .cleared = 14,
         .prepare = FillCloud,
         .clearedOnNewPhone = 2,
         .copyToTake = "Load",
         .claim = SignIn},
        {.name = "cloud copy declined",
         .brings = "signed in +1",
         .cleared = 14,
         .prepare = FillCloud,
         .clearedOnNewPhone = 2,
         .claim = SignIn},
        {.name = "sign-in",
         .brings = "signed in +1",
         .cleared = 22,
         .deed =
             [](Player& player) {
                 SignIn(player);
                 player.Rest();
             }},
        {.name = "change of account",
         .brings = "levels -16, mails +2, minutes of lives -45, signed in +1",
         .cleared = 14,
         .prepare = FillCloud,
         .clearedOnNewPhone = 30,
         .prepareNewPhone =
             [](Player& player) {
                 // Things that the new phone has and the cloud's copy lacks, so that loading can
                 // be told from adding the two together.
                 SpareLives(player);
                 Wallet::Gain(ItemId::Bomb, 7);
                 Wallet::Gain(ItemId::Coin, 2000);
                 Wallet::Save();
             },
         .copyToTake = "Load",
         .claim = SignIn},
        {.name = "backup without keys",
         .brings = "coin +100",
         .cleared = 14,
         .prepare =
             [](Player& player) {
                 FillCloud(player);
                 // FillCloud must have signed in first. Without this entry the next start lacks
                 // its login, and SignIn in the claim is the way back to the account.
                 engine::Preferences::Current().DeleteKey(foundation::LoginInfo::preferenceKey);
             },
         .absence = 24h,
         .claim = SignIn},
        {.name = "backup without keys, and a race and a rush in both accounts",
         .brings = "rush score +3",
         .cleared = 26,
         .prepare =
             [](Player& player) {
                 JoinRush(player);
                 JoinRace(player);
                 FillCloud(player);
                 auto& rankings = player.Running().Servers().Get<backend::CompetitionService>();
                 // A kill may come before the phone knows the first one that is made for it.
                 for (const char* const next : {"player-2", "player-3"}) {
                     // Copies the first account's whole record and changes the scores in the copy
                     // alone. The 3 then shows in brings as rush score +3, which tells whose entry
                     // he ends with.
                     backend::Json& entries =
                         (rankings.State()[next] = rankings.State().at("player-1"))["entries"];
                     entries["rush"]["score"] = 3;
                     entries["race"]["score"] = backend::Round::raceGoal;
                 }
                 rankings.SaveState();
                 for (const char* const key : {foundation::LoginInfo::preferenceKey, "LH_LOGGEDIN_TYPE"})
                     engine::Preferences::Current().DeleteKey(key);
             },
         .claim = SignIn},
        {.name = "win without a network",
         .brings = "stars +1",
         .cleared = 14,
         .approach =
             [](Player& player) {
                 // The level starts with a network and ends without one, so the phone alone has to
                 // keep the win.
                 player.StartLevel();
                 LoseNetwork(player);
             },
         .deed = &Player::Win},
        {.name = "episode task without a network",
         .brings = "stars -1, tasks +1",
         .approach = LoseNetwork,
         .deed = DoTask},
        {.name = "coins bought while the cloud fails",
         .brings = "coin +5000, payer +1",
         .cleared = 3,
         .approach = [](Player& player) { player.Running().Servers().SetFault("imprinta", {.status = 500}); },
         .deed =
             [](Player& player) {
                 player.Use({"ShopButton", "$7.99"});
                 player.Wait(2);
                 // Without the repair and the wait after it, Count would report records that the
                 // cloud lacks.
                 player.Running().Servers().ClearFaults();
                 // Until it is tried again.
                 player.Wait(12);
             }},
        {.name = "gift and message before the cloud copy",
         .brings = "booster_bomb +5, coin +5500, levels +1, mails +2",
         .cleared = 14,
         .prepare =
             [](Player& player) {
                 // Loading gives what the cloud holds plus what was sent: 5000 + 500 = 5500 coins
                 // and 2 + 3 = 5 bombs.
                 FallBehindCloud(player);
                 SendGoods(player);
             },
         .copyToTake = "Load",
         .claim = ComesByItself},
        {.name = "gift and message before the phone's copy",
         .brings = "booster_bomb +3, coin +500",
         .cleared = 14,
         .prepare =
             [](Player& player) {
                 // The phone's copy has lost its 5000 coins and two bombs, so the 500 coins and 3
                 // bombs sent are the whole gain.
                 FallBehindCloud(player);
                 SendGoods(player);
             },
         .claim = ComesByItself},
        {.name = "cloud copy loaded at the start",
         .brings = "coin +5000, levels +1, mails +2",
         .cleared = 14,
         .prepare = FallBehindCloud,
         .copyToTake = "Load",
         .claim = ComesByItself},
    };
}

}  // namespace

// Built at the first call and kept until the program ends, which KillTrial needs, as it holds a
// reference to its scenario.
const std::vector<Scenario>& Scenarios() {
    static const std::vector<Scenario> all = [] {
        std::vector<Scenario> scenarios;
        // A new group has to be named here, or its scenarios aren't played.
        for (const auto group : {Levels, Purchases, Gifts, Events, Competitions, TeamsAndCloud})
            std::ranges::move(group(), std::back_inserter(scenarios));
        return scenarios;
    }();
    return all;
}

}  // namespace program
