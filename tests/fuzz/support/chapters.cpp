/*
 * Scripts the stages in the life of one player as a table of chapters. Each has a date, a function
 * that plays the game by button names and direct calls, and the beginnings of the places whose
 * data may be edited; some also change the servers' state or pass arguments to the game. Chapters
 * build on each other: the account, the name and the cloud copy of one are used by later ones.
 * Most play functions are put together from smaller ones, so a change to a shared step reaches
 * several chapters.
 */
#include "support/chapters.h"

#include "backend/services/cloud_save_service.h"
#include "backend/services/cloud_services.h"
#include "backend/services/control_center_service.h"
#include "backend/services/gift_service.h"
#include "backend/services/remote_config_service.h"
#include "backend/services/store_update_service.h"
#include "backend/team/chat_service.h"
#include "game/meta/economy/lives/inbox_system.h"
#include "game/social/league/vantrell_league_helper.h"
#include "game/social/race/devad_ovizu_helper.h"
#include "game/social/rush/dazezi_deda_helper.h"
#include "game/social/team/widgets/team_screen_helper.h"
#include "platform/account/ostrane_helper.h"
#include "platform/common_db/common_db_helper.h"
#include "platform/common_db/common_db_prefs.h"
#include "platform/player_record/pivrel_helper.h"
#include "platform/time/server_time.h"
#include "platform/update/store_update_checker.h"
#include "resources/bundles/asset_bundle_helper.h"
#include "services/leaderboard/marquel_helper.h"
#include "support/edits.h"

#include <algorithm>

#include <nlohmann/json.hpp>

