/*
 * Plays random steps on three simulated phones and checks after each slice of time that no game is
 * lost unless the owner gave it up. SavedGames knows from which game each one was made, so a newer
 * copy can be told from a foreign one. FickleOwner answers conflicts and notes the losing side
 * there. Wait drives the loop, starts sync rounds and calls Check, which compares cloud and phone
 * with what they held a moment before. At the end the line is mended and the phones must agree
 * with their accounts' clouds.
 */
#include "cloud_save_fixture.h"
#include "engine/core/random.h"
#include "foundation/diagnostics/login_info.h"

#include <cstdlib>
#include <map>
#include <set>

#include <nlohmann/json.hpp>

// Two accounts on three phones, whose lines are slow, jittery or cut, and which are killed at any moment,
// while he signs in and out, moves to another phone without his keys, and the cloud is set back. The coins
// are the number of a saved game, and each win makes a new one out of the phone's. SAVE_SEEDS=500 tries
// harder.

namespace platform::imprinta {
namespace {

// A tree of games, in which the index is the game and the entry its parent. Two wins from game 1
// give 2 and 3 with parents {0, 0, 1, 1}: both contain 1, but neither contains the other, so one
// may not silently replace the other.
struct SavedGames {
    int PlayOn(int game) {
        parents.push_back(game);
        return static_cast<int>(parents.size()) - 1;
    }
    bool IsPartOf(int earlier, int later) const {
        // A parent's number is smaller than its child's, so the walk from later ends at earlier or
        // below it. From 3 towards 2 it goes to 1 and stops: not a part.
        while (later > earlier)
            later = parents[static_cast<size_t>(later)];
        return later == earlier;
    }
    // He loses by it only what he has given up.
    bool MayReplace(int former, int next) const {
        // Giving up a game gives up those it was made from as well, so former may also be an
        // ancestor of a given-up one.
        return IsPartOf(former, next) ||
               std::ranges::any_of(givenUp, [&](int game) { return IsPartOf(former, game); });
    }

    std::vector<int> parents{0};
    std::set<int> givenUp;
};

int GameIn(const DataObjects& copy) {
    return static_cast<const CountRecord&>(*copy.at("coins")).count;
}

struct FickleOwner final : IDataConflictResolver {
    FickleOwner(SavedGames& games, engine::Random& random) : games(games), random(random) {}

    bool IsReadyToResolve() const override { return isFree; }
    void OnWillAsk(ConflictQuestion question) override { isBetweenAccounts = question.isBetweenAccounts; }
    engine::Task<ResolveDataConflictResult> Execute(std::string, DataObjects phone, std::string,
                                                    DataObjects cloud) override {
        const bool keeps = random.Next(0, 2) == 0;
        co_await engine::Delay(5 * random.NextDouble());
        // One time in five he decides nothing. Nothing is then entered as given up, so neither
        // copy may be lost.
        if (random.Next(0, 5) == 0) co_return ResolveDataConflictResult::None;
        // Who loads another account's game leaves this one in its own.
        if (keeps || !isBetweenAccounts) games.givenUp.insert(GameIn(keeps ? cloud : phone));
        // The loser is entered before the answer goes out, since the very next Check may see the
        // replacement.
        co_return keeps ? ResolveDataConflictResult::SelectClient : ResolveDataConflictResult::SelectServer;
    }

    SavedGames& games;
    engine::Random& random;
    bool isFree = true, isBetweenAccounts = false;
};

class ThreePhones : public CloudSaveTest {
public:
    explicit ThreePhones(int seed) : random(static_cast<uint64_t>(seed)) {
        Start("phone");
        SignIn();
        Restore("phone", "tablet");
        Start("guest's phone");
        coins->Set(games.PlayOn(0));
        // Time for the guest's game to reach the cloud, because GameOf needs a copy there for both
        // accounts.
        loop.RunFor(1);
        for (const char* account : {"player-1", "player-2"})
            inCloud[account] = GameOf(account);
        TakeUp("phone");
    }
    // What still runs belongs to a phone.
    ~ThreePhones() override { LetGo(); }
    void TestBody() override {}

