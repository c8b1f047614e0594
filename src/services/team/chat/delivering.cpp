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
constexpr int mostTries = 3;

double Now() {
    return engine::FrameLoop::Current().Time();
}

}  // namespace

std::string Connector::Deed::Writing(std::string_view teamId, ChatType type, std::string_view userId) {
    return fmt::format("{} writes {} to {}", userId, static_cast<int>(type), teamId);
}

std::string Connector::Deed::Help(std::string_view requestUserId, std::string_view senderUserId) {
    return fmt::format("{} helps {}", senderUserId, requestUserId);
}

// -- sending

Task<bool> Connector::Deliver(std::string kindOfDeed, double patience, std::string teamId,
                              std::string eventName, engine::JsonValue argument) {
    if (!socketManager) co_return false;
    const auto deed = deeds.insert(deeds.end(), {std::move(kindOfDeed)});
    const platform::DisposeGuard ended([&] { deeds.erase(deed); });
    const double end = Now() + patience;
    for (int tries = 0; tries < mostTries && Now() < end; ++tries) {
        co_await WaitAtMost(end - Now(), [&] { return Connected(); });
        const int line = lostLines;
        const auto waitOnThisLine = [&](double seconds, std::function<bool()> condition) {
            return WaitAtMost(std::min(seconds, end - Now()),
                              [=, this] { return lostLines != line || condition(); });
        };
        // A long log takes its time.
        co_await waitOnThisLine(deed->wasSent ? patience : TimeoutSec,
                                [&] { return deed->isTold || MayPost(*deed, teamId); });
        const bool isSent = !deed->isTold && MayPost(*deed, teamId);
        if (isSent) {
            deed->wasSent = true;
            co_await EmitStringAsJsonAsync(eventName, argument);
            co_await waitOnThisLine(TimeoutSec, [&] { return deed->isTold; });
        }
        if (deed->isTold) co_return true;
        const bool isRoomExpected = isSent || teamId == troupel->MyTeamId();
        if (lostLines == line && isRoomExpected && Now() < end) RenewLine();
    }
    QorviLogger::LogWarning(Line(fmt::format("Deliver eventType:{}, the room stays silent", eventName)));
    co_return false;
}

// What was sent on a former line may have arrived there. The room's log tells.
bool Connector::MayPost(const Deed& deed, const std::string& teamId) const {
    const bool isInRoom = Connected() && registered && std::ranges::count(EnteredTeamList, teamId) > 0;
    return isInRoom && (!deed.wasSent || _chatLogUpdated || teamId != troupel->MyTeamId());
}

// A phone that changes from one network to another goes on speaking into the void, for up to a minute.
void Connector::RenewLine() {
    if (!Connected()) return;
    QorviLogger::Log(Line("RenewLine"));
    socketManager->Close();
    socketManager->Open();
}

// -- hearing

void Connector::HearOf(const ChatMessage& message) {
    if (knownMessages && !knownMessages->insert(message.UId).second) return;
    HearOf(Deed::Writing(message.TeamId, message.Type, message.SenderId));
}

void Connector::HearOf(const std::vector<ChatMessage>& log) {
    std::set<std::string> ids;
    for (const ChatMessage& message : log) {
        ids.insert(message.UId);
        // The first log holds what was written in earlier runs.
        if (knownMessages && !knownMessages->contains(message.UId))
            HearOf(Deed::Writing(message.TeamId, message.Type, message.SenderId));
        for (const std::string& sender : message.HeartSenderIdList)
            HearOf(Deed::Help(message.SenderId, sender));
    }
    knownMessages = std::move(ids);
}

void Connector::HearOf(const std::string& kindOfDeed) {
    const auto deed = std::ranges::find_if(deeds, [&](const Deed& candidate) {
        return candidate.wasSent && !candidate.isTold && candidate.kind == kindOfDeed;
    });
    if (deed != deeds.end()) deed->isTold = true;
}

}  // namespace services::team
