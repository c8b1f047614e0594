/*
 * Runs one Engine.IO connection step by step: each Advance looks after the pending requests or the
 * WebSocket, hands the frames that came to Receive, and then flushes what waits to be sent.
 * Receive reads the handshake, queues answers to pings and collects messages for the caller. If
 * the handshake offers a WebSocket, one is tried beside the polling, and the stage goes from
 * Probing over Pausing to Upgraded, or back to Polling. Errors end in Lose, where the first reason
 * stands.
 */
#include "engine/net/socket_io/session.h"

#include "engine/core/clock.h"
#include "engine/net/network.h"
#include "engine/net/socket_io/polling_body.h"

#include <algorithm>

#include <fmt/format.h>

namespace engine::socket_io {
namespace {

// One who writes far too much must not cut off all those who are to read it.
constexpr size_t largestMessage = HttpRequest::longReply;
// Some servers refuse a body with more.
constexpr size_t mostFramesInAPost = 16;
constexpr std::string_view probe = "probe";
// In seconds. No frame takes so long.
constexpr double shortestSleep = 5;
constexpr double handshakeInterval = 2.5;  // right after a sleep

struct Handshake {
    std::string sid;
    std::vector<std::string> upgrades;
    int pingInterval = 0;  // milliseconds
    int pingTimeout = 0;
    int maxPayload = 1'000'000;