    void Live() {
        for (int step = 0; step < 60 && !HasFailure(); ++step) {
            SpoilLine();
            switch (random.Next(0, 13)) {
                case 0:
                    TakeUp(phones[random.Next(0, 3)]);
                    break;
                case 1:
                    owner->isFree = random.Next(0, 3) > 0;
                    break;
                case 2:
                case 3:
                    if (signing.IsDone()) signing = SignInOrOut();
                    break;
                case 4:
                    if (HasCopy(Account())) backups[Account()] = Cloud(Account());
                    break;
                case 5:
                    SetBack(Account());
                    break;
                case 6:
                    MoveWithoutKeys(phones[random.Next(0, 3)], phones[random.Next(0, 3)]);
                    break;
                default:
                    // Six of the thirteen draws are wins. shown takes the new game at once, so
                    // that losing it before the next Check still counts.
                    coins->Set(shown = games.PlayOn(coins->Count()));
            }
            Wait(9 * random.NextDouble());
        }
        servers.ClearFaults();
        network.wayToServers = {};
        owner->isFree = true;
        // In the first round a later phone can still upload over what an earlier one agreed with,
        // so each is visited again.
        for (int round = 0; round < 2; ++round) {
            for (const char* phone : phones) {
                TakeUp(phone);
                Wait(60);
                EXPECT_EQ(GameOf(Account()), coins->Count());
            }
        }
    }

private:
    // Empty until a backup without keys has got a new one.
    static std::string Account() { return OstraneHelper::UserId().value_or(""); }
    bool HasCopy(const std::string& account) {
        return servers.Get<backend::CloudSaveService>().State().contains(account);
    }
    backend::Json& Cloud(const std::string& account) {
        return servers.Get<backend::CloudSaveService>().State().at(account);
    }
    int GameOf(const std::string& account) {
        const std::string coinsThere = Cloud(account).at("data").at("coins");
        return engine::FromJsonText<CountRecord>(coinsThere).count;
    }
    void SetBack(const std::string& account) {
        if (!backups.contains(account)) return;
        // Until a phone brings it back, it is lost.
        games.givenUp.insert(GameOf(account));
        Cloud(account) = backups[account];
        inCloud[account] = GameOf(account);
    }

    void LetGo() { syncing = {}, signing = {}, starting = {}; }
    // What only the next one held is lost.
    void MoveWithoutKeys(const std::string& from, const std::string& to) {
        // Taken up first only to learn its game, which TakeUp leaves in shown, because the move is
        // about to cost that phone its own.
        TakeUp(to);
        games.givenUp.insert(shown);
        TakeUp(from);
        Restore(from, to);
        TakeUp(to, Keys::Lost);
    }

    enum class Keys { Kept, Lost };
    void TakeUp(const std::string& device, Keys keys = Keys::Kept) {
        LetGo();
        phone.device.facts.uniqueId = device;
        SwitchOn(device);
        // After SwitchOn, so that the key goes from this device's preferences, and before
        // InitAsync, which would otherwise find the old login.
        if (keys == Keys::Lost)
            engine::Preferences::Current().DeleteKey(foundation::LoginInfo::preferenceKey);
        ImprintaHelper::SetDataConflictResolver(owner);
        starting = OstraneHelper::InitAsync();
        refusals = ImprintaHelper::OnFailUploadData().Add([this](UploadFailReason) { isRoundDue = true; });
        isRoundDue = true;
        // Both are read afresh, so that Check compares only what changes on one phone and doesn't
        // take the switch of phones for a loss.
        account = Account();
        shown = coins->Count();
    }
    // As the game does it.
    void Wait(double seconds) {
        for (const double end = loop.UnscaledTime() + seconds; loop.UnscaledTime() < end && !HasFailure();) {
            const bool isIdle = starting.IsDone() && signing.IsDone() && syncing.IsDone();
            if (isIdle && (isRoundDue || ImprintaHelper::Stage() != SyncStage::Settled)) syncing = Round();
            loop.RunFor(0.05);
            Check();
        }
    }
    engine::Task<> Round() {
        // Cleared before the upload, so that a refusal during the round asks for another one.
        isRoundDue = false;
        const auto outcome =
            co_await ImprintaHelper::SyncWithInitLoginResult(LoginResult::Success, TYPE::NONE);
        if (!outcome.IsWell()) co_await engine::Delay(2);
    }
    static engine::Task<> SignInOrOut() {
        if (OstraneHelper::IsSocialLoggedIn()) co_return co_await OstraneHelper::SocialLogout();
        const LoginResult login = co_await OstraneHelper::SocialLogin(TYPE::GOOGLE);
        ImprintaHelper::TakeFailedChoiceOfAccount();
        if (login == LoginResult::Success || login == LoginResult::SuccessWithResolveDuplicateLogin)
            co_await ImprintaHelper::SyncWithSocialLoginResult(login, TYPE::GOOGLE);
    }

