#include "backend/link/loopback_server.h"
#include "backend/socket_io/socket_io_service.h"
#include "engine/core/application.h"
#include "engine/core/temporary_folder.h"
#include "engine/net/socket_io/socket_manager.h"
#include "engine/net/system_network.h"
#include "engine/net/web_socket.h"
#include "support/online_test.h"

#include <csignal>
#include <cstdio>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace engine::socket_io {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using State = SocketManager::State;
using namespace std::chrono_literals;

// Runs peer.py, with Debian's own interpreter: another one doesn't see Debian's packages.
class Peer {
public:
    explicit Peer(const std::string& arguments)
        : output(popen(
              fmt::format("echo $$; exec /usr/bin/python3 '{}' {}", SOCKET_IO_PEER, arguments).c_str(), "r")),
          process(std::stoi(ReadLine())) {}
    ~Peer() {
        kill(process, SIGKILL);
        pclose(output);
    }

    std::string ReadLine() {
        char line[256] = "";
        return fgets(line, sizeof line, output) ? std::string(line, strcspn(line, "\n")) : "";
    }

private:
    FILE* output;
    int process;
};

// A client that writes down what happens to it.
struct Client {
    Client(std::string address, const SocketOptions& options = {})
        : manager(SocketManager::Create(std::move(address), std::make_unique<JsonPacketParser>(), options)) {
        socket.On<ConnectResponse>(SocketIOEvent::Connect, [this](auto) { heard.push_back("connect"); });
        socket.On(SocketIOEvent::Disconnect, [this] { heard.push_back("disconnect"); });
        socket.On<Error>(SocketIOEvent::Error, [this](const Error& error) { errors += error.message; });
        socket.On<std::string>("again", [this](const std::string& text) { heard.push_back(text); });
    }

    bool Hears(size_t count, double withinSeconds = 30) {
        return FrameLoop::Current().RunUntil([&] { return heard.size() >= count; }, withinSeconds);
    }

    std::shared_ptr<SocketManager> manager;
    Socket& socket = manager->GetSocket();
    std::vector<std::string> heard;
    std::string errors;
};

class PeerTest : public testing::Test {
protected:
    // Makes NAME.pem and NAME.key for that host, and gives the peer's arguments for them.
    std::string MakeCertificate(const std::string& name, const std::string& host) {
        const std::string base = folder.Path() / name;
        const std::string command = fmt::format(
            "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:prime256v1 -nodes -subj /CN={1} "
            "-addext subjectAltName=DNS:{1} -out {0}.pem -keyout {0}.key 2>/dev/null",
            base, host);
        EXPECT_EQ(std::system(command.c_str()), 0);
        return fmt::format("{0}.pem {0}.key", base);
    }

    void Converse(const std::string& address, bool upgrade) {
        SCOPED_TRACE(fmt::format("{}, upgrade: {}", address, upgrade));
        Client client(address, {.upgrade = upgrade});
        Socket& socket = client.socket;
        // It comes before the answer to the connect.
        socket.On<JsonObject>("requestInfo", [&](auto) {
            socket.EmitExpectingAcknowledgement<std::string, std::string>(
                "enter", {"team"}, [&](auto what, auto room) { client.heard.push_back(what + " " + room); });
        });
        // More than a WebSocket reads at a time, but no more than the peer does: it would cut the body off.
        Bytes attachment(9000, 0x1e), returned;
        attachment[0] = 0;
        socket.On<std::string, Bytes>("said", [&](const std::string& text, Bytes bytes) {
            client.heard.push_back(text);
            returned = std::move(bytes);
        });
        ASSERT_TRUE(client.Hears(2)) << client.errors;
        EXPECT_TRUE(loop.RunUntil([&] { return client.manager->IsUpgraded() == upgrade; }, 20));
        loop.RunFor(0.5);  // two pings

        socket.Emit("say", {"team", "안녕하세요", attachment});
        ASSERT_TRUE(client.Hears(3)) << client.errors;
        client.manager->Close();
        EXPECT_THAT(client.heard, ElementsAre("connect", "entered team", "안녕하세요", "disconnect"));
        EXPECT_EQ(returned, Bytes(attachment.rbegin(), attachment.rend()));
    }