namespace fuzz {
namespace {

using backend::Backend;
using game::troupel::Teams;

// The gifts, the cloud copy and the team lookup all go by this id, so it has to be the one under
// which the servers know the player.
constexpr const char* firstAccount = "player-1";
const backend::ChatAuthor teammate{"guest-1499", "Bo"}, applicant{"guest-1500", "Cy"};

void LeaveGifts(Backend& servers) {
    servers.Get<backend::GiftService>().Send(firstAccount,
                                             {"coin", 50, "inventory", "Sorry", "For the outage"});
    servers.Get<backend::GiftService>().Send(firstAccount, {"coin1000", 1, "shop"});
    servers.Get<backend::ControlCenterService>().LeaveMessage({"Hello", "A present", "coin", 5});
    servers.Get<backend::ControlCenterService>().SaveState();
    auto& remote = servers.Get<backend::RemoteConfigService>();
    remote.SetValue("all", "SkipInterstitialLevel", "12");
    // The value is JSON inside a string, with a list of objects in it, so the game has to parse it
    // a second time.
    remote.SetValue("all", "promotion", R"({"rewardDailyLimit": 3, "interstitialBlockedCountries": ["DE"],
        "interstitialZones": [{"Name": "shop", "When": 2, "Interval": 5}]})");
    remote.SaveState();
}

void Install(Player& player) {
    player.AnswerAll();
    // LeadATeam and PlaySeason pass the same name later.
    Teams().GetTroupel()->SetMyUserName("Ann");
    player.PlayLevel(Player::Outcome::Win);
}

// Reached through PlayEvents and StrollAround, so a button added here is visited in the chapters
// events, ends, home and restore.
void VisitIcons(Player& player) {
    player.Visit({"Rush", "DevadOvizuIcon", "ZedoZarizBanner", "ZazoviZarerBanner", "VuzezAriroBanner",
                  "PremiumPassIcon", "PiggyBankButton", "Inbox"});
}

// With the next win.
void TakeTheLead(const services::vantrell::SharedMyData& entry) {
    // A null entry means there is nothing to raise, and max keeps a score that is already above
    // 500.
    if (entry) entry->score = std::max(entry->score, 500);
}

// Serves both events and ends, about five days apart, so the steps have to work on either date.
void PlayEvents(Player& player) {
    player.AnswerAll();
    player.PlayLevel(Player::Outcome::Win);
    VisitIcons(player);
    // Enough for the prizes, without the levels.
    for (int win = 0; win < 15; ++win) {
        game::DevadOvizuHelper::OnLevelClear();
        player.Wait(0.1);
    }
    // The score goes up first, because the ClearLevel after it is the win that should take the
    // lead.
    TakeTheLead(game::DazeziDedaHelper::MyData());
    player.Call(game::DazeziDedaHelper::Instance().ClearLevel());
    game::InboxSystem::AddHeartMail(2, "Bo");
}

void StrollAround(Player& player) {
    player.AnswerAll();
    player.PlayLevel(Player::Outcome::Lose);
    VisitIcons(player);
    player.Visit({"ShopButton", "EpisodeButton", "HomeButton", "Settings"});
    player.Click({"MetaIcon"});
    // Gives what MetaIcon opens time to appear before Task is looked for.
    player.Wait(1);
    player.Click({"Task"});
    player.AnswerAll();
}

// Plays both sides of a team: the newcomers act through the chat service, and the player answers
// by clicks and client calls.
void LeadATeam(Player& player) {
    auto& chat = player.Servers().Get<backend::ChatService>();
    player.Call(Teams().CreateMyTeamAsync("Sugar Rush", "We bake every day.", 3, 0, true));
    const std::string teamId = chat.Teams().TeamIdOf(firstAccount);
    // Creating the team may have failed, for instance on an edited reply, and all that follows
    // needs its id.
    if (teamId.empty()) return;
    for (const backend::ChatAuthor& newcomer : {teammate, applicant}) {
        backend::TeamRegister teams = chat.Teams();
        // The application has to be registered by the time Accept is clicked, so it goes in before
        // the chat line that announces it.
        teams.Apply(teamId, teams.NewMember(newcomer.userId, newcomer.name, 10, 0));
        chat.Say(teamId, newcomer, "j", "wants to join");
        player.Wait(1);
        player.Click({"Accept"});
    }
    player.Click({"AskLives"});
    // Lives go both ways: the teammate answers the player's request, then makes one of his own for
    // Help to answer.
    chat.SendLife(teamId, teammate, firstAccount);
    chat.AskForLives(teamId, teammate, "Lives, please");
    player.Wait(0.5);
    player.Click({"Help"});
    // Both newcomers have to be in the team for this, so it comes after the loop that lets them
    // in.
    player.Call(Teams().PromoteMemberAsync(teammate.userId));
    player.Call(Teams().KickMemberAsync(applicant.userId, applicant.name));
    player.Call(Teams().SendGiftRequestAsync("event", "card"));
    player.Call(
        Teams().RequestGiftRequestAsync(firstAccount, teamId, "Ann", {.id = "cake"}, 3, "event", "card"));
    player.Call(Teams().EditTeamAsync(4, "Daily players only", false, 10));
    player.Call(Teams().UpdateMyScoreAsync(62));
    // The team info and its editor are both open by then, so Close comes twice.
    player.Click({"TeamInfo", "Edit", "Close", "Close"});
}

void JoinAndLeadTeams(Player& player) {
    player.Visit({"TeamButton"});
    player.Click({"View", "Close"});
    player.Call(Teams().JoinTeamAsync("team-13"));
    // Leaving the screen and coming back opens it anew, now as a member of team-13.
    player.Visit({"HomeButton", "TeamButton"});
    player.Call(Teams().SendNormalChatMessageAsync("Good morning"));
    player.Click({"TeamInfo", "Close"});
    // He leaves before LeadATeam, which looks up a single team for him and should find the new
    // one.
    player.Call(Teams().LeaveTeamAsync());
    LeadATeam(player);
    player.AnswerAll();
}

void ReadLeaderboards(Player& player) {
    player.Visit({"LeaderboardButton"});
    for (const char* const group : {"PlayersGroup", "TeamsGroup", "FriendsGroup"}) {
        player.Click({group, "Country", "World"});
        player.Scroll();
    }
    player.AnswerAll();
}

void ReadLeaderboardsAndChat(Player& player) {
    ReadLeaderboards(player);
    // Brings in the chat service, whose packets the leaderboard chapter lists among its places.
    player.Visit({"TeamButton"});
}

// Another device has played on.
void ChangeCloudCopy(Backend& servers) {
    auto& cloud = servers.Get<backend::CloudSaveService>();
    // Throws unless the player already has a copy in the cloud, so an earlier chapter must have
    // saved one.
    backend::Json& copy = cloud.State().at(firstAccount);
    copy["deviceId"] = "another";
    for (backend::Json& record : copy.at("data")) {
        // Each record is JSON text inside the copy. The path starts with "record", the same name
        // that Apply gets, so the edit hits this text and sets the index to 70, past the 60 that
        // install passes as --cleared.
        record = AsText(
            Edits{{{{"record", "highestClearedLevelIndex"}, 70}}}.Apply("record", record.get<std::string>()));
    }
    cloud.SaveState();
}

void Restore(Player& player) {
    StrollAround(player);
    player.PlayLevel(Player::Outcome::Win);
}

void PublishNews(Backend& servers) {
    backend::PublishBundle(servers,
                           {"dataset/b2", 99, "1.0.0", false, engine::AssetBundle::Pack({{"a", "b"}})});
    // 9999.1.0 outranks any ordinary version, so the update check has something newer to report.
    servers.Get<backend::StoreUpdateService>().Suggest("9999.1.0", 9999, 3, "Fresh levels");
    servers.Get<backend::StoreUpdateService>().SaveState();
}

engine::Task<> PlaySeason() {
    using services::marquel::MarquelHelper;
    const auto ongoing = co_await MarquelHelper::GetSeasonOngoing();
    // Either the reply or the season in it may be absent; the calls below then go out with an
    // empty id rather than being skipped.
    const std::string id = ongoing && ongoing->season ? ongoing->season->seasonId : "";
    co_await MarquelHelper::RegisterSeason(id, "US", "Ann", {});
    co_await MarquelHelper::UpdateSeason(id, "US", "Ann", 900, {});
    co_await MarquelHelper::GetSeasonLeaderBoard(id, "US");
    co_await MarquelHelper::GetSeasonTopPlayer(3);
}

// The league and the clients that the game has but doesn't call.
void UseOtherClients(Player& player) {
    using namespace platform;
    player.Wait(2);
    player.Click({"League", "Continue"});
    player.Wait(2);
    // Works on the entry that exists once the league has been entered, so the clicks above come
    // first.
    TakeTheLead(game::VantrellLeagueHelper::GetMyData());
    player.Click({"One win", "League", "Continue", "Close"});
    common_db::CommonDBPrefs::SetInt("cakes", 3);
    common_db::CommonDBPrefs::SetFloat("sugar", 0.5);
    common_db::CommonDBPrefs::SetString("baker", "Ann");
    // Tries both answers to a data conflict, with a wait so that the first can be dealt with
    // before the second arrives.
    for (const auto choice :
         {ResolveDataConflictResult::SelectClient, ResolveDataConflictResult::SelectServer}) {
        common_db::CommonDBHelper::OnCompleteDataSync(SyncResult::Success, choice);
        player.Wait(0.3);
    }
    pivrel::PivrelHelper::SetIsReady(true);
    player.Call(pivrel::PivrelHelper::UpdatePurchase("coin1000", "1.99"));
    player.Call(pivrel::PivrelHelper::GetData());
    player.Call(pivrel::PivrelHelper::GetGlobalData());
    player.Call(PlaySeason());
    player.Call(StoreUpdateChecker::InitializeAsync());
    player.Call(resources::AssetBundleHelper::InitializeAsync(resources::AssetBundleHelper::Storage(),
                                                              resources::TestVersions::Included));
    ServerTime::Instance().SwitchToFirebaseAPI("https://database.backend.test", {});
    player.Call(OstraneHelper::SocialLogin(OstraneHelper::TYPE::FACEBOOK));
    // Picks a person by place, as the names aren't known here; front() on an empty list would be
    // undefined.
    if (const auto people = player.Look().buttons; !people.empty()) player.Tap(people.front().place);
    player.Wait(2);
    // Eight days, 691200 seconds, to get past the end of the league so that its prize can be
    // claimed.
    player.Away(8 * 24 * 3600);
    player.Wait(2);
    player.Click({"League", "Claim"});
    player.Wait(1);
    player.Click({"Collect", "Close"});
}

}  // namespace

