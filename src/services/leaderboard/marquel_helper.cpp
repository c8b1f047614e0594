/*
 * Keeps the player, team and friend lists and uploads the player's scores. A read of players or
 * teams goes through ReadList: while the service answers, the cache may run RequestList, whose
 * reply is handed to the file storage and then fills the local and global collections; during an
 * outage the files are read instead. Friends have no such cache or file. State is shared through
 * the one Client. The account callbacks must be registered before the account starts, or the
 * first-upload flag stays unset and nothing is fetched at start.
 */
#include "services/leaderboard/marquel_helper.h"

#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/core/platform_context.h"
#include "platform/device/native_interface.h"
#include "platform/utilities/prefs_util.h"
#include "services/leaderboard/cache/marquel_cache_storage.h"
#include "services/leaderboard/checked_call.h"
#include "services/leaderboard/wire/marquel_config.h"
#include "services/ranking/service_calls.h"
#include "services/ranking/timer_cache.h"

#include <fmt/format.h>

namespace services::marquel {
namespace {

using engine::Task;
using foundation::QorviConstants;
using foundation::QorviLogger;
using platform::LoginBridge;
using platform::LoginResult;
using platform::OstraneHelper;

constexpr const char* firstUploadKey = "MARQUEL_FIRST_UPLOAD";

// The worldwide and the home list of one kind, which come in one reply.
template <typename Response, typename Collection>
struct ListPair {
    using Cache = TimerCache<Response, TimerCacheRules{.readTakesAFrame = true,
                                                       .family = foundation::CodeFamily::Platform}>;

    // The callback holds this pair's address, so the pair must stay where it was built; the
    // deleted copy constructor rules out moving too. A reply with a global list alone leaves local
    // without data.
    explicit ListPair(typename Cache::Fetch fetch)
        : cache(std::make_shared<Cache>(std::chrono::hours(1), fetch)) {
        cache->OnUpdateCache([this](const Response& reply) {
            local.Update(reply.local);
            global.Update(reply.global);
        });
    }
    ListPair(const ListPair&) = delete;

    // Whether there was something to take. What was fetched in this run is never replaced.
    bool Restore(typename Cache::Value (*load)()) {
        if (cache->CachedData()) return false;
        cache->Restore(load());
        return cache->CachedData() != nullptr;
    }

    Collection local, global;
    std::shared_ptr<Cache> cache;
};

// Null stands for an outcome that must not become the list: account not ready, no answer, a
// refusal, or a reply without lists. Such a reply never reaches save, so it can't overwrite the
// file. One list of the two is enough.
template <typename Response>
Task<std::shared_ptr<const Response>> RequestList(Backend::Reply<Response> (*call)(Backend::Token,
                                                                                   const ListRequest&),
                                                  int (*save)(std::shared_ptr<const Response>)) {
    if (!co_await OstraneHelper::WaitReady()) co_return nullptr;
    std::optional<Response> reply = co_await call(OstraneHelper::AccessToken(), {MarquelHelper::Country()});
    if (!reply || IsFailure(*reply)) co_return nullptr;
    // It would wipe the rows and the cache file, and be believed for an hour.
    if (!reply->global && !reply->local) {
        QorviLogger::LogWarning("MarquelHelper :: the reply has neither a global nor a local list");
        co_return nullptr;
    }
    const auto list = std::make_shared<const Response>(std::move(*reply));
    save(list);
    co_return list;
}

Task<std::shared_ptr<const PlayersListResponse>> RequestPlayersList() {
    return RequestList(Backend::PlayersList, MarquelCacheStorage::SavePlayers);
}

Task<std::shared_ptr<const TeamsListResponse>> RequestTeamsList() {
    return RequestList(Backend::TeamsList, MarquelCacheStorage::SaveTeams);
}

// No list is not the same as an empty one: after a refusal Update leaves HasData false, while a
// player without friends gets HasData true and zero rows.
Task<RankedList<FriendItemData>> RequestPlayersFriends() {
    if (!co_await OstraneHelper::WaitReady()) co_return std::nullopt;
    const auto reply = co_await Backend::PlayersFriends(OstraneHelper::AccessToken(), {});
    co_return reply && !IsFailure(*reply) ? reply->friends : std::nullopt;
}

struct Client : foundation::Singleton<Client> {
    Client() { QorviLogger::Log("MarquelHelper Initialize"); }