    FrameLoop loop{MakeRealClock(500)};
    TemporaryFolder folder;
};

TEST_F(PeerTest, TextAndAttachmentsGoBothWaysOnEachTransport) {
    Peer plain("serve 0"), secure("serve 0 " + MakeCertificate("good", "localhost"));
    const SystemNetwork network(folder.Path() / "good.pem");
    for (const std::string& address :
         {"http://127.0.0.1:" + plain.ReadLine(), "https://localhost:" + secure.ReadLine()}) {
        for (const bool upgrade : {true, false})
            Converse(address + "/socket/", upgrade);
    }
}

TEST_F(PeerTest, AnUnknownIssuerAndAWrongNameAreRefusedOnEachTransport) {
    Peer peer("serve 0 " + MakeCertificate("served", "elsewhere.test"));
    MakeCertificate("other", "localhost");
    const std::string port = peer.ReadLine();
    const auto opensWebSocket = [&](Network& network, const std::string& host) {
        const auto socket = network.OpenWebSocket(
            {fmt::format("https://{}:{}/socket/?EIO=4&transport=websocket", host, port), "127.0.0.1"});
        loop.RunUntil([&] {
            socket->Advance();
            return socket->CurrentState() != WebSocket::State::Connecting;
        });
        return socket->CurrentState() == WebSocket::State::Open;
    };
    for (const std::string trusted : {"served.pem", "other.pem"}) {
        SystemNetwork network(folder.Path() / trusted);
        Client client(fmt::format("https://localhost:{}/socket/", port), {.reconnection = false});
        loop.RunUntil([&] { return client.manager->CurrentState() != State::Opening; });
        EXPECT_THAT(client.errors, HasSubstr("certificate"));
        EXPECT_FALSE(opensWebSocket(network, "localhost"));
        EXPECT_EQ(opensWebSocket(network, "elsewhere.test"), trusted == "served.pem");
    }
}

TEST_F(PeerTest, AKilledServerIsNoticedAndFoundAgain) {
    const SystemNetwork network;
    std::optional<Peer> peer("serve 0");
    const std::string port = peer->ReadLine();
    Client client("http://127.0.0.1:" + port + "/socket/",
                  {.reconnectionDelay = 0.05, .reconnectionDelayMax = 0.2});
    ASSERT_TRUE(loop.RunUntil([&] { return client.socket.IsOpen() && client.manager->IsUpgraded(); }));
    peer.reset();
    ASSERT_TRUE(client.Hears(2));
    peer.emplace("serve " + port);
    client.Hears(3);
    EXPECT_THAT(client.heard, ElementsAre("connect", "disconnect", "connect"));
}

TEST_F(PeerTest, AWordOfTwoMegabytesAndAServerThatLeavesTheLineOpenEndNothing) {
    const SystemNetwork network;
    Peer peer("serve 0");
    Client client("http://127.0.0.1:" + peer.ReadLine() + "/socket/",
                  {.reconnectionDelay = 0.05, .reconnectionDelayMax = 0.2});
    ASSERT_TRUE(loop.RunUntil([&] { return client.socket.IsOpen() && client.manager->IsUpgraded(); }));
    for (const size_t heardBefore : {1, 4}) {
        client.socket.Emit("flood", {2'000'000});
        ASSERT_TRUE(client.Hears(heardBefore + 1)) << client.errors;
        EXPECT_EQ(std::exchange(client.heard.back(), "flood").size(), 2'000'000);
        client.socket.Emit("dismiss");
        ASSERT_TRUE(client.Hears(heardBefore + 3)) << client.errors;
    }
    EXPECT_THAT(client.heard,
                ElementsAre("connect", "flood", "disconnect", "connect", "flood", "disconnect", "connect"));
}

class Parrot final : public backend::SocketIoService {
public:
    explicit Parrot(const Site& site) : SocketIoService(site, "/socket/") {}

private:
    void OnConnect(const ClientId&, const backend::Json&) override {}
    void OnEvent(const ClientId& client, const std::string&, const backend::Json& text) override {
        Emit(client, "again", text);
    }
    void OnDisconnect(const ClientId&) override {}
};

class StandInSocketTest : public backend::OnlineTest {
protected:
    StandInSocketTest() { servers.Add<Parrot>("parrot"); }

