#include "life/month.h"

#include "engine/core/clock.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/meta/economy/wallet/wallet.h"
#include "game/meta/home/episodes/meta_manager.h"
#include "game/meta/home/progress/level_informer.h"
#include "game/meta/pass/premium_pass_helper.h"
#include "game/meta/tutorials/level/tutorial_manager.h"
#include "game/play/level_data_loader.h"
#include "life/errands.h"

#include <fmt/format.h>

namespace program::life {
namespace {

using namespace std::chrono_literals;
using std::chrono::days;

// A Monday. The pass's season ends on the 23rd day.
constexpr engine::Moment firstEvening(2026y / 11 / 2, 17h);
// The first week is played on a version from before the episodes' tab, which the update then points at.
constexpr int dayOfUpdate = 8;
constexpr const char* oldVersion = "2212.0.1";
constexpr int dayOfSecondDevice = 26;
// By then he has met every feature.
constexpr int dayOfAllFeatures = 16;
constexpr int dayOfAllPieces = 24;  // he has met them
// The last one that leaves him a level to lose.
constexpr int dayOfRounds = 29;

// As many levels as on all such days: the last one clears them all.
constexpr int evenly = 0;
// One more than the day before.
constexpr int oneMore = -1;

struct Day {
    int level;  // cleared in the evening
    std::vector<void (*)(Player&)> errands = {};
};

// He plays enough on the second weekend for a whole cake, and for a prize in the race and in the rush. The
// third leaves him a cake that was never finished.
const Day calendar[Month::dayCount]{
    {3},
    {7},
    {11, {errands::PlayOnForCoins, errands::BuyBeginnerBundle}},
    {15},
    {19, {errands::BuyCoins}},
    {23, {errands::UseBoosters}},
    {27},
    {31, {errands::JoinTeam}},
    {34, {errands::RunOutOfLives, errands::ChatWithTeam}},
    {36, {errands::PlayOnForAVideo, errands::ActivatePass}},
    {42, {errands::ReadLeaderboard, errands::TakeALifeFromTheInbox}},
    {52, {errands::SignIn}},
    {72, {errands::BreakPiggyBank}},
    {74},
    {78, {errands::ChatWithTeam}},
    {82},
    {evenly},
    {evenly},
    {oneMore},
    {oneMore},
    {oneMore, {errands::BuyCoins}},
    {evenly},
    {evenly},
    {evenly},
    {evenly},
    {evenly},
    {evenly},
    {evenly},
    {evenly},
    {evenly, {errands::ReadLeaderboard}},
};

int LevelOf(int day) {
    const int level = calendar[day - 1].level;
    if (level == oneMore) return LevelOf(day - 1) + 1;
    if (level != evenly) return level;
    const int before = calendar[dayOfAllFeatures - 1].level;
    return before + (game::LevelDataLoader::MaxLevel() - before) * (day - dayOfAllFeatures) /
                        (Month::dayCount - dayOfAllFeatures);
}

// Each is the proof of something that comes by itself, and that no errand checks.
constexpr const char* tapsOfAMonth[]{
    "ConsentForm: Consent",
    "Splash: Accept",  // the privacy notice
    "BoosterStoreUnlockPopup: Claim",
    "DailyGiftPopup: Claim",
    "HavingFunPopup: Yes",
    "MetaIconTutorialPopup: MetaIcon",
    "NotEnoughStarPopup: Play",
    "MetaRewardChestPopup: (anywhere)",
    "MetaComingSoonPopup: OK",
    "ComingSoonPopup: Close",
    "TeamTutorialPopup: Tab",
    "MainPage: AskLives",
    "MainPage: Help",
    // the basket, the rockets, the treats and the cake
    "PicnicBasketPopup: Continue",
    "ZazoviZarerRewardPopup: (anywhere)",
    "ZazoviZarerEndPopup: Continue",
    "VuzezAriroPlayTutorialPopup: (anywhere)",
    "VuzezAriroPopup: Claim",
    "ZedoZarizPopup: Claim",
    "ZedoZarizPopup: Continue",
    // the pass, the rush and the race
    "ContentsTutorialPopup: Activate",
    "PremiumPassPopup: Claim",
    "PremiumPassEndPopup: Continue",
    "PremiumPassLastRewardPopup: (anywhere)",
    "DazeziDedaPopup: Claim",
    "DazeziDedaPopup: Continue",
    "DevadOvizuPopup: Claim",
    "DevadOvizuEndPopup: Close",
};

std::map<std::string, int> Belongings() {
    const game::MetaManager& episodes = game::MetaManager::Instance();
    std::map<std::string, int> counts{{"levels", errands::ClearedLevels()},
                                      {"stars", episodes.StarCount()},
                                      {"episodes", episodes.EpisodeIndex()},
                                      {"keys", game::PremiumPassHelper::TotalCount()},
                                      {"mails", game::InboxSystem::MailCount()}};
    for (const auto& item : game::Wallet::Inventory()) {
        // Unlimited boosters travel as timers; the wallet only notes the minutes that were bought.
        if (!game::RewardInfo::IsInfiniteReadyBooster(item.id))
            counts[item.id] = game::Wallet::GetItemCount(item.id);
    }
    return counts;
}

}  // namespace

Month::Month(Diary& diary, std::filesystem::path folder, int seed, Nights nights, Options screen)
    : diary(diary), folder(std::move(folder)), seed(seed), nights(nights), screen(std::move(screen)) {}

void Month::LiveDay() {
    const Day& day = calendar[today++];
    Try([&] {
        Wake(firstEvening + days(today - 1));
        for (const auto errand : day.errands)
            errand(player);
        errands::PlayUpTo(player, LevelOf(today));
        errands::LookAround(player);
        if (nights == Nights::Restart && today == dayOfSecondDevice) UseSecondDevice();
        if (nights == Nights::Asleep && today == dayOfRounds) GoRoundAndRound();
    });
    evenings.push_back(Weigh(fmt::format("day {}, level {}", today, errands::ClearedLevels())));
}

void Month::End() {
    using game::TutorialManager;
    diary.Expect(game::LevelInformer::IsClearAllLevel(), "all levels are cleared");
    diary.Expect(game::MetaManager::Instance().IsAllClear(), "all episodes are built");
    for (const game::Tutorial& tutorial : *TutorialManager::GetTutorialList()) {
        diary.Expect(TutorialManager::DidTutorialCleared(tutorial),
                     fmt::format("the tutorial of level {} was played", tutorial.levelIndex));
    }
    for (const char* tap : tapsOfAMonth)
        diary.Expect(diary.HasTapped(tap), fmt::format("he has tapped {}", tap));
    // A piece that hasn't come for long still brings its pictures, and fills its pool.
    if (nights == Nights::Asleep) {
        ExpectLevel(evenings[dayOfAllPieces - 1], evenings.back(),
                    {.kilobytes = 25'000, .objects = 150, .pooled = 3000, .tasks = 3, .subscriptions = 20});
    }
    Try([this] {
        Wake(engine::Clock::UtcNow() + days(100));
        errands::LookAround(player);
    });
}

void Month::Try(const std::function<void()>& doing) {
    try {
        doing();
    } catch (const DriveError& error) {
        diary.Report(error.what());
    }
}

// -- devices

void Month::Wake(engine::Moment time) {
    if (nights == Nights::Asleep && player.IsOn()) {
        player.Hand().Away(std::chrono::duration<double>(time - engine::Clock::UtcNow()).count());
    } else {
        Start(time, "phone");
    }
    player.GoHome();
}

void Month::Start(engine::Moment time, const std::string& device) {
    player.SwitchOff();
    // One is on at a time, and the servers' state lies with it.
    if (!deviceInHand.empty() && deviceInHand != device) {
        std::filesystem::create_directories(folder / device);
        std::filesystem::rename(folder / deviceInHand / "backend", folder / device / "backend");
    }
    deviceInHand = device;
    Options options = screen;
    options.isDriven = true;
    options.dataFolder = folder / device;
    options.seed = seed * 100 + ++starts;
    options.date = time;
    options.showsFirstPrompts = true;
    options.timeZone = "Europe/Berlin";
    options.phone.country = "DE";
    if (today < dayOfUpdate) options.appVersion = oldVersion;
    player.SwitchOn(options);
}

void Month::MoveTo(const std::string& device, void (*errand)(Player&)) {
    const std::map<std::string, int> before = Belongings();
    Start(engine::Clock::UtcNow() + 1min, device);
    player.GoHome();
    if (errand) errand(player);
    std::map<std::string, int> after = Belongings();
    for (const auto& [what, count] : before) {
        diary.Expect(after[what] == count,
                     fmt::format("the {} has {} {}, but {}", device, count, what, after[what]));
    }
}

void Month::UseSecondDevice() {
    MoveTo("tablet", errands::SignIn);
    errands::ChatWithTeam(player);
    errands::PlayUpTo(player, errands::ClearedLevels() + 1);
    MoveTo("phone", nullptr);
}

// -- what piles up

Load Month::Weigh(std::string_view moment) {
    // Until the last reward has flown.
    player.Hand().Wait(5);
    const Load load = Load::Of(player.Running());
    diary.Write(fmt::format("{}: {}", moment, load.ToString()));
    return load;
}

void Month::ExpectLevel(const Load& before, const Load& after, const Load& margin) {
    diary.Expect(!after.Exceeds(before, margin), fmt::format("the load is level: it went from {} to {}",
                                                             before.ToString(), after.ToString()));
}

// The margins are those of the chat, whose lines come and go.
void Month::GoRoundAndRound() {
    constexpr int warmUp = 5, rounds = 35;
    std::vector<Load> loads;
    for (int round = 1; round <= rounds; ++round) {
        errands::DoTheRounds(player);
        loads.push_back(Weigh(fmt::format("round {}", round)));
    }
    ExpectLevel(loads[warmUp - 1], loads.back(),
                {.kilobytes = 3000, .objects = 60, .pooled = 100, .tasks = 2, .subscriptions = 8});
}

}  // namespace program::life
