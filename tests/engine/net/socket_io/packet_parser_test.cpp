#include "engine/core/console.h"
#include "engine/core/random.h"
#include "engine/net/socket_io/polling_body.h"
#include "engine/net/socket_io/socket_manager.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace engine::socket_io {
namespace {

class PacketParserTest : public testing::Test {
protected:
    PacketParserTest() {
        const auto ignore = [](auto...) {};
        root.On<ConnectResponse>(SocketIOEvent::Connect, ignore);
        root.On<Error>(SocketIOEvent::Error, ignore);
        root.On<JsonObject>("chat", ignore);
        root.On<Socket*, int, std::string>("pair", ignore);
        root.On<Bytes>("file", ignore);
        chat.On<int>("x", ignore);
    }

    // "namespace id name: arguments", then a "!" for each warning.
    std::string Read(std::string_view text) {
        warnings.clear();
        return Describe(parser.Parse(*manager, text));
    }

    std::string Describe(const IncomingPacket& packet) {
        std::string text = packet.IsEmpty()
                               ? "empty"
                               : fmt::format("{} {} {}:", packet.nameSpace, packet.id,
                                             packet.eventName.starts_with('\n') ? "*" : packet.eventName);
        if (!packet.payload.empty()) text += " " + packet.payload;
        for (const std::any& argument : packet.arguments)
            text += " " + Describe(argument);
        return text + warnings;
    }

    static std::string Describe(const std::any& argument) {
        if (const auto* number = std::any_cast<int>(&argument)) return std::to_string(*number);
        if (const auto* text = std::any_cast<std::string>(&argument)) return *text;
        if (const auto* bytes = std::any_cast<Bytes>(&argument)) return {bytes->begin(), bytes->end()};
        if (const auto* object = std::any_cast<JsonObject>(&argument)) return JsonValue(*object).ToText();
        if (const auto* answer = std::any_cast<ConnectResponse>(&argument)) return answer->sid;
        if (const auto* error = std::any_cast<Error>(&argument)) return error->ToString();
        return std::any_cast<Socket*>(&argument) ? "socket" : "none";
    }

