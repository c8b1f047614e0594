/*
 * Lives through days of three sessions each, and counts what becomes of levels, lives and coins.
 * Each session starts the game anew on the same data folder, so progress carries over, and plays
 * levels until time, lives or levels run out. The game stays on after a session until the next one
 * starts, which lets LiveDay and End read its wallet and progress. End then judges the sums of all
 * days.
 */
#include "life/weeks.h"

#include "engine/core/clock.h"
#include "game/meta/economy/lives/heart_manager.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "life/errands.h"

#include <fmt/format.h>

namespace program::life {
namespace {

using namespace std::chrono_literals;
using game::ItemId;
using game::LevelInformer;

// A season of the pass begins a day earlier.
constexpr engine::Moment firstMorning(2026y / 11 / 25, 7h);
// Added to seven in the morning, these give sessions at 7, 12 and 20 o'clock.
constexpr engine::TimeSpan sessionsOfADay[]{0h, 5h, 13h};
constexpr engine::TimeSpan longestSession = 15min;
// He saves his boosters for levels that he has lost twice.
constexpr int patience = 2;

// The item as the wallet knows it, and the button that takes it along; the spelling may differ, as
// with FireCracker.
constexpr std::pair<const char*, const char*> startBoosters[]{{ItemId::Rocket, "Rocket"},
                                                              {ItemId::FireCracker, "Firecracker"},
                                                              {ItemId::Bomb, "Bomb"},
                                                              {ItemId::Rainbow, "Rainbow"}};

bool HasLife() {
    return game::HeartManager::Instance().CanUseHeart(1);
}

int CountBoosters() {
    int count = 0;
    for (const char* item : {ItemId::Rocket, ItemId::FireCracker, ItemId::Bomb, ItemId::Rainbow,
                             ItemId::Scoop, ItemId::RollingPin, ItemId::PastryBag, ItemId::MixingBowl})
        count += game::Wallet::GetItemCount(item);
    return count;
}

}  // namespace

Weeks::Weeks(Diary& diary, std::filesystem::path folder, int seed, Options screen)
    : diary(diary), folder(std::move(folder)), seed(seed), screen(std::move(screen)) {}

void Weeks::LiveDay() {
    // Before the first session no game has run that could be asked, so the first day counts from
    // 0.
    const int levelsBefore = today ? errands::ClearedLevels() : 0, triesBefore = tries;
    const int outOfLivesBefore = sessionsOutOfLives;
    for (const engine::TimeSpan hour : sessionsOfADay) {
        // A DriveError ends only its own session; the later ones of the day still take place.
        try {
            PlaySession(firstMorning + std::chrono::days(today) + hour);
        } catch (const DriveError& error) {
            diary.Report(error.what());
        }
    }
    ++today;
    const int levels = errands::ClearedLevels();
    // Tries that cleared nothing: with 20 tries and a rise from 30 levels to 44, 6 were lost.
    const int lost = tries - triesBefore - (levels - levelsBefore);
    const int coins = game::Wallet::GetItemCount(ItemId::Coin);
    daysOutOfCoins += coins < Player::SmallPrice;
    diary.Write(
        fmt::format("day {}: {} levels cleared, {} tries, {} lost, {} sessions ended without lives; {} "
                    "keys, {} coins, {} boosters",
                    today, levels, tries - triesBefore, lost, sessionsOutOfLives - outOfLivesBefore,
                    game::PremiumPassHelper::TotalCount(), coins, CountBoosters()));
}

void Weeks::PlaySession(engine::Moment start) {
    Options options = screen;
    options.isDriven = true;
    options.dataFolder = folder / "phone";
    // The 36 sessions of a run stay below 100, so runs with different seeds share no session's
    // seed: seed 2 gives 201 to 236.
    options.seed = seed * 100 + ++sessions;
    options.date = start;
    options.showsFirstPrompts = true;
    player.SwitchOn(options);
    player.GoHome();
    errands::LookAround(player);
    // Asked only between levels, so one begun just before the quarter of an hour is over is still
    // played to its end.
    while (engine::Clock::UtcNow() < start + longestSession && HasLife() && !LevelInformer::IsClearAllLevel())
        PlayLevel();
    sessionsOutOfLives += !HasLife();
}

void Weeks::PlayLevel() {
    const int before = errands::ClearedLevels();
    player.Press("Play");
    player.Reach("ReadyPopup");
    // Reach has left the popup unanswered, so he can still choose. After two lost tries, the third
    // is the first with boosters.
    for (const auto& [item, button] : startBoosters) {
        if (triesOfLevel >= patience && game::Wallet::GetItemCount(item) > 0 && player.Sees(button))
            player.Press(button);
    }
    // Set for each level, because SwitchOn goes back to Merges.
    player.SetEffort(Player::Effort::Average);
    // Has to come before the next Reach: the usual answers don't include Play, and he would close
    // the popup or tap beside it.
    player.Intend("ReadyPopup", "Play");
    player.Reach("PlayPage");
    player.GoHome();
    ++tries;
    triesOfLevel = errands::ClearedLevels() > before ? 0 : triesOfLevel + 1;
}

void Weeks::End() {
    constexpr int nearlyAllKeys = 280;
    diary.Expect(!LevelInformer::IsClearAllLevel(), "he still has levels to play");
    diary.Expect(game::PremiumPassHelper::TotalCount() >= nearlyAllKeys, "he has nearly finished a pass");
    diary.Expect(daysOutOfCoins > 0, "he has run out of coins now and then");
}

}  // namespace program::life
