#include "engine/net/socket_io/socket_manager.h"
#include "platform/utilities/dispose_guard.h"
#include "services/team/chat/qorvi_chat_constants.h"
#include "services/team/chat/qorvi_chat_server_connector.h"
#include "services/team/operations.h"

#include <algorithm>

#include <fmt/format.h>

namespace services::team {

using engine::Task;
using foundation::QorviLogger;
using Connector = QorviChatServerConnector;

namespace {

// A server may refuse something without a word. It isn't asked for ever.
constexpr int mostPosts = 3;

}  // namespace

std::string Connector::Deed::Writing(std::string_view teamId, ChatType type, std::string_view userId) {
    return fmt::format("{} writes {} to {}", userId, static_cast<int>(type), teamId);
}

std::string Connector::Deed::Help(std::string_view requestUserId, std::string_view senderUserId) {
    return fmt::format("{} helps {}", senderUserId, requestUserId);
}

void Connector::Deed::Become(State next) {
    state = next;
    since = Now();
}

// -- sending

Task<bool> Connector::Deliver(std::string kindOfDeed, double patience, std::string teamId,
                              std::string eventName, engine::JsonValue argument) {
    if (!socketManager) co_return false;
    const auto deed = Begin({.kind = std::move(kindOfDeed),
                             .teamId = std::move(teamId),
                             .eventName = std::move(eventName),
                             .argument = std::move(argument),
                             .since = Now()});
    const platform::DisposeGuard ended([&] {
        // The room may still tell of it, and must not be taken to mean another.
        const bool mayCome = deed->posts > 0 && deed->state != Deed::State::Told;
        mayCome ? deed->Become(Deed::State::GivenUp) : void(deeds.erase(deed));
    });
    const double end = Now() + patience;
    co_await engine::WaitUntil([&] {
        if (!deed->IsOver() && Now() < end) Advance(*deed);
        return deed->IsOver() || Now() >= end;
    });
    if (deed->state == Deed::State::Told) co_return true;
    QorviLogger::LogWarning(
        Line(fmt::format("Deliver eventType:{}, the room stays silent", deed->eventName)));
    co_return false;
}

// What somebody had given up and tries again may have arrived after all, or be on its way.
std::list<Connector::Deed>::iterator Connector::Begin(Deed deed) {
    const auto former = std::ranges::find_if(deeds, [&](const Deed& candidate) {
        return candidate.state == Deed::State::GivenUp && candidate.kind == deed.kind &&
               candidate.argument == deed.argument;
    });
    if (former == deeds.end()) return deeds.insert(former, std::move(deed));
    deed.posts = 1;
    if (former->since > connectedAt) deed.state = Deed::State::Sent;
    *former = std::move(deed);
    return former;
}

void Connector::Advance(Deed& deed) {
    if (!Connected()) return;
    const double waited = Now() - std::max(deed.since, connectedAt);
    if (deed.state == Deed::State::Sent) {
        if (waited > LongestAnswer())
            deed.posts < mostPosts ? RenewLine() : deed.Become(Deed::State::Refused);
    } else if (MayPost(deed)) {
        deed.Become(Deed::State::Sent);
        ++deed.posts;
        socketManager->GetSocket().Emit(deed.eventName, {deed.argument});
    } else if (waited > TimeoutSec && deed.teamId == troupel->MyTeamId()) {
        // The line is open, and yet leads into no room.
        RenewLine();
    }
}

// What was sent on a former line may have arrived there. The room's log tells.
bool Connector::MayPost(const Deed& deed) const {
    const bool isInRoom = registered && std::ranges::count(EnteredTeamList, deed.teamId) > 0;
    return isInRoom && waitingEvents.empty() &&
           (deed.posts == 0 || _chatLogUpdated || deed.teamId != troupel->MyTeamId());
}

// A slow line is no dead one, and one may become slow. Half of the player's patience is left for another.
double Connector::LongestAnswer() const {
    constexpr double atLeast = 4.5;
    return entryTook ? std::max(atLeast, 2 * *entryTook) : TimeoutSec;
}

// A phone that changes from one network to another goes on speaking into the void, for up to a minute.
void Connector::RenewLine() {
    QorviLogger::Log(Line("RenewLine"));
    socketManager->Close();
    socketManager->Open();
}

// -- hearing

void Connector::HearOf(const ChatMessage& message) {
    if (knownMessages && !knownMessages->insert(message.UId).second) return;
    HearOf(Deed::Writing(message.TeamId, message.Type, message.SenderId), message.Message);
}

void Connector::HearOf(const std::vector<ChatMessage>& log) {
    std::set<std::string> ids;
    for (const ChatMessage& message : log) {
        ids.insert(message.UId);
        // The first log holds what was written in earlier runs.
        if (knownMessages && !knownMessages->contains(message.UId))
            HearOf(Deed::Writing(message.TeamId, message.Type, message.SenderId), message.Message);
        for (const std::string& sender : message.HeartSenderIdList)
            HearOf(Deed::Help(message.SenderId, sender));
    }
    knownMessages = std::move(ids);
}

// An earlier one may have been lost. But the server may also have changed the text.
void Connector::HearOf(const std::string& kindOfDeed, std::string_view text) {
    Deed* told = nullptr;
    for (auto deed = deeds.begin(); deed != deeds.end(); ++deed) {
        if (deed->posts == 0 || deed->kind != kindOfDeed) continue;
        const bool isExact = deed->argument["message"] == engine::JsonValue(text);
        if (deed->state == Deed::State::GivenUp && isExact) return void(deeds.erase(deed));
        if (deed->IsOver()) continue;
        if (!told || isExact) told = &*deed;
        if (isExact) break;
    }
    if (told) told->Become(Deed::State::Told);
}

}  // namespace services::team
