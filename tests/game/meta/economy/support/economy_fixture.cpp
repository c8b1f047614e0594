#include "support/economy_fixture.h"

#include "engine/core/files.h"
#include "foundation/diagnostics/singleton.h"
#include "game/meta/economy/store/iap_helper.h"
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
    platform::Module::AddModuleContext(std::make_shared<TillwardInstance>());
    IAPHelper::InitIsRich();
    StartPlatform();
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

void EconomyTest::StartWith(const std::string& key, const std::string& text) {
    stored->SetString(key, text);
    stored->Save();
    Kill();
}

}  // namespace game