    void Check() {
        if (HasCopy(Account())) inCloud.try_emplace(Account(), GameOf(Account()));
        for (auto& [owner, game] : inCloud) {
            const int former = std::exchange(game, GameOf(owner));
            EXPECT_TRUE(games.MayReplace(former, game)) << owner << ": " << game << " over " << former;
        }
        const int former = std::exchange(shown, coins->Count());
        const std::string formerAccount = std::exchange(account, Account());
        // A game that doesn't come along must be in its account's cloud.
        const bool isLeft = account != formerAccount && !games.IsPartOf(former, shown);
        // Say the phone goes from game 8 of player-1 to game 3 of player-2, which was not made
        // from 8. Then player-1's cloud must hold 8 or a game made from it, unless 8 was given up.
        // The loop above has just refreshed inCloud.
        const int next = isLeft ? inCloud[formerAccount] : shown;
        EXPECT_TRUE(games.MayReplace(former, next)) << "on the phone: " << next << " over " << former;
    }
    void SpoilLine() {
        static constexpr const char* paths[] = {
            "", "", "/UpdateData", "/ReplaceDataIfNotEqual", "/UpdateDeviceId", "/LoadDataIfNotEqual"};
        // A generator of its own, so that the number of requests doesn't shift the draws that
        // choose the steps.
        network.wayToServers = [this] { return way.NextDouble(); };
        // Of ten draws, 0 is a dead server, 1 a silent one, 2 an error 500 and 3 or 4 a cut
        // connection; 5 to 9 only have the delay of up to three seconds.
        const int kind = random.Next(0, 10);
        servers.SetFault("imprinta", {.down = kind == 0,
                                      .silent = kind == 1,
                                      .status = kind == 2 ? 500 : 0,
                                      .delay = 3 * random.NextDouble(),
                                      .cut = kind == 3 || kind == 4,
                                      .path = paths[random.Next(0, 6)]});
    }

    static constexpr const char* phones[] = {"phone", "tablet", "guest's phone"};
    engine::Random random, way{7};
    SavedGames games;
    std::shared_ptr<FickleOwner> owner = std::make_shared<FickleOwner>(games, random);
    engine::Task<> starting, signing, syncing;
    engine::Subscription refusals;
    bool isRoundDue = false;
    std::string account;
    int shown = 0;
    std::map<std::string, int> inCloud;
    std::map<std::string, backend::Json> backups;
};

TEST(RandomSavesTest, NobodyLosesWhatHeHasNotGivenUp) {
    const char* const seeds = std::getenv("SAVE_SEEDS");
    for (int seed = 1; seed <= (seeds ? std::atoi(seeds) : 4) && !testing::Test::HasFailure(); ++seed) {
        SCOPED_TRACE(seed);
        ThreePhones(seed).Live();
    }
}

}  // namespace
}  // namespace platform::imprinta
