#pragma once

#include "backend/services/cloud_save_service.h"
#include "engine/core/files.h"
#include "engine/core/temporary_folder.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/cloud_save/duplicate_login_resolver.h"
#include "platform/cloud_save/imprinta_extern.h"
#include "platform/cloud_save/imprinta_helper.h"
#include "platform/profile/profile.h"
#include "support/account_fixture.h"
#include "support/instant_bridge.h"

namespace platform::imprinta {

struct CountRecord final : DataObjectBase {
    std::string ToJsonStr() const override { return engine::ToJsonText(*this); }
    void Fields(engine::JsonFields& fields) { fields.Required("count", count); }

    int count = 0;
};

// As a feature does, it holds its state in memory, and saves and uploads each change.
class CountConverter final : public DataConverterBase {
public:
    explicit CountConverter(std::string key) : key(key), count(engine::Preferences::Current().GetInt(key)) {}

    int Count() const { return count; }
    void Set(int value) {
        if (value == refused) throw std::runtime_error("no room");
        count = value;
        engine::Preferences::Current().SetInt(key, value);
        engine::Preferences::Current().Save();
        ImprintaHelper::UploadClientData(key, -1);
    }

    std::string Key() const override { return key; }
    bool IsReadyToSync() const override { return isReady; }
    bool IsKnown() const override { return isKnown; }
    std::unique_ptr<DataObjectBase> LoadFromClient(int) const override {
        auto record = std::make_unique<CountRecord>();
        record->count = count;
        return isBroken ? nullptr : std::move(record);
    }
    void ClearDataBeforeSaveToClient(const DataObjects&) override {}
    void SaveToClient(const DataObjectBase& data) override {
        Set(static_cast<const CountRecord&>(data).count);
    }
    std::unique_ptr<DataObjectBase> LoadFromJsonStr(const std::string& jsonStr) const override {
        return std::make_unique<CountRecord>(engine::FromJsonText<CountRecord>(jsonStr));
    }

    bool isReady = true;
    bool isKnown = true;
    bool isBroken = false;
    std::optional<int> refused;

private:
    std::string key;
    int count;
};

// Takes two frames to choose. Without an answer it fails.
struct ChoosingPlayer final : IDataConflictResolver {
    bool IsReadyToResolve() const override { return isFree; }
    bool MayTakeUnasked(const DataObjects&, const DataObjects&) const override {
        return mayTakeUnasked.value();
    }
    bool IsReadable(const DataObjects& copy) const override { return copy.contains("coins"); }
    void OnWillAsk(ConflictQuestion question) override { timesAskedAnew += question.isAskedAnew; }
    engine::Task<ResolveDataConflictResult> OfferToReplaceDamagedCopy(std::string, DataObjects) override {
        ++timesToldOfDamage;
        co_return choice.value();
    }
    engine::Task<ResolveDataConflictResult> Execute(std::string, DataObjects, std::string serverLastUpdatedAt,
                                                    DataObjects) override {
        ++timesAsked;
        cloudsTime = serverLastUpdatedAt;
        if (const auto happening = std::exchange(whileAsked, {})) happening();
        co_await engine::NextFrame();
        co_await engine::NextFrame();
        if (secondsOfThought > 0) co_await engine::Delay(secondsOfThought);
        co_return choice.value();
    }

    std::optional<ResolveDataConflictResult> choice = ResolveDataConflictResult::None;
    std::function<void()> whileAsked;
    std::optional<bool> mayTakeUnasked = true;
    bool isFree = true;
    std::string cloudsTime;  // of the copy that he was shown
    double secondsOfThought = 0;
    int timesAsked = 0, timesAskedAnew = 0, timesToldOfDamage = 0;
};

// Devices by name, each with preferences in a file. Level and coins matter to the player, hearts don't.
class CloudSaveTest : public AccountTest {
protected:
    using Choice = ResolveDataConflictResult;

    ~CloudSaveTest() override { foundation::Singletons::Reset(); }

    // Kills the game that runs, and starts it on that device, up to its login.
    void Launch(const std::string& device) {
        SwitchOn(device);
        StartAccount();
    }
    void SwitchOn(const std::string& device) {
        const std::optional<std::string> onDisk = engine::ReadFile(file);
        Restart();
        stored.reset();
        if (onDisk) EXPECT_FALSE(engine::ReplaceFile(file, *onDisk));
        stored.emplace(file = folder.Path() / device);
        Profile::KeepLocalLogOn();
        ImprintaHelper::Init();
        ImprintaHelper::AddDataConverter(level = std::make_shared<CountConverter>("level"));
        ImprintaHelper::AddDataConverter(coins = std::make_shared<CountConverter>("coins"));
        ImprintaHelper::AddDataConverter(hearts = std::make_shared<CountConverter>("hearts"));
        ImprintaHelper::SetTargetKey({{"level", {"count"}}, {"coins", {"count"}}});
        ImprintaHelper::SetDataConflictResolver(player);
        OstraneHelper::AddLoginBridge(std::make_unique<InstantBridge>());
        OstraneHelper::SetDuplicateLoginResolver(std::make_shared<DuplicateLoginResolver>());
    }
    // What the system's backup brings from one to another.
    void Restore(const std::string& from, const std::string& to) {
        EXPECT_FALSE(engine::ReplaceFile(folder.Path() / to, *engine::ReadFile(folder.Path() / from)));
    }
    SyncResult Sync() {
        return Await(ImprintaHelper::SyncWithInitLoginResult(LoginResult::Success, TYPE::NONE)).result;
    }
    SyncResult Start(const std::string& device) {
        Launch(device);
        return Sync();
    }
    void Reach(int newLevel, int newCoins, int newHearts) {
        level->Set(newLevel);
        coins->Set(newCoins);
        hearts->Set(newHearts);
        loop.RunFor(1);
    }
    SyncObstacle WhyAccountWasKept() { return ImprintaHelper::TakeFailedChoiceOfAccount().value().obstacle; }
    LoginResult SignIn() { return Await(OstraneHelper::SocialLogin(TYPE::GOOGLE)); }

    // "40 900 5"
    std::string OnDevice() const {
        return fmt::format("{} {} {}", level->Count(), coins->Count(), hearts->Count());
    }
    std::string OnServer(const std::string& userId = "player-1");
    size_t Calls() const { return servers.Requests("imprinta").size(); }

    std::shared_ptr<CountConverter> level, coins, hearts;
    std::shared_ptr<ChoosingPlayer> player = std::make_shared<ChoosingPlayer>();

private:
    engine::TemporaryFolder folder;
    std::filesystem::path file;
    std::optional<engine::Preferences> stored;
};

}  // namespace platform::imprinta
