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
// In seconds: what got lost goes again for so long. Later it would surprise who has written it.
constexpr double longestWorthwhile = 60;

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
    const auto deed = deeds.insert(deeds.end(), {.kind = std::move(kindOfDeed),
                                                 .teamId = std::move(teamId),
                                                 .eventName = std::move(eventName),
                                                 .argument = std::move(argument),
                                                 .begunAt = Now(),
                                                 .since = Now()});
    const platform::DisposeGuard ended([&] {
        // The room may still tell of it, and must not be taken to mean another.
        const bool mayCome = deed->posts > 0 && !deed->IsOver();
        mayCome ? deed->Become(Deed::State::GivenUp) : void(deeds.erase(deed));
    });
    const double end = Now() + patience;
    co_await engine::WaitUntil([&] {
        // First of all: the room may have let us in since the last look, and after all that time.
        if (!deed->IsOver()) Advance(*deed);
        return deed->IsOver() || (Now() >= end && !IsInDoubt(*deed) && !IsBeingLetIn(*deed));
    });
    if (deed->state == Deed::State::Told) co_return true;
    QorviLogger::LogWarning(
        Line(fmt::format("Deliver eventType:{}, the room stays silent", deed->eventName)));
    co_return false;
}

void Connector::Advance(Deed& deed) {
    if (!Connected()) return;
    const double waited = Now() - std::max(deed.since, connectedAt);
    const bool isWorthwhile = Now() - deed.begunAt < longestWorthwhile;
    if (deed.state == Deed::State::Sent) {
        if (IsRoomSilent(waited)) RenewLine();
    } else if (MayPost(deed)) {
        if (!isWorthwhile || deed.posts == mostPosts) return deed.Become(Deed::State::Refused);
        deed.Become(Deed::State::Sent);
        ++deed.posts;
        socketManager->GetSocket().Emit(deed.eventName, {deed.argument});
    } else if (isWorthwhile && deed.teamId == troupel->MyTeamId() && IsRoomSilent(waited)) {
        // The line is open, and yet leads into no room.
        RenewLine();
    }
}

void Connector::WithdrawFarewell(std::string_view teamId) {
    const engine::JsonValue leaving(QorviChatConstants::LeaveSubType);
    for (Deed& deed : deeds) {
        if (deed.teamId == teamId && !deed.IsOver() && deed.argument["subType"] == leaving)
            deed.Become(Deed::State::Refused);
    }
}

// Once it has left the phone it may be there, however long the room's word takes. To call it lost would be a
// guess, and have it written twice.
bool Connector::IsInDoubt(const Deed& deed) const {
    return deed.posts > 0 && deed.teamId == troupel->MyTeamId();
}

// A line takes several answers to open. On a slow one that is longer than a player waits for a dead one.
bool Connector::IsBeingLetIn(const Deed& deed) const {
    using enum engine::socket_io::SocketManager::State;
    const bool isWorthwhile = deed.teamId == troupel->MyTeamId() && Now() - deed.begunAt < longestWorthwhile;
    return isWorthwhile && socketManager && socketManager->CurrentState() == Open &&
           socketManager->SilentFor() < TimeoutSec;
}

// What was sent on a former line may have arrived there. The room's log tells, once this run has had an
// earlier one: nobody could say which lines of the first are new. So even the first line waits for that.
bool Connector::MayPost(const Deed& deed) const {
    const bool isInRoom = registered && std::ranges::count(EnteredTeamList, deed.teamId) > 0;
    return isInRoom && waitingEvents.empty() && (_chatLogUpdated || deed.teamId != troupel->MyTeamId());
}

// A line may become slow from one moment to the next, and a new one takes several answers to open.
double Connector::LongestAnswer() const {
    constexpr double atLeast = 8;
    return entryTook ? std::max(atLeast, 2 * *entryTook) : TimeoutSec;
}

// As long as the server speaks, the room's word may be on its way.
bool Connector::IsRoomSilent(double waited) const {
    const bool isLineSilent = socketManager->SilentFor() > LongestAnswer();
    return waited > (isLineSilent ? 1 : 2) * LongestAnswer();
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
            HearOfHelp(message.SenderId, sender);
    }
    knownMessages = std::move(ids);
}

// Who has tried it twice has helped once.
void Connector::HearOfHelp(const std::string& requestUserId, const std::string& senderUserId) {
    const std::string kind = Deed::Help(requestUserId, senderUserId);
    for (Deed& deed : deeds) {
        if (deed.kind == kind && deed.posts > 0 && !deed.IsOver()) deed.Become(Deed::State::Told);
    }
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