    std::shared_ptr<SocketManager> manager =
        SocketManager::Create("", std::make_unique<JsonPacketParser>(), {.autoConnect = false});
    IParser& parser = manager->Parser();
    Socket& root = manager->GetSocket();
    Socket& chat = manager->GetSocket("/chat");
    std::string warnings;
    Subscription listening = Console::Listen([this](auto, auto) { warnings += '!'; });
};

TEST_F(PacketParserTest, FramesAreReadIntoWhatTheirHandlersDeclare) {
    const std::pair<const char*, const char*> cases[]{
        {"", "empty!"},
        {"3probe", "/ -1 *: probe"},
        {"40", "/ -1 *:"},
        {R"(40{"sid":"s1"})", "/ -1 *: s1"},
        {R"(44{"message":"no","code":3})", "/ -1 *: no (code 3)"},
        {"4412 monkeys", "/ 12 *:  monkeys (code 0)"},
        {R"(42["chat",{"a":1},"surplus"])", R"(/ -1 chat: {"a":1})"},
        {R"(47["chat",{}])", "/ -1 chat: {}"},
        {R"(45x-["chat",{}])", "/ -1 chat: {}"},
        {R"(42["unheard",1])", "/ -1 unheard:"},
        {R"(42/chat,17["x",1])", "/chat 17 x: 1"},
        {R"(42/chat,99999999999["x","2"])", "/chat 0 x: 2"},
        {R"(42["pair",1,{"b":2}])", R"(/ -1 pair: socket 1 {"b":2})"},
        {R"(42["pair",[],"kept"])", "/ -1 pair: socket none kept!"},
        {R"(42["pair",1])", "/ -1 pair:!"},
        {R"(42{"chat":1})", "/ -1 :!"},
        {R"(42["chat",)", "/ -1 :!"},
        {"435nonsense", "/ 5 *:"},
        {R"(452000000000-["file"])", "empty!"},
    };
    for (const auto& [frame, read] : cases)
        EXPECT_EQ(Read(frame), read) << frame;
}

TEST_F(PacketParserTest, APacketWaitsForItsAttachmentsAndStrayOnesAreDropped) {
    EXPECT_EQ(Describe(parser.ParseBinary(*manager, "stray")), "empty");
    EXPECT_EQ(Read(R"(452-["file",{"_placeholder":true,"num":1}])"), "empty");
    EXPECT_EQ(Describe(parser.ParseBinary(*manager, "first")), "empty");
    EXPECT_EQ(Describe(parser.ParseBinary(*manager, "second")), "/ -1 file: second");
    EXPECT_EQ(Describe(parser.ParseBinary(*manager, "stray")), "empty");
}

TEST_F(PacketParserTest, PacketsAreWrittenAsTheProtocolHasThem) {
    using enum SocketIOEvent;
    const JsonValue user = JsonObject{{"userId", "u1"}};
    const std::pair<OutgoingPacket, const char*> cases[]{
        {parser.CreateOutgoing(TransportEvent::Pong, "probe"), "3probe"},
        {parser.CreateOutgoing(root, Connect, noId, "", {}), "40"},
        {parser.CreateOutgoing(chat, Connect, noId, "", {user}), R"(40/chat,{"userId":"u1"})"},
        {parser.CreateOutgoing(chat, Disconnect, noId, "", {}), "41/chat"},
        {parser.CreateOutgoing(root, Event, noId, "responseInfo", {user}),
         R"(42["responseInfo",{"userId":"u1"}])"},
        {parser.CreateOutgoing(chat, Event, 7, "hello", {}), R"(42/chat,7["hello"])"},
        {parser.CreateOutgoing(root, Event, noId, "upload", {Bytes{1}}),
         R"(451-["upload",{"_placeholder":true,"num":0}])"},
        {parser.CreateOutgoing(root, Ack, 5, "", {}), "435[]"},
        {parser.CreateOutgoing(root, Ack, 5, "", {user, JsonValue(2)}), R"(435{"userId":"u1"})"},
    };
    for (const auto& [packet, text] : cases)
        EXPECT_EQ(packet.text, text);
}

TEST_F(PacketParserTest, MangledBodiesThrowNothingAndLeaveTheParserUsable) {
    const std::string body =
        JoinPollingBody(std::array<WebSocketFrame, 6>{{{R"(40{"sid":"s"})"},
                                                       {R"(451-["file",{"_placeholder":true,"num":0}])"},
                                                       {"bytes", WebSocketFrame::Kind::Binary},
                                                       {R"(42/chat,1["x",1])"},
                                                       {R"(44{"code":1})"},
                                                       {R"(43["pair",1,[[{}]]])"}}});
    Console::SetEnabled(false);
    Random random(1);
    for (int round = 0; round < 4000; ++round) {
        std::string mangled = body;
        const auto anywhere = [&] {
            return static_cast<size_t>(random.Next(0, static_cast<int>(mangled.size())));
        };
        for (int edits = random.Next(1, 8); edits > 0; --edits) {
            const std::string piece =
                edits % 2 ? mangled.substr(anywhere(), anywhere() % 9) : std::string(1, char(random()));
            mangled.replace(anywhere(), anywhere() % 4, piece);
        }
        for (WebSocketFrame& frame : SplitPollingBody(mangled)) {
            frame.kind == WebSocketFrame::Kind::Text ? parser.Parse(*manager, frame.data)
                                                     : parser.ParseBinary(*manager, frame.data);
        }
    }
    Console::SetEnabled(true);
    EXPECT_EQ(Read("42" + std::string(100'000, '[')), "/ -1 :!");
    EXPECT_EQ(Read(R"(42["chat",{}])"), "/ -1 chat: {}");
}

}  // namespace
}  // namespace engine::socket_io
