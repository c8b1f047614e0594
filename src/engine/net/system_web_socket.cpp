/*
 * Runs WebSocket clients on libwebsockets without a thread of its own. Advance lets the library
 * work; the library calls OnSocketEvent, which finds the SystemWebSocket by the pointer that its
 * connection carries and hands it the event. Outgoing frames queue in `waiting` and leave one for
 * each writable event, while incoming pieces gather in `partial` until they make a whole frame for
 * `arrived`. Sockets with the same context share its rounds, so advancing one may deliver events
 * to another.
 */
#include "engine/net/system_web_socket.h"

#include "engine/core/parse_number.h"
#include "engine/net/url.h"

#include <stdexcept>

#include <libwebsockets.h>

namespace engine {
namespace {

constexpr const char* protocolName = "game";
// With any other time-out the library waits for something to happen.
constexpr int withoutWaiting = -1;
// What a callback tells the library: zero keeps an established connection, another value closes
// it.
constexpr int carryOn = 0, hangUp = -1;

int OnSocketEvent(lws* connection, lws_callback_reasons reason, void*, void* data, size_t size);

}  // namespace

class WebSocketContext {
public:
    explicit WebSocketContext(const std::string& trustedIssuers) {
        lws_set_log_level(0, nullptr);
        lws_context_creation_info info{};
        // Only a client: the context opens no listening port.
        info.port = CONTEXT_PORT_NO_LISTEN;
        info.protocols = protocols;
        // Minus one leaves the process's group and user as they are, where the zero of an empty
        // structure would name root.
        info.gid = static_cast<gid_t>(-1);
        info.uid = static_cast<uid_t>(-1);
        info.options = LWS_SERVER_OPTION_DO_SSL_GLOBAL_INIT;
        // Otherwise the library reckons with the process's own limit of descriptors. This one
        // holds for all sockets of the context together.
        info.fd_limit_per_thread = 16;
        // In place of the one that the environment may name.
        info.http_proxy_address = "";
        if (!trustedIssuers.empty()) {
            info.client_ssl_ca_filepath = trustedIssuers.c_str();
            // The system's certificates are switched off, so that the file replaces them and
            // doesn't just add to them.
            info.options |= LWS_SERVER_OPTION_DISABLE_OS_CA_CERTS;
        }
        context.reset(lws_create_context(&info));
        if (!context) throw std::runtime_error("WebSockets can't be set up");
    }

    lws_context* Get() const { return context.get(); }

private:
    // The empty entry ends the list. No memory for each session is asked for, since a connection
    // finds its socket through the opaque pointer.
    static constexpr lws_protocols protocols[]{{protocolName, OnSocketEvent, 0, 0, 0, nullptr, 0}, {}};

    std::unique_ptr<lws_context, void (*)(lws_context*)> context{nullptr, lws_context_destroy};
};

namespace {

class SystemWebSocket final : public WebSocket {
public:
    SystemWebSocket(std::shared_ptr<WebSocketContext> shared, const WebSocketTarget& target)
        : context(std::move(shared)), largestFrame(target.largestFrame) {
        // The address must be absolute and have a host; value() throws otherwise.
        const Url url = Url::Parse(target.url).value();
        const bool isSecure = url.scheme == "https";
        const std::string path = url.Target();
        lws_client_connect_info info{};
        info.context = context->Get();
        // The connection goes to the address found earlier, while the server is still told the
        // host's name, which its certificate has to match under TLS.
        info.address = target.address.c_str();
        info.port = ParseNumber(url.port).value_or(isSecure ? 443 : 80);
        info.host = url.host.c_str();
        info.path = path.c_str();
        info.ssl_connection = LCCSCF_HTTP_NO_FOLLOW_REDIRECT | (isSecure ? LCCSCF_USE_SSL : 0);
        info.local_protocol_name = protocolName;
        // The library may call back before the connecting call returns, so it gets both the way to
        // this object and the place for the connection beforehand.
        info.opaque_user_data = this;
        info.pwsi = &connection;
        // If a callback has already reported the failure, its reason stays, as Fail keeps the
        // first one.
        if (!lws_client_connect_via_info(&info)) End("Cannot connect to destination host");
    }

    ~SystemWebSocket() override {
        if (!connection) return;
        // A farewell that still waits gets its chance.
        if (!waiting.empty()) Advance();
        // Advance may have ended the connection, so it is checked again.
        if (!connection) return;
        // The kill below closes at once and calls back while doing so. Without the pointer those
        // events no longer reach this half-destroyed object.
        lws_set_opaque_user_data(connection, nullptr);
        lws_set_timeout(connection, PENDING_TIMEOUT_USER_OK, LWS_TO_KILL_SYNC);
    }