    void Fields(JsonFields& fields) {
        fields.Required("sid", sid);
        fields("upgrades", upgrades);
        fields.Required("pingInterval", pingInterval);
        fields.Required("pingTimeout", pingTimeout);
        fields("maxPayload", maxPayload);
        // HasOpened takes a filled sid as the sign of a read handshake, so an empty one can't be
        // accepted.
        if (sid.empty()) fields.Fail("sid", "it is empty");
    }
};

// The server's patience doesn't wait for a device that sleeps.
double SessionTime() {
    return std::chrono::duration<double>(Clock::TimeSinceBoot()).count();
}

WebSocketFrame FrameOf(TransportEvent event, std::string_view payload = "") {
    return {fmt::format("{}{}", static_cast<int>(event), payload)};
}

// A binary frame has no type digit, and an empty text has nothing to read one from; both count as
// messages. So any other type comes from a text of at least one character, and Receive may cut
// that off with substr(1).
TransportEvent EventOf(const WebSocketFrame& frame) {
    const bool isMessage = frame.kind == WebSocketFrame::Kind::Binary || frame.data.empty();
    return isMessage ? TransportEvent::Message : static_cast<TransportEvent>(frame.data[0] - '0');
}

}  // namespace

Session::Session(std::string address, const SocketOptions& options, Ending former)
    : address(std::move(address)),
      options(options),
      longestSilence(options.timeout),
      advancedAt(SessionTime()),
      lastHeardAt(advancedAt) {
    if (former == Ending::Sleep) handshakeDueAt = advancedAt + handshakeInterval;
    // Without a sid in its URL this first poll asks for a new session. Until the handshake is
    // read, longestSilence is options.timeout.
    poll.emplace(PollingRequest());
}

double Session::SilentFor() const {
    return SessionTime() - std::max(lastHeardAt, postTakenAt);
}

std::vector<WebSocketFrame> Session::Advance() {
    NoticeSleep();
    if (loss) return {};
    if (stage == Stage::Upgraded) {
        AdvanceWebSocket();
    } else {
        AdvancePolling();
        if (webSocket && !loss) AdvanceUpgrade();
    }
    // Counts from the last frame received; unlike in SilentFor, a post that was taken doesn't
    // prolong it.
    if (SessionTime() - lastHeardAt > longestSilence)
        Lose(HasOpened() ? "Ping timed out" : "Connection timed out");
    if (!loss) Flush();
    // Messages that came before a loss in this same call are still handed over.
    return std::exchange(messages, {});
}

void Session::Send(WebSocketFrame frame) {
    waiting.push_back(std::move(frame));
}

void Session::Close() {
    if (loss || !HasOpened()) return;
    Send(FrameOf(TransportEvent::Close));
    if (stage == Stage::Upgraded) return Flush();
    // A second request at a time would be refused; the server then notices by its pings.
    if (!post || post->Poll()) WebRequest(PostOfWaitingFrames()).Poll();
}

// What has arrived meanwhile doesn't show that the line still lives.
void Session::NoticeSleep() {
    // The gap between two calls of Advance is taken for sleep. With a longestSilence of 45
    // seconds, a gap of 20 only sets wokeAt, while one of 60 also loses the session. wokeAt must
    // be set first, because Lose reads it to choose the ending.
    const double now = SessionTime(), slept = now - std::exchange(advancedAt, now);
    if (slept > shortestSleep) wokeAt = now;
    if (slept > longestSilence) Lose("The device has slept");
}

// What is sent while the network wakes up may get lost without a word, and yet the line may only be slow. So
// the first answer counts.
void Session::RepeatHandshake() {
    for (WebRequest& earlier : earlierHandshakes) {
        // The answered request changes places with the current poll, so AdvancePolling reads it as
        // the usual reply. There is a poll to swap with, since the first reply it reads either
        // opens the session or loses it.
        if (earlier.Poll() && earlier.Response().IsOk()) return std::swap(*poll, earlier);
    }
    if (SessionTime() < *handshakeDueAt) return;
    handshakeDueAt = SessionTime() + handshakeInterval;
    // The older request is kept, not dropped, as its answer may still arrive first.
    earlierHandshakes.push_back(std::exchange(*poll, WebRequest(PollingRequest())));
}

void Session::AdvancePolling() {
    if (handshakeDueAt && !HasOpened()) RepeatHandshake();
    if (post && post->Poll()) {
        post->Response().IsOk() ? void(postTakenAt = SessionTime()) : LoseFor(post->Response());
        post.reset();
    }
    if (poll && poll->Poll()) {
        const HttpResponse response = std::move(poll->Response());
        poll.reset();
        if (!response.IsOk()) return LoseFor(response);
        // Has to be set before the frames are received: the handshake among them may open the
        // WebSocket, which uses this address.
        serverAddress = response.serverAddress;
        for (WebSocketFrame& frame : SplitPollingBody(response.body))
            Receive(std::move(frame));
        if (!HasOpened()) Lose("The server's first reply is no handshake");
        earlierHandshakes.clear();
    }
    // A new poll follows each one that has returned, except while Pausing, when AdvanceUpgrade
    // waits for the last one to come back.
    if (!poll && !loss && stage != Stage::Pausing) poll.emplace(PollingRequest());
}

void Session::AdvanceWebSocket() {
    if (!Network::Current()) return Lose("No internet connection");
    webSocket->Advance();
    // Frames are taken before the state is checked, so that those received ahead of a closing
    // still count.
    while (std::optional<WebSocketFrame> frame = webSocket->Take())
        Receive(std::move(*frame));
    if (webSocket->CurrentState() == WebSocket::State::Closed) Lose(webSocket->Error());
}

// The WebSocket takes over once it has answered the probe and the last requests have come back, so that
// nothing overtakes them.
void Session::AdvanceUpgrade() {
    webSocket->Advance();
    // While Probing, a frame other than the expected pong is taken and dropped. Once Pausing,
    // nothing is taken here, and what arrives stays for AdvanceWebSocket.
    if (stage == Stage::Probing && webSocket->Take() == FrameOf(TransportEvent::Pong, probe))
        stage = Stage::Pausing;
    if (webSocket->CurrentState() == WebSocket::State::Closed ||
        SessionTime() - upgradeBegunAt > options.timeout) {
        // A failed upgrade isn't a loss: polling simply goes on. It isn't tried again in this
        // session, since only the handshake begins one.
        webSocket.reset();
        stage = Stage::Polling;
    } else if (stage == Stage::Pausing && !poll && !post) {
        // Goes out ahead of the waiting frames, which Flush sends over the WebSocket at the end of
        // the same Advance.
        webSocket->Send(FrameOf(TransportEvent::Upgrade));
        stage = Stage::Upgraded;
    }
}

void Session::Flush() {
    if (stage == Stage::Upgraded) {
        for (WebSocketFrame& frame : std::exchange(waiting, {}))
            webSocket->Send(std::move(frame));
    } else if (stage != Stage::Pausing && !post && !waiting.empty() && HasOpened()) {
        // One post at a time keeps the frames in order; those that come meanwhile wait for the
        // next.
        post.emplace(PostOfWaitingFrames());
    }
}

void Session::Receive(WebSocketFrame frame) {
    if (loss) return;
    lastHeardAt = SessionTime();
    switch (EventOf(frame)) {
        case TransportEvent::Open:
            if (!HasOpened()) ReadHandshake(std::string_view(frame.data).substr(1));
            return;
        case TransportEvent::Close:
            return Lose("The server closed the connection", Ending::Dismissal);
        case TransportEvent::Ping:
            return Send(FrameOf(TransportEvent::Pong, std::string_view(frame.data).substr(1)));
        case TransportEvent::Message:
            if (HasOpened()) messages.push_back(std::move(frame));
            return;
        default:
            return;
    }
}

void Session::ReadHandshake(std::string_view text) {
    try {
        const auto handshake = FromJsonText<Handshake>(text);
        sid = handshake.sid;
        // An interval of 25000 and a timeout of 20000 milliseconds allow 45 seconds of silence.
        // The sum is made in double, so it can't overflow an int.
        longestSilence = (double(handshake.pingInterval) + handshake.pingTimeout) / 1000;
        // Raised to at least 1 before the cast, which would turn a negative number into a huge
        // size.
        largestPost = static_cast<size_t>(std::max(handshake.maxPayload, 1));
        if (options.upgrade && std::ranges::count(handshake.upgrades, "websocket")) BeginUpgrade();
    } catch (const JsonError& error) {
        Lose(std::string("The handshake can't be read: ") + error.what());
    }
}

void Session::BeginUpgrade() {
    // The sid is already stored, so the URL carries it and the WebSocket joins this session
    // instead of starting another.
    webSocket = RequireNetwork().OpenWebSocket({UrlOf("websocket"), serverAddress, largestMessage});
    if (!webSocket) return;
    webSocket->Send(FrameOf(TransportEvent::Ping, probe));
    stage = Stage::Probing;
    upgradeBegunAt = SessionTime();
}

void Session::Lose(std::string why, Ending how) {
    if (loss) return;
    loss = std::move(why);
    // Shortly after waking, a loss is put down to the sleep whatever the caller gave as its
    // ending, a dismissal included.
    const bool isFromSleep = wokeAt && SessionTime() - *wokeAt < options.timeout;
    ending = isFromSleep ? Ending::Sleep : how;
}

void Session::LoseFor(const HttpResponse& refusal) {
    Lose(refusal.error, refusal.IsAnswered() ? Ending::Dismissal : Ending::LostLine);
}

std::string Session::UrlOf(std::string_view transport) const {
    FormFields query{{"EIO", "4"}, {"transport", std::string(transport)}};
    if (HasOpened()) query.emplace_back("sid", sid);
    return address + "?" + EncodeForm(query);
}

// The session itself notices a silence; the request only must not give up before it does.
HttpRequest Session::PollingRequest() const {
    return {.url = UrlOf("polling"),
            .timeout = longestSilence + options.timeout,
            .largestReply = largestMessage,
            .proxy = HttpProxy::None};
}

HttpRequest Session::PostOfWaitingFrames() {
    std::vector<WebSocketFrame> frames;
    // Base64 takes four bytes for three.
    for (size_t size = 0; !waiting.empty() && frames.size() < mostFramesInAPost; waiting.pop_front()) {
        // An upper bound for text and binary alike. One byte gives 1 * 4 / 3 + 5 = 6: four Base64
        // characters, the mark and the separator.
        size += waiting.front().data.size() * 4 / 3 + 5;
        // The frame that no longer fits stays in front for the next post. One that is too large by
        // itself still goes out alone, or the queue would never move on.
        if (size > largestPost && !frames.empty()) break;
        frames.push_back(std::move(waiting.front()));
    }
    HttpRequest request = PollingRequest();
    request.method = "POST";
    request.headers = {{"Content-Type", "text/plain;charset=UTF-8"}};
    request.body = JoinPollingBody(frames);
    return request;
}

}  // namespace engine::socket_io
