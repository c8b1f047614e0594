#pragma once

#include <deque>
#include <optional>
#include <string>

namespace engine {

struct WebSocketFrame {
    enum class Kind { Text, Binary };

    std::string data;
    Kind kind = Kind::Text;

    bool operator==(const WebSocketFrame&) const = default;
};

struct WebSocketTarget {
    std::string url;  // as for a request: https, or http to this machine
    // Where an earlier request has found the host, since looking it up here would hold up the frame.
    std::string address;
    size_t largestFrame = 1024 * 1024;
};

// One WebSocket through a Network. Destroying it hangs up.
class WebSocket {
public:
    enum class State { Connecting, Open, Closed };

    WebSocket() = default;
    WebSocket(const WebSocket&) = delete;
    WebSocket& operator=(const WebSocket&) = delete;
    virtual ~WebSocket() = default;

    // Sends what waits and takes what has arrived; never waits.
    virtual void Advance() = 0;
    virtual void Send(WebSocketFrame frame) = 0;

    State CurrentState() const { return state; }
    // Why it is closed.
    const std::string& Error() const { return error; }
    // The oldest frame that has arrived whole; also after the end.
    std::optional<WebSocketFrame> Take();

protected:
    void Fail(std::string why);

    State state = State::Connecting;
    std::deque<WebSocketFrame> arrived;

private:
    std::string error;
};

}  // namespace engine