    Client client{"https://parrot.backend.test/socket/", {.autoConnect = false, .timeout = 3}};
};

TEST_F(StandInSocketTest, SomebodyElsesClientIsUnderstood) {
    const backend::LoopbackServer loopback(servers);
    EXPECT_EQ(Peer(fmt::format("ask {}", loopback.Port())).ReadLine(), "안녕");
}

TEST_F(StandInSocketTest, EachLossIsToldAndNothingIsKeptForTheNextConnection) {
    client.manager->Open();
    loop.RunFor(120);
    ASSERT_THAT(client.heard, ElementsAre("connect"));

    servers.SetFault("parrot", {.down = true});
    client.socket.Emit("say", {"lost"});
    ASSERT_TRUE(client.Hears(2, 1));
    EXPECT_THROW(client.socket.Emit("say", {"refused"}), std::runtime_error);
    loop.RunFor(60);
    servers.ClearFaults();
    ASSERT_TRUE(client.Hears(3, 5.2));

    servers.SetFault("parrot", {.silent = true});
    ASSERT_TRUE(client.Hears(4, 46));
    EXPECT_THAT(client.errors, HasSubstr("Ping timed out"));
    servers.ClearFaults();
    EXPECT_FALSE(client.Hears(5, 0.9));
    ASSERT_TRUE(client.Hears(5, 1));

    client.socket.Emit("say", {"heard"});
    loop.RunFor(1);
    EXPECT_THAT(client.heard,
                ElementsAre("connect", "disconnect", "connect", "disconnect", "connect", "heard"));
}

TEST_F(StandInSocketTest, AServerThatDismissesItsClientEachTimeIsAskedMoreAndMoreSeldom) {
    client.socket.On<ConnectResponse>(SocketIOEvent::Connect,
                                      [&](auto) { servers.Get<Parrot>().DropClients(); });
    const auto connects = [&] { return std::ranges::count(client.heard, "connect"); };
    client.manager->Open();
    loop.RunFor(300);
    EXPECT_GE(connects(), 5);
    EXPECT_LE(connects(), 10);
    const auto before = connects();
    loop.RunFor(3600);
    EXPECT_GE(connects(), before + 10);
}

TEST_F(StandInSocketTest, WhoOftenLeavesTheGameForAMinuteIsSoonBack) {
    client.manager->Open();
    for (size_t returns = 0; returns < 8; ++returns) {
        ASSERT_TRUE(client.Hears(1 + 2 * returns, 3)) << returns;
        Application::SetPaused(true);
        loop.RunFor(60);
        Application::SetPaused(false);
    }
}

TEST_F(StandInSocketTest, ALineThatDiedInTheDevicesSleepIsReplacedAtOnceAndWithoutAnError) {
    client.manager->Open();
    ASSERT_TRUE(client.Hears(1));
    for (const std::chrono::seconds sleep : {10s, 30s, 50s, 3600s}) {
        loop.RunFor(20);
        time.Sleep(sleep);
        loop.RunFor(0.3);
        client.heard.clear();
        client.socket.Emit("say", {"awake"});
        EXPECT_TRUE(client.Hears(1, 0.3)) << sleep;
    }
    // The network takes a moment to wake up, and what is sent meanwhile gets lost.
    client.heard.clear();
    servers.SetFault("parrot", {.silent = true});
    time.Sleep(1h);
    loop.RunFor(1);
    servers.ClearFaults();
    EXPECT_TRUE(client.Hears(2, 2));
    EXPECT_EQ(client.errors, "");

    time.Sleep(1h);
    servers.SetFault("parrot", {.down = true});
    loop.RunFor(60);
    EXPECT_THAT(client.errors, Not(IsEmpty()));
}

TEST_F(StandInSocketTest, AHandlerMayLetGoOfItsClient) {
    client.manager->Open();
    ASSERT_TRUE(client.Hears(1));
    client.socket.On<std::string>("again", [&](auto) { client.manager.reset(); });
    client.socket.Emit("say", {"one"});
    client.socket.Emit("say", {"two"});
    loop.RunFor(1);
    EXPECT_THAT(client.heard, ElementsAre("connect", "one"));
}

}  // namespace
}  // namespace engine::socket_io
