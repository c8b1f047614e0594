#include "support/economy_fixture.h"

#include "backend/query_key.h"
#include "engine/core/files.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/analytics/log_helper.h"
#include "game/meta/economy/boosters/booster_data.h"
#include "game/meta/economy/economy_start.h"
#include "game/meta/economy/rewards/owed_rewards.h"
#include "game/startup/start_road.h"
#include "platform/http/encryptor.h"
#include "platform/profile/profile.h"

namespace game {

EconomyTest::EconomyTest() {
    Start();
}

EconomyTest::~EconomyTest() {
    gameClock.reset();
    foundation::Singletons::Reset();
}

void EconomyTest::Start() {
    stored.emplace(folder.Path() / "preferences");
    platform::Profile::KeepLocalLogOn();
    platform::Encryptor::SetKey(backend::QueryKey());
    // The one without a first sync, for which gifts would wait.
    SetStartRoad(StartRoad::Direct);
    EconomyStart::BeforePlatform();
    StartPlatform();
    LogHelper::Initialize();
    BoosterData::SetWalletCallback();
    OwedRewards::GiveAll();
    gameClock.emplace();
    loop.RunFor(1);
}

void EconomyTest::Kill() {
    const std::filesystem::path file = folder.Path() / "preferences";
    const std::string onDisk = engine::ReadFile(file).value_or("{}");
    gameClock.reset();
    Restart();
    stored.reset();
    ASSERT_FALSE(engine::ReplaceFile(file, onDisk));
    Start();
}

void EconomyTest::StayAway(engine::TimeSpan span) {
    phone.ToggleBackground();
    loop.RunFrame();
    time.Sleep(span);
    phone.ToggleBackground();
    loop.RunFor(1);
}

std::string EconomyTest::Alert() const {
    const engine::SystemScreen* const top = phone.screens.Top();
    return top ? top->title + ": " + top->message : "";
}

void EconomyTest::Answer(bool confirms) {
    EXPECT_TRUE(confirms ? phone.screens.Press("OK") : phone.screens.PressBack());
    loop.RunFor(1);
}

void EconomyTest::StartWith(const std::string& key, const std::string& text) {
    stored->SetString(key, text);
    stored->Save();
    Kill();
}

}  // namespace game
