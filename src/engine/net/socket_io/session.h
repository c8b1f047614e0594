#pragma once

#include "engine/net/socket_io/socket_manager.h"
#include "engine/net/web_request.h"
#include "engine/net/web_socket.h"

#include <algorithm>
#include <optional>

namespace engine::socket_io {

// Dismissal: the server has ended it, and not a bad line. Sleep: the device slept, and both the server and
// the network may have given it up meanwhile.
enum class Ending { LostLine, Dismissal, Sleep };

// One Engine.IO connection, from its handshake to its loss. It begins with long-polling, changes to a
// WebSocket if it can, and answers the server's pings; only messages get through to its owner.
class Session {
public:
    // After a sleep the network takes a moment to wake up.
    Session(std::string address, const SocketOptions& options, Ending former = Ending::LostLine);

    // The frames of the messages that have arrived since the last call.
    std::vector<WebSocketFrame> Advance();
    void Send(WebSocketFrame frame);
    // Sends what waits and a farewell, as far as that can be done without waiting for an answer.
    void Close();

    bool HasOpened() const { return !sid.empty(); }
    bool IsPaused() const { return stage == Stage::Pausing; }
    bool IsUpgraded() const { return stage == Stage::Upgraded; }
    // Why it has ended, once it has.
    const std::optional<std::string>& Loss() const { return loss; }
    Ending HowItEnded() const { return ending; }
    // For how long the server hasn't been heard, in seconds. A request that it has taken counts too.
    double SilentFor() const;

private:
    enum class Stage { Polling, Probing, Pausing, Upgraded };

    void NoticeSleep();
    void RepeatHandshake();
    void AdvancePolling();
    void AdvanceWebSocket();
    void AdvanceUpgrade();
    void Flush();
    void Receive(WebSocketFrame frame);
    void ReadHandshake(std::string_view text);
    void BeginUpgrade();
    void Lose(std::string why, Ending how = Ending::LostLine);
    void LoseFor(const HttpResponse& refusal);

    std::string UrlOf(std::string_view transport) const;
    HttpRequest PollingRequest() const;
    HttpRequest PostOfWaitingFrames();

    std::string address;
    SocketOptions options;
    Stage stage = Stage::Polling;
    std::string sid;
    std::string serverAddress;
    size_t largestPost = 1'000'000;
    double longestSilence;
    double advancedAt;
    std::optional<double> wokeAt;
    double lastHeardAt;
    double postTakenAt = 0;
    double upgradeBegunAt = 0;
    std::optional<double> handshakeDueAt;
    std::optional<WebRequest> poll;
    std::vector<WebRequest> earlierHandshakes;
    std::optional<WebRequest> post;
    std::unique_ptr<WebSocket> webSocket;
    std::deque<WebSocketFrame> waiting;
    std::vector<WebSocketFrame> messages;
    std::optional<std::string> loss;
    Ending ending = Ending::LostLine;
};

}  // namespace engine::socket_io
