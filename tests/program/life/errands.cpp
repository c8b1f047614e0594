/*
 * Leads the player through the game by the names of its buttons and checks what came of it, mainly
 * against the game's own counters, read before and after. What he is to press in a popup is set
 * with Intend before the press that leads there. An outcome that doesn't hold goes through Expect
 * and the errand goes on; where an errand itself finds no way on, it throws a DriveError.
 */
#include "life/errands.h"

#include "game/board/progress/player_info.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/store/item_id.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/play/play_page.h"
#include "platform/account/ostrane_helper.h"

#include <fmt/format.h>

namespace program::life::errands {
namespace {

using game::ItemId;

int Owned(const char* itemId) {
    return game::Wallet::GetItemCount(itemId);
}

bool CanPlay() {
    return game::HeartManager::Instance().CanUseHeart(1);
}

int MovesLeft() {
    return game::PlayPage::Instance()->Controller()->AllowedMove();
}

void Visit(Player& player, std::string_view button) {
    player.Press(button);
    player.GoHome();
}

// Coins come first, because BuyCoins walks through the shop and ends at home, where the visit to
// the hearts has to begin.
void Refill(Player& player) {
    if (Owned(ItemId::Coin) < Player::SmallPrice) BuyCoins(player);
    player.Intend("HeartStorePopup", "Refill");
    Visit(player, "HeartStatus");
}

// May pay for lives and even buy coins on the way, so a caller that compares coins has to count
// them after this.
void EnterLevel(Player& player) {
    if (!CanPlay()) Refill(player);
    player.Intend("ReadyPopup", "Play");
    player.Press("Play");
    player.Reach("PlayPage");
}

// Leaves him in the ContinuePopup, where the callers differ: they go home, pay or watch a video.
// The effort is set back so that any play after it is for the goals again.
void RunOutOfMoves(Player& player) {
    EnterLevel(player);
    player.SetEffort(Player::Effort::Careless);
    player.Reach("ContinuePopup");
    player.SetEffort(Player::Effort::Goals);
}

}  // namespace

int ClearedLevels() {
    return game::PlayerInfo::HighestClearedLevelIndex();
}

// -- levels

void LoseOnce(Player& player) {
    RunOutOfMoves(player);
    player.GoHome();
}

void PlayUpTo(Player& player, int level) {
    constexpr int mostTries = 60;
    // tries counts the losses in a row and goes back to 0 with each win, so only 60 failures at
    // one level throw. It also turns the effort around: at 10 cleared levels he begins with
    // Merges, then takes Goals, then Merges. If the level is reached already, nothing is played.
    for (int tries = 0; ClearedLevels() < level;) {
        const int before = ClearedLevels();
        // Each of the two ways is the better one on some levels.
        player.SetEffort((before + tries) % 2 == 0 ? Player::Effort::Merges : Player::Effort::Goals);
        EnterLevel(player);
        player.GoHome();
        tries = ClearedLevels() > before ? 0 : tries + 1;
        if (tries == mostTries) throw DriveError(fmt::format("level {} is not to be won", before + 1));
    }
}

void UseBoosters(Player& player) {
    // Counted before the level is entered, since the rainbow is chosen in the popup ahead of it.
    const int rainbows = Owned(ItemId::Rainbow), scoops = Owned(ItemId::Scoop);
    player.Intend("ReadyPopup", "Rainbow");
    EnterLevel(player);
    player.Press("Hammer");
    player.Note("Booster");
    player.Hand().Move();
    player.Expect(Owned(ItemId::Rainbow) == rainbows - 1, "the start booster is spent");
    player.Expect(Owned(ItemId::Scoop) == scoops - 1, "the scoop is spent");
    player.GoHome();
}

void PlayOnForCoins(Player& player) {
    RunOutOfMoves(player);
    const int coins = Owned(ItemId::Coin);
    player.Press("PlayOn");
    player.Reach("PlayPage");
    player.Expect(Owned(ItemId::Coin) == coins - Player::SmallPrice && MovesLeft() >= 5,
                  "coins buy five moves");
    player.GoHome();
}

void PlayOnForAVideo(Player& player) {
    RunOutOfMoves(player);
    const int coins = Owned(ItemId::Coin);
    player.Press("WatchAd");
    player.Reach("PlayPage");
    player.Expect(Owned(ItemId::Coin) == coins && MovesLeft() >= 2, "a video earns two moves");
    player.GoHome();
}

void RunOutOfLives(Player& player) {
    for (int losses = 0; CanPlay(); ++losses) {
        // Stops a loop that would never end if a loss cost no life.
        if (losses == 30) throw DriveError("the lives never run out");
        LoseOnce(player);
    }
    // Pressing Play without a life is to lead from the one popup to the other, so both answers are
    // set beforehand.
    player.Intend("ReadyPopup", "Play");
    player.Intend("HeartStorePopup", "WatchAd");
    Visit(player, "Play");
    player.Expect(Owned(ItemId::Heart) == 1, "a video earns a life");
    Refill(player);
    player.Expect(game::HeartManager::Instance().IsFull(), "coins refill the lives");
}

void TakeALifeFromTheInbox(Player& player) {
    // Losing is the only way to make room for it.
    while (game::HeartManager::Instance().IsFull())
        LoseOnce(player);
    const int lives = Owned(ItemId::Heart);
    player.Intend("InboxPopup", "Get");
    Visit(player, "Inbox");
    player.Expect(Owned(ItemId::Heart) == lives + 1, "the inbox gives a life");
}

// -- the home

void LookAround(Player& player) {
    for (const char* icon :
         {"ZazoviZarerBanner", "LuckyBundleIcon", "Rush", "ZedoZarizBanner", "DevadOvizuIcon",
          "PremiumPassIcon", "VuzezAriroBanner", "PiggyBankButton", "Inbox", "Stars"}) {
        // Icons that the home doesn't show at the moment are passed over without a finding.
        if (player.Sees(icon)) Visit(player, icon);
    }
    // Goes on until no task is left to clear, so it counts on the visits clearing them.
    while (game::MetaManager::Instance().IsWillClearTask())
        Visit(player, "MetaIcon");
    player.Press("EpisodeButton");
    player.Note("EpisodeTab");
    player.GoHome();
}

void BuyCoins(Player& player) {
    const int coins = Owned(ItemId::Coin);
    player.Press("ShopButton");
    player.Note("ShopTab");
    // The lowest offer is plain coins.
    std::vector<Sight::Button> offers = player.Hand().Look().buttons;
    std::erase_if(offers, [](const Sight::Button& button) { return button.name != "Buy"; });
    // This has to come before min, whose behaviour on an empty range is undefined.
    if (offers.empty()) throw DriveError("the shop offers nothing");
    // The button itself is handed over and not its name, since the offers all share the name Buy.
    // y grows upwards, so the smallest is the lowest.
    player.Hand().Press(
        std::ranges::min(offers, {}, [](const Sight::Button& offer) { return offer.place.y; }));
    player.GoHome();
    player.Expect(Owned(ItemId::Coin) > coins, "the shop sells coins");
}

void BuyBeginnerBundle(Player& player) {
    const int coins = Owned(ItemId::Coin);
    player.Intend("BundlePopup", "Buy");
    Visit(player, "IconBeginnerBundle");
    player.Expect(Owned(ItemId::Coin) > coins, "the beginner's bundle holds coins");
}

void BreakPiggyBank(Player& player) {
    const int coins = Owned(ItemId::Coin);
    player.Intend("PiggyBankPopup", "Buy");
    Visit(player, "PiggyBankButton");
    player.Expect(Owned(ItemId::Coin) > coins, "the piggy bank holds coins");
}

void ActivatePass(Player& player) {
    player.Intend("PremiumPassPopup", "Activate");
    player.Intend("PremiumPassPurchasePopup", "Buy");
    Visit(player, "PremiumPassIcon");
    player.Expect(game::PremiumPassHelper::IsPremiumUser() && Owned(ItemId::Heart) == 8,
                  "the pass is active and brings eight lives");
}

void DoTheRounds(Player& player) {
    LoseOnce(player);
    LookAround(player);
    for (const char* button : {"ShopButton", "TeamButton", "LeaderboardButton", "Settings"})
        Visit(player, button);
    // The shop is opened once more, because the inventory is reached from there.
    player.Press("ShopButton");
    Visit(player, "InventoryButton");
    player.Hand().Away(60);
    player.GoHome();
}

// -- other people

void JoinTeam(Player& player) {
    player.Press("TeamButton");
    player.Note("TeamTab");
    player.Press("SearchTab");
    player.Write("SearchField", "team-13\n");
    player.Press("View");
    player.Press("JoinTeam");
    player.Hand().Wait(5);
    player.Note("TeamTab");
    player.Expect(player.Hand().Look().Shows(fmt::format("{} joined the team!", Player::name)),
                  "he has joined");
    player.GoHome();
}

void ChatWithTeam(Player& player) {
    const std::string line = fmt::format("Level {} today!", ClearedLevels());
    // Taken before he asks, so that lives sent later show as a higher count.
    const int mails = game::InboxSystem::MailCount();
    player.Press("TeamButton");
    player.Write("ChatField", line + "\n");
    player.Expect(player.Hand().Look().Shows(line), "the chat shows what he wrote");
    // What they have sent so far may fill his inbox.
    const bool isInboxFull = player.Sees("InboxIsFull");
    // A full inbox is no failure: he doesn't ask, and the check on the mails below holds anyway.
    if (!isInboxFull) player.Press("AskLives");
    player.Hand().Wait(90);
    player.Note("TeamTab");
    if (player.Sees("Help")) player.Press("Help");
    player.Expect(isInboxFull || game::InboxSystem::MailCount() > mails, "teammates send lives");
    player.GoHome();
}

void ReadLeaderboard(Player& player) {
    player.Press("LeaderboardButton");
    player.Press("PlayersGroup");
    player.Hand().Wait(2);
    player.Note("LeaderboardTab");
    const Sight sight = player.Hand().Look();
    // The board shows the level he is at, one above those cleared: with 41 cleared it must show
    // 42.
    player.Expect(sight.Shows(Player::name) && sight.Shows(std::to_string(ClearedLevels() + 1)),
                  "the leaderboard has his name and his level");
    player.GoHome();
}

void SignIn(Player& player) {
    player.Press("Settings");
    player.Note("SettingPopup");
    player.Press("SignIn");
    player.Press("Facebook");
    // Takes whatever button comes first in view after Facebook; if there is none, at() throws
    // std::out_of_range and not a DriveError.
    player.Press(player.Hand().Look().buttons.at(0).name);
    player.GoHome();
    player.Expect(platform::OstraneHelper::IsSocialLoggedIn(), "he is signed in");
}

}  // namespace program::life::errands
