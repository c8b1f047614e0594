/*
 * Measures two costs of the team chat: a frame with an open but quiet connection, and turning a
 * log's text into messages. The first runs a back end, a server and a network in this process and
 * connects a real socket client to them. The second needs no connection: it fills the chat service
 * directly and reads its log back.
 */
#include "backend/backend.h"
#include "backend/link/loopback_network.h"
#include "backend/link/loopback_server.h"
#include "backend/services/account_service.h"
#include "backend/team/chat_service.h"
#include "engine/core/frame_loop.h"
#include "engine/net/socket_io/socket_manager.h"
#include "services/team/chat/qorvi_chat_data_converter.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

namespace services::team {
namespace {

// A frame while the chat is connected and nobody writes. It should take less than 0.05 ms.
void FrameOfAnIdleChat(benchmark::State& state) {
    using namespace engine::socket_io;
    engine::FrameLoop loop(engine::MakeRealClock(1e7));
    backend::Backend servers;
    // The server is made from the back end and the network from the server's port, so this order
    // is needed; they are destroyed in reverse.
    const backend::LoopbackServer server(servers);
    const backend::LoopbackNetwork network(server.Port());
    const std::string token = servers.Get<backend::AccountService>().Create().accessToken;
    const auto client =
        SocketManager::Create("https://troupel-chat.backend.test/socket/",
                              std::make_unique<JsonPacketParser>(), {.authentication = [token] {
                                  return engine::JsonObject{{"token", token}};
                              }});
    const Socket& socket = client->GetSocket();
    // Connecting happens before the timed loop, and without an open socket the benchmark ends with
    // an error instead of timing frames that have no chat.
    if (!loop.RunUntil([&] { return socket.IsOpen(); }, 5)) return state.SkipWithError("no connection");
    for (auto _ : state)
        loop.RunFrame();
}
BENCHMARK(FrameOfAnIdleChat)->Unit(benchmark::kMillisecond);

// From its text to the messages. It should take about 1 ms.
void ReadLogOfAHundredMessages(benchmark::State& state) {
    backend::Backend servers;
    auto& chat = servers.Get<backend::ChatService>();
    for (int count = 0; count < 100; ++count)
        chat.Say("team-1", {"guest-1", "Emma"}, "n", "Thanks for the lives, everyone!");
    // The text is made once, so each iteration starts with parsing and the cost of writing the log
    // is not counted.
    const std::string text = chat.Log("team-1").dump();
    for (auto _ : state) {
        std::vector<ChatMessage> messages;
        for (const ChatLogData& record : ReadChatLog(engine::JsonValue::Parse(text)))
            messages.push_back(QorviChatDataConverter::ConvertChatLogDataToChatMessage(record));
        benchmark::DoNotOptimize(messages);
    }
}
BENCHMARK(ReadLogOfAHundredMessages)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace services::team