    // The library does one thing for a connection in each round.
    void Advance() override {
        // The bound keeps a busy line from holding up the frame; what is left waits for the next
        // call. If three rounds bring an event each, a fourth, quiet one ends the loop.
        constexpr int mostRounds = 64;
        for (int round = 0; round < mostRounds && connection; ++round) {
            wasBusy = false;
            lws_service(context->Get(), withoutWaiting);
            if (!wasBusy) break;
        }
    }

    void Send(WebSocketFrame frame) override {
        waiting.push_back(std::move(frame));
        // Writing is left to the writable event. Before the handshake is done the frame just
        // queues, and the established event asks for its turn.
        if (state == State::Open) lws_callback_on_writable(connection);
    }

    int Handle(lws_callback_reasons reason, std::string_view data) {
        wasBusy = true;
        switch (reason) {
            case LWS_CALLBACK_CLIENT_ESTABLISHED:
                state = State::Open;
                lws_callback_on_writable(connection);
                return carryOn;
            case LWS_CALLBACK_CLIENT_RECEIVE:
                return Receive(data);
            case LWS_CALLBACK_CLIENT_WRITEABLE:
                return WriteNext();
            case LWS_CALLBACK_CLIENT_CONNECTION_ERROR:
                return End(std::string(data));
            // The library reports the destruction of a connection after its closing as well. End
            // cuts the tie at the first event, so the second finds no socket.
            case LWS_CALLBACK_CLIENT_CLOSED:
            case LWS_CALLBACK_WSI_DESTROY:
                return End("The connection was closed");
            default:
                return carryOn;
        }
    }

private:
    int Receive(std::string_view piece) {
        // Checked before the piece is added, so `partial` never outgrows the limit. With a limit
        // of 1000, 900 and 100 bytes fit, and 900 and 101 end the connection.
        if (partial.size() + piece.size() > largestFrame) return End("A frame is too large");
        partial += piece;
        // One message may come in several pieces, and only the last completes it.
        if (!lws_is_final_fragment(connection)) return carryOn;
        using Kind = WebSocketFrame::Kind;
        arrived.push_back(
            {std::exchange(partial, {}), lws_frame_is_binary(connection) ? Kind::Binary : Kind::Text});
        return carryOn;
    }

    int WriteNext() {
        if (waiting.empty()) return carryOn;
        const WebSocketFrame frame = std::move(waiting.front());
        waiting.pop_front();
        // The library puts its header before the data.
        std::string buffer = std::string(LWS_PRE, '\0') + frame.data;
        const auto kind = frame.kind == WebSocketFrame::Kind::Binary ? LWS_WRITE_BINARY : LWS_WRITE_TEXT;
        if (lws_write(connection, reinterpret_cast<unsigned char*>(buffer.data()) + LWS_PRE,
                      frame.data.size(), kind) < 0)
            return End("The connection broke");
        // One write for each writable event; the next frame has to ask for another.
        if (!waiting.empty()) lws_callback_on_writable(connection);
        return carryOn;
    }

    int End(std::string why) {
        // Both sides forget each other before the reason is recorded, so later events are ignored
        // and the destructor has nothing left to close. Frames that have arrived stay for Take.
        if (connection) lws_set_opaque_user_data(std::exchange(connection, nullptr), nullptr);
        Fail(std::move(why));
        return hangUp;
    }

    std::shared_ptr<WebSocketContext> context;
    lws* connection = nullptr;
    size_t largestFrame;
    std::deque<WebSocketFrame> waiting;
    std::string partial;
    bool wasBusy = false;
};

int OnSocketEvent(lws* connection, lws_callback_reasons reason, void*, void* data, size_t size) {
    // Some events concern no connection, or one whose socket has let go; those need no handling.
    auto* socket = connection ? static_cast<SystemWebSocket*>(lws_get_opaque_user_data(connection)) : nullptr;
    if (!socket) return carryOn;
    return socket->Handle(reason, data ? std::string_view(static_cast<const char*>(data), size) : "");
}

}  // namespace

std::shared_ptr<WebSocketContext> MakeWebSocketContext(const std::string& trustedIssuers) {
    return std::make_shared<WebSocketContext>(trustedIssuers);
}

std::unique_ptr<WebSocket> OpenSystemWebSocket(std::shared_ptr<WebSocketContext> context,
                                               const WebSocketTarget& target) {
    return std::make_unique<SystemWebSocket>(std::move(context), target);
}

}  // namespace engine
