/*
 * Keeps a connection up for its sockets by replacing each lost Session with a new one. Open hooks
 * Update into the frame loop; Update advances the session, connects the sockets once it has
 * opened, and passes each parsed message to the socket of its namespace. After a loss
 * OnSessionLost ends the sockets and either sets the time for the next session or gives up.
 * Handlers run within these calls and may close or release the manager, so the code holds on to
 * itself and checks again after them.
 */
#include "engine/net/socket_io/socket_manager.h"

#include "engine/core/clock.h"
#include "engine/core/frame_loop.h"
#include "engine/core/random.h"
#include "engine/net/socket_io/session.h"

#include <algorithm>
#include <cmath>

namespace engine::socket_io {

std::shared_ptr<SocketManager> SocketManager::Create(std::string address, std::unique_ptr<IParser> parser,
                                                     const SocketOptions& options) {
    // Owned by a shared_ptr from the start, because Update and Close call shared_from_this.
    const std::shared_ptr<SocketManager> manager(
        new SocketManager(std::move(address), std::move(parser), options));
    if (options.autoConnect) manager->Open();
    return manager;
}

SocketManager::SocketManager(std::string address, std::unique_ptr<IParser> parser,
                             const SocketOptions& options)
    : address(std::move(address)), parser(std::move(parser)), options(options) {}

SocketManager::~SocketManager() = default;

SocketManager::State SocketManager::CurrentState() const {
    // An open state implies a session: Close and OnSessionLost change both before a handler can
    // run.
    return state == State::Open && session->IsPaused() ? State::Paused : state;
}

bool SocketManager::IsUpgraded() const {
    return session && session->IsUpgraded();
}

double SocketManager::SilentFor() const {
    return session ? session->SilentFor() : 0;
}

Socket& SocketManager::GetSocket(std::string_view nameSpace) {
    const auto [place, isNew] = sockets.try_emplace(std::string(nameSpace), *this, std::string(nameSpace));
    // Sockets made earlier are connected by Update when the session opens. One made later must be
    // asked for here, or HasBeenDismissed would take it for a dismissed one.
    if (isNew && state == State::Open) place->second.Connect();
    return place->second;
}

Socket* SocketManager::FindSocket(std::string_view nameSpace) {
    const auto found = sockets.find(nameSpace);
    return found == sockets.end() ? nullptr : &found->second;
}

void SocketManager::Open() {
    if (state != State::Initial && state != State::Closed) return;
    state = State::Opening;
    failedAttempts = 0;
    session = std::make_shared<Session>(address, options);
    updating = FrameLoop::Current().On(FramePhase::Update, [this] { Update(); });
}

void SocketManager::Close() {
    const auto alive = shared_from_this();
    for (auto& [name, socket] : sockets) {
        if (socket.IsOpen()) socket.Send(SocketIOEvent::Disconnect);
    }
    // The disconnect packets are queued by now, and the session sends them with its farewell.
    // Since the member is already empty, whatever is sent from here on is dropped.
    if (session) std::exchange(session, nullptr)->Close();
    state = State::Closed;
    updating = {};
    for (auto& [name, socket] : sockets)
        socket.End();
}

void SocketManager::Send(const OutgoingPacket& packet) {
    if (!session || packet.text.empty()) return;
    session->Send({packet.text});
    // Attachments follow their text directly and in order, as placeholder 0 stands for the first
    // of them.
    for (const Bytes& attachment : packet.attachments)
        session->Send({{attachment.begin(), attachment.end()}, WebSocketFrame::Kind::Binary});
}

void SocketManager::Update() {
    if (!session) {
        if (Clock::TimeSinceBoot() >= reconnectAt)
            session = std::make_shared<Session>(address, options, formerEnding);
        return;
    }
    const auto alive = shared_from_this();
    const std::shared_ptr<Session> current = session;
    const std::vector<WebSocketFrame> frames = current->Advance();
    if (state != State::Open && current->HasOpened()) {
        state = State::Open;
        openedAt = Clock::TimeSinceBoot();
        for (auto& [name, socket] : sockets)
            socket.Connect();
    }
    // A handler may have closed the manager, or closed and reopened it, which gives another
    // session. A use count of 1 means that only the local copy is left and everyone else has let
    // go.
    const auto isStillWanted = [&] { return session == current && alive.use_count() > 1; };
    for (const WebSocketFrame& frame : frames) {
        if (!isStillWanted()) return;
        Dispatch(frame.kind == WebSocketFrame::Kind::Text ? parser->Parse(*this, frame.data)
                                                          : parser->ParseBinary(*this, frame.data));
    }
    // The loss comes after the frames, so messages received before it still reach their handlers.
    if (isStillWanted() && current->Loss()) OnSessionLost(*current->Loss(), current->HowItEnded());
    // After a loss was handled above, the session is gone and this check fails, so one ending
    // isn't counted twice.
    if (isStillWanted() && HasBeenDismissed()) {
        current->Close();
        OnSessionLost("The server has dismissed the client", Ending::Dismissal);
    }
}

// It may do so and leave the line open, on which nobody would speak again.
bool SocketManager::HasBeenDismissed() const {
    // In an open state each socket has been asked for, so one that no longer is has been sent a
    // Disconnect. A single such socket is enough to end the connection for all.
    return state == State::Open &&
           std::ranges::any_of(sockets, [](const auto& entry) { return !entry.second.isAsked; });
}

void SocketManager::Dispatch(const IncomingPacket& packet) {
    if (packet.transportEvent != TransportEvent::Message) return;
    if (Socket* socket = FindSocket(packet.nameSpace)) socket->Receive(packet);
}

void SocketManager::OnSessionLost(const std::string& why, Ending ending) {
    const std::array<std::any, 1> error{Error{.message = why}};
    session.reset();
    formerEnding = ending;
    const bool wasOpen = state == State::Open;
    const TimeSpan now = Clock::TimeSinceBoot();
    const double lasted = std::chrono::duration<double>(now - openedAt).count();
    // A shorter session leaves the count as it is, so a line that opens and breaks at once still
    // leads to growing delays.
    if (wasOpen && lasted > options.reconnectionDelayMax) failedAttempts = 0;
    // A server that doesn't want us must not be kept busy with us.
    constexpr double sessionOfAWillingServer = 30;
    if (wasOpen && lasted > sessionOfAWillingServer) dismissals = 0;
    // Who takes up his phone again wants it at once, and nobody has done anything wrong.
    const bool hasSlept = ending == Ending::Sleep;
    // Sleep means no delay. A dismissal from an open session grows by its own count and limit, and
    // everything else goes by the failed attempts.
    const double delay = hasSlept ? 0
                         : wasOpen && ending == Ending::Dismissal
                             ? DelayAfter(dismissals++, options.dismissalDelayMax)
                             : DelayAfter(failedAttempts, options.reconnectionDelayMax);
    reconnectAt = now + std::chrono::round<TimeSpan>(std::chrono::duration<double>(delay));
    // With three attempts allowed, losses in a row see counts of 0, 1, 2 and 3: the first three
    // are followed by a retry, the fourth closes. A sleep doesn't raise the count.
    const bool triesAgain = options.reconnection && failedAttempts < options.reconnectionAttempts;
    state = triesAgain ? State::Reconnecting : State::Closed;
    // An outage is told once, not at every attempt.
    const bool isNews = failedAttempts == 0 && !hasSlept;
    if (!triesAgain)
        updating = {};
    else if (!hasSlept)
        ++failedAttempts;
    for (auto& [name, socket] : sockets) {
        // Disconnect is raised before Error. A socket that was never asked for in this session
        // gets no Disconnect, but still the Error.
        socket.End();
        if (isNews) socket.Raise(EventNameOf(SocketIOEvent::Error), error);
    }
}

// Doubles with each attempt, and varies so that all clients of a server don't come back at once.
double SocketManager::DelayAfter(int attempts, double longest) const {
    constexpr int mostDoublings = 16;
    // The cap on doublings bounds the factor at 65536, however many attempts there have been.
    const double delay = std::ldexp(options.reconnectionDelay, std::min(attempts, mostDoublings));
    const double spread = options.randomizationFactor * (2 * Random::Shared().NextDouble() - 1);
    // With a base delay of 1, a factor of 0.5 and two attempts, 4 seconds spread to between 2 and
    // 6. The result isn't less than the base delay, unless the upper limit, applied last, is
    // smaller.
    return std::min(std::max(delay * (1 + spread), options.reconnectionDelay), longest);
}

}  // namespace engine::socket_io