// Matches by beginning: "reply marquel/season" covers every path under it, and "reply time" also
// covers "reply timefunction".
bool Chapter::IsAbout(std::string_view place) const {
    return std::ranges::any_of(places, [&](const std::string& start) { return place.starts_with(start); });
}

const std::vector<Chapter>& Chapters() {
    // Dates rise from row to row, so a new chapter belongs where its date fits. The last two
    // fields may be left out; outage passes nullptr to get to its arguments.
    static const std::vector<Chapter> chapters{
        {"install",
         "2026-12-28T03:00:00",
         {"reply ostrane", "reply time", "reply remoteconfig", "reply country", "reply controlcenter",
          "reply eventlog", "reply hollicot", "reply imprinta", "reply pivrel", "reply commondb",
          "reply sdkconfig"},
         Install,
         LeaveGifts,
         {"--cleared", "60", "--road", "Player"}},
        {"events", "2026-12-28T04:00:00", {"stored", "reply vantrell"}, PlayEvents},
        {"home",
         "2026-12-29T05:00:00",
         {"stored", "reply ostrane", "reply time", "reply controlcenter", "reply hollicot",
          "reply vantrell/ReceiveReward"},
         StrollAround,
         LeaveGifts},
        {"team", "2026-12-29T06:00:00", {"reply troupel", "packet"}, JoinAndLeadTeams},
        {"leaderboard",
         "2026-12-29T07:00:00",
         {"reply marquel", "reply troupel", "packet"},
         ReadLeaderboardsAndChat},
        {"outage",
         "2026-12-29T08:00:00",
         {"cached", "headers"},
         ReadLeaderboards,
         nullptr,
         {"--fail", "all:status=503,retryAfter=600"}},
        {"restore", "2026-12-29T09:00:00", {"reply imprinta/LoadData"}, Restore, ChangeCloudCopy},
        {"ends", "2027-01-02T03:00:00", {"stored", "reply vantrell"}, PlayEvents},
        {"clients",
         "2027-01-02T04:00:00",
         {"reply vantrell", "reply commondb", "reply pivrel", "reply marquel/season", "reply storeupdate",
          "reply database", "reply storage", "reply timefunction", "reply ostrane/social"},
         UseOtherClients,
         PublishNews,
         {"--gallery", "League"}},
    };
    return chapters;
}

const Chapter& ChapterNamed(std::string_view name) {
    // The name has to be in the list, since the result of the search is dereferenced without a
    // check.
    return *std::ranges::find(Chapters(), name, &Chapter::name);
}

}  // namespace fuzz