    ListPair<PlayersListResponse, MarquelPlayerItemDataCollection> players{RequestPlayersList};
    ListPair<TeamsListResponse, MarquelTeamItemDataCollection> teams{RequestTeamsList};
    std::optional<MarquelFriendItemDataCollection> friendItemDatas;
    std::shared_ptr<const IExternalFunctionsDelegate> exFunctionsDelegate;
    bool cacheOnStart = false;
    bool isFirstUploadInternal = false;
    bool isRestored = false;
    std::vector<engine::Subscription> subscriptions;
};

bool IsFirstUpload() {
    return platform::PrefsUtil::GetBool(firstUploadKey, true);
}

// The flag is set before loading, so the files are tried once per run even if they hold nothing.
// Both lists are handled whichever was asked for; one that was already fetched is left alone and
// logged as False.
void EnsureRestored() {
    Client& client = Client::Instance();
    if (std::exchange(client.isRestored, true)) return;
    const auto word = [](bool restored) { return restored ? "True" : "False"; };
    const bool players = client.players.Restore(MarquelCacheStorage::LoadPlayers);
    const bool teams = client.teams.Restore(MarquelCacheStorage::LoadTeams);
    QorviLogger::Log(fmt::format("MarquelHelper :: EnsureRestored : players : {0} / teams : {1}",
                                 word(players), word(teams)));
}

bool IsOutage() {
    return OstraneHelper::IsServiceUnavailable({MarquelConfig::Url()});
}

// The collection is returned whether or not a fetch worked, so a caller has to look at HasData
// before it uses the rows.
template <typename Cache, typename Collection>
Task<const Collection*> ReadList(std::shared_ptr<Cache> cache, const Collection* collection) {
    if (IsOutage()) {
        EnsureRestored();
    } else {
        co_await cache->UpdateCacheIfNeed();
    }
    co_return collection;
}

Task<const MarquelFriendItemDataCollection*> ReadFriends() {
    auto& friends = Client::Instance().friendItemDatas;
    if (IsOutage()) co_return friends ? &*friends : nullptr;
    const RankedList<FriendItemData> fetched = co_await RequestPlayersFriends();
    // The collection is made once and then refilled in place, so pointers handed out earlier stay
    // good. A fetch that failed outside an outage still goes to Update and leaves no list.
    if (!friends) friends.emplace();
    friends->Update(fetched);
    co_return &*friends;
}

Task<int> Upload(std::string name, int score1, int score2, MetaData metaData) {
    constexpr const char* method = "UploadPlayerData";
    if (!co_await OstraneHelper::WaitReady()) co_return QorviConstants::Fail;
    CheckArgument(method, "name", name);
    const auto reply = co_await Backend::PlayersUpdate(
        OstraneHelper::AccessToken(),
        {OstraneHelper::UserId(), name, score1, score2, MarquelHelper::Country(), metaData});
    // A reply that reports failure comes back as -2; without a reply the pointer is null and the
    // result is Fail.
    if (!ValidateResponse(reply ? &*reply : nullptr, method))
        co_return reply ? MarquelHelper::refused : QorviConstants::Fail;
    // The exchange clears the flag in memory, so the first success writes the preference and later
    // ones in the run don't. The stored 0 reads back as false.
    if (std::exchange(Client::Instance().isFirstUploadInternal, false))
        platform::PrefsUtil::SetAndSave(firstUploadKey, 0);
    // The fetched lists don't have the new score yet. Marking them, rather than fetching here,
    // lets several uploads in a row share one fetch at the next read.
    MarquelHelper::ReserveUpdateAllCaches();
    co_return QorviConstants::Success;
}

// The first-upload flag is taken before cacheOnStart is tested, since Upload needs it even when no
// list is fetched at start.
void OnCompleteInitOstrane(LoginResult, LoginBridge::TYPE) {
    Client& client = Client::Instance();
    client.isFirstUploadInternal = IsFirstUpload();
    if (!client.cacheOnStart) return QorviLogger::Log("marquelhelper :: cache on start is fasle");
    MarquelHelper::UpdateAllCaches();
}

// MyRow is settled while the rows are built, against the user ID of that moment, so after a login
// the rows have to be built again.
void OnCompleteOstraneSocialLogin(LoginResult result, LoginBridge::TYPE) {
    if (IsSignedIn(result)) MarquelHelper::ReserveUpdateAllCaches();
}

}  // namespace

void MarquelHelper::SetExternalFunctionsDelegate(
    std::shared_ptr<const IExternalFunctionsDelegate> functionsDelegate) {
    Client::Instance().exFunctionsDelegate = std::move(functionsDelegate);
}

void MarquelHelper::SetOstraneCallback() {
    Client::Instance().subscriptions = {
        OstraneHelper::OnCompleteInit().Add(OnCompleteInitOstrane),
        OstraneHelper::OnCompleteSocialLogin().Add(OnCompleteOstraneSocialLogin)};
}

void MarquelHelper::SetCacheOnStart(bool cacheOnStart) {
    Client::Instance().cacheOnStart = cacheOnStart;
}

const IExternalFunctionsDelegate* MarquelHelper::ExFunctions() {
    return Client::Instance().exFunctionsDelegate.get();
}

// A missing delegate and an empty answer are treated alike: both fall back to the device's locale.
std::string MarquelHelper::Country() {
    const std::string chosen = ExFunctions() ? ExFunctions()->MyCountry() : "";
    return chosen.empty() ? platform::NativeInterface::GetCurrentLocaleID() : chosen;
}

int MarquelHelper::TeamCapacity() {
    const auto& teams = Client::Instance().teams.cache->CachedData();
    return teams ? teams->capacity : 0;
}

// Local and global share one cache because one reply fills both. A global read soon after this one
// needs no second request, unless an update was reserved in between.
Task<const MarquelPlayerItemDataCollection*> MarquelHelper::GetLocalPlayerItemDataCollection() {
    return ReadList(Client::Instance().players.cache, &Client::Instance().players.local);
}

Task<const MarquelPlayerItemDataCollection*> MarquelHelper::GetGlobalPlayerItemDataCollection() {
    return ReadList(Client::Instance().players.cache, &Client::Instance().players.global);
}

Task<const MarquelTeamItemDataCollection*> MarquelHelper::GetLocalTeamItemDataCollection() {
    return ReadList(Client::Instance().teams.cache, &Client::Instance().teams.local);
}

Task<const MarquelTeamItemDataCollection*> MarquelHelper::GetGlobalTeamItemDataCollection() {
    return ReadList(Client::Instance().teams.cache, &Client::Instance().teams.global);
}

Task<const MarquelFriendItemDataCollection*> MarquelHelper::GetFriendItemDataCollection() {
    return RunToItsEnd(ReadFriends());
}

bool MarquelHelper::IsWillUpdatePlayersCache() {
    return Client::Instance().players.cache->IsWillUpdate();
}

bool MarquelHelper::IsWillUpdateTeamsCache() {
    return Client::Instance().teams.cache->IsWillUpdate();
}

void MarquelHelper::UpdateAllCaches() {
    Client::Instance().players.cache->Update();
    Client::Instance().teams.cache->Update();
}

void MarquelHelper::ReserveUpdateAllCaches() {
    Client::Instance().players.cache->ReserveUpdate();
    Client::Instance().teams.cache->ReserveUpdate();
}

// The name and metadata are moved into Upload's own parameters, so the upload doesn't depend on a
// caller that has gone.
Task<int> MarquelHelper::UploadPlayerData(std::string name, int score1, int score2, MetaData metaData) {
    return RunToItsEnd(foundation::Guard<foundation::CodeFamily::Platform>(
        "MarquelHelper.UploadPlayerData", Upload(std::move(name), score1, score2, std::move(metaData))));
}

// True for an installation that ran before and has no stored flag; false on the very first run,
// and after a successful upload has stored 0. Without a platform context the answer is false as
// well.
bool MarquelHelper::IsNeedMigration() {
    const platform::PlatformContext* const context = platform::PlatformContext::Instance();
    return IsFirstUpload() && context && !context->IsFirstRun();
}

}  // namespace services::marquel
