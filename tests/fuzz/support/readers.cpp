/*
 * Hands raw bytes to the parsers that meet them first and checks what must hold whatever the bytes
 * are. A parser may refuse its input, by an error or an empty result, but a Finding is thrown
 * through Require when data is lost or doesn't come back the same. The Seeds functions supply
 * inputs to start from, taken from the samples of Story chapters or made by the matching writer.
 * The network readers run on a virtual clock against RecitingNetwork, which plays the input back
 * as the server's answers.
 */
#include "support/readers.h"

#include "backend/backend.h"
#include "backend/services/time_services.h"
#include "engine/core/bundle/asset_bundle.h"
#include "engine/core/encoding/gzip.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/files.h"
#include "engine/core/frame_loop.h"
#include "engine/core/iso_date.h"
#include "engine/core/preferences.h"
#include "engine/core/save_file/save_file.h"
#include "engine/net/http_transfer.h"
#include "engine/net/network.h"
#include "engine/net/socket_io/socket_manager.h"
#include "engine/net/url.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/date_text.h"
#include "foundation/settings/dotted_version.h"
#include "foundation/settings/semantic_version.h"
#include "platform/time/time_getters.h"
#include "services/team/chat/received_records.h"
#include "support/folders.h"
#include "support/story.h"
#include "support/targets.h"

#include <cstring>

#include <zlib.h>

namespace fuzz {
namespace {

namespace fs = std::filesystem;
using namespace engine;

void Require(bool condition, const char* finding) {
    if (!condition) throw Finding(finding);
}

void WriteInput(const fs::path& file, std::string_view bytes) {
    Require(!ReplaceFile(file, bytes), "the input can't be written");
}

// The texts that stood in such places of a chapter, but for the very long ones.
std::vector<std::string> TextsOf(std::string_view chapter, std::string_view placePrefix) {
    std::vector<std::string> texts;
    for (const auto& [place, value] : Story::SampleOf(ChapterNamed(chapter)).Members()) {
        if (place.starts_with(placePrefix) && AsText(value).size() < 4000) texts.push_back(AsText(value));
    }
    return texts;
}

// Answers each request with the next of its texts.
class RecitingNetwork final : public Network {
public:
    // These are views, so the input must outlive the network.
    explicit RecitingNetwork(std::vector<std::string_view> texts) : texts(std::move(texts)) {}

    std::unique_ptr<HttpTransfer> Open(const HttpRequest& request) override {
        // Only a GET uses up a text; other requests get a fixed answer, so what the client sends
        // doesn't shift the order.
        return std::make_unique<Recital>(request, request.method == "GET" ? Next() : "ok");
    }
    Task<std::vector<HostAddress>> LookUp(std::string) override {
        co_return std::vector<HostAddress>{{AddressFamily::Ipv4, "127.0.0.1"}};
    }
    Task<int> Ping(std::string) override { co_return 0; }
    Task<std::optional<std::string>> Exchange(Datagram, double) override { co_return Next(); }

private:
    struct Recital final : HttpTransfer {
        Recital(const HttpRequest& request, std::string body)
            : HttpTransfer(request), body(std::move(body)) {}
        void Advance() override {
            ReceiveHead(200, {}, body.size());
            ReceiveBody(body);
            Finish();
        }

        std::string body;
    };

    std::string Next() { return std::string(recited < texts.size() ? texts[recited++] : ""); }

    std::vector<std::string_view> texts;
    size_t recited = 0;
};

// The results are thrown away: what counts is that a date which a parser accepts also gets through
// conversion and formatting.
void UseDate(std::optional<Moment> date) {
    if (!date) return;
    foundation::ToText(date->ToLocal().Midnight(), "ddd, dd MMM yyyy hh:mm:ss.fff tt zz");
    ToIso8601(*date, DateKind::Local);
    Moment::FromLocal(date->ToUtc()).ToUtc().WeekOfYear();
}

}  // namespace

void ReadBundle(std::string_view input) {
    constexpr size_t sizeAt = 4, checksumAt = 8, indexAt = 12;
    std::string bytes(input);
    // Shorter input has no room for the header and goes on as it is. The 12 bytes also keep the
    // start of the substr below within bounds.
    if (uint32_t size; bytes.size() >= indexAt) {
        std::memcpy(&size, &bytes[sizeAt], sizeof size);
        // substr stops at the end: 20 bytes that claim an index of 100 get a checksum over the 8
        // that are there.
        const std::string_view index = input.substr(indexAt, size);
        const auto checksum =
            static_cast<uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(index.data()), index.size()));
        std::memcpy(&bytes[checksumAt], &checksum, sizeof checksum);
    }
    try {
        const auto bundle = AssetBundle::LoadFromMemory(bytes, "the input");
        // Once a bundle has loaded, each path it lists must give an asset; a bad index has to be
        // refused with a BundleError instead.
        for (const std::string& path : bundle->Paths())
            Require(bundle->Read(path).has_value(), "a listed asset is missing");
        bundle->Verify();
    } catch (const BundleError&) {
    }
}

std::vector<std::string> BundleSeeds() {
    const auto shipped =
        AssetBundle::LoadFromFile(BuildFolder() / "assets/AssetBundle/Android/dataset/master");
    AssetBundle::Contents some;
    std::vector<std::string> paths = shipped->Paths();
    paths.resize(3);
    for (const std::string& path : paths)
        some[path] = shipped->Read(path)->substr(0, 40);
    return {AssetBundle::Pack(some), AssetBundle::Pack({})};
}

void ReadGzip(std::string_view bytes) {
    constexpr size_t limit = 100'000;
    // A refusal counts as empty and passes. The next check takes the same bytes as plain data,
    // which must survive packing whatever they are.
    Require(Gunzip(bytes, limit).value_or("").size() <= limit, "it has grown beyond the limit");
    Require(Gunzip(Gzip(bytes)) == bytes, "it doesn't come back as it was packed");
}

std::vector<std::string> GzipSeeds() {
    std::vector<std::string> seeds = JsonSeeds();
    std::ranges::transform(seeds, seeds.begin(), Gzip);
    return seeds;
}

void ReadJson(std::string_view text) {
    JsonValue value;
    try {
        value = JsonValue::Parse(text);
    } catch (const JsonError&) {
        return;
    }
    // Values are compared, not texts, since spacing may differ from the input.
    Require(JsonValue::Parse(value.ToText()) == value, "it doesn't come back as it was written");
}

std::vector<std::string> JsonSeeds() {
    std::vector<std::string> seeds = TextsOf("install", "reply");
    // TextsOf leaves out the very long texts, so this one stands for them, with ten thousand
    // members.
    JsonValue large;
    for (int i = 0; i < 10'000; ++i)
        large.Set(std::to_string(i), i);
    seeds.push_back(large.ToText());
    return seeds;
}

void ReadPreferences(std::string_view text) {
    const TemporaryFolder folder;
    const fs::path file = folder.Path() / "preferences", aside = folder.Path() / "preferences.damaged-1";
    WriteInput(file, text);
    const std::vector<std::string> keys = Preferences(file).Keys();
    // Opening may have rewritten the file, so its old bytes must be found either in place or in
    // the file set aside.
    Require(ReadFile(file) == text || ReadFile(aside) == text, "the file is lost");
    // A second opening plays the restart and must find the same keys.
    Require(Preferences(file).Keys() == keys, "a key is lost");
    // Another file set aside by the second opening would mean that the first had written something
    // unreadable.
    Require(!fs::exists(folder.Path() / "preferences.damaged-2"), "what was saved is damaged");
}

std::vector<std::string> PreferencesSeeds() {
    const fs::path folder = Story::FolderAfter(ChapterNamed("install"));
    return {ReadFile(folder / "preferences").value(), ReadFile(folder / "phone").value()};
}

void ReadSaveFile(std::string_view bytes) {
    const TemporaryFolder folder;
    const SaveFile file(folder.Path() / "input", Secret("password"));
    WriteInput(file.FullPath(), bytes);
    try {
        // Load runs before Save is entered, so a broken file can throw before anything is written
        // over it.
        file.Save("added", file.Load("key").value_or(""));
    } catch (const BrokenSaveFile&) {
        Require(ReadFile(file.FullPath()) == bytes, "the broken file is lost");
    }
}

std::vector<std::string> SaveFileSeeds() {
    const TemporaryFolder folder;
    // The same secret and key as in ReadSaveFile, so that its Load finds the text.
    const SaveFile file(folder.Path() / "seed", Secret("password"));
    file.Save("key", "text");
    return {ReadFile(file.FullPath()).value()};
}

void ReadPollingBodies(std::string_view lines) {
    using namespace socket_io;
    FrameLoop loop{MakeVirtualClock()};
    const RecitingNetwork network(Split(lines, '\n'));
    const auto manager =
        SocketManager::Create("https://chat.test/socket/", std::make_unique<JsonPacketParser>());
    Socket& socket = manager->GetSocket();
    const auto ignore = [](auto...) {};
    socket.On<Error>(SocketIOEvent::Error, ignore);
    socket.On<ConnectResponse>(SocketIOEvent::Connect, [&](const ConnectResponse&) {
        // Leaves a question open, so that an acknowledgement among the lines has something to
        // answer.
        socket.EmitExpectingAcknowledgement<int>("ask", {}, ignore);
    });
    socket.On<services::team::ChatLogData>("chat", [&](const auto&) { socket.EmitAck(); });
    socket.On<Bytes, int>("file", ignore);
    // The network goes on with empty answers after the last line, so a time limit is needed to end
    // this.
    loop.RunFor(1);
}

std::vector<std::string> PollingSeeds() {
    const JsonValue& packets = Story::SampleOf(ChapterNamed("team"));
    // Each seed opens with the handshake and the connection, one line for each poll, before the
    // packets it is about.
    const std::string opening =
        "0" + AsText(packets["packet 0"]) + "\n40" + AsText(packets["packet 40"]) + "\n";
    // The stand-in sends no attachments and no acknowledgements.
    std::vector<std::string> seeds{opening + R"(451-["file",{"_placeholder":true,"num":0},7])"
                                             "\x1e"
                                             "bAQID\n430[1]\n2"};
    for (const std::string& packet : TextsOf("team", "packet"))
        seeds.push_back(opening + "42" + packet);
    return seeds;
}

void ReadShortText(std::string_view input) {
    const std::string text(input);
    UseDate(ParseIso8601(text));
    UseDate(ParseIso8601(text, DateKind::Local));
    if (const auto reading = foundation::ParseDateTime(text)) UseDate(Moment::FromLocal(*reading));
    UseDate(platform::VostrelTimeGetter::ParseUtc(text));
    foundation::DottedVersion::TryParse(text);
    // Refusing a text by a logic_error is a proper answer here; any other exception gets out.
    try {
        foundation::SemanticVersion{text};
    } catch (const std::logic_error&) {
    }
    Url::Resolve("https://time.backend.test/api/", text);
    DecodeForm(text);
    ToUpper(ToValidUtf8(text));

    FrameLoop loop{MakeVirtualClock()};
    const foundation::SingletonsEnd singletonsEnd;
    // The input is one text here, not split into lines, so the time getter receives all of it as a
    // single answer.
    const RecitingNetwork network({input});
    if (const auto time = platform::GoogleNTPTimeGetter().GetTime().Result()) UseDate(time->utc);
}

std::vector<std::string> ShortTextSeeds() {
    std::vector<std::string> seeds = TextsOf("events", "stored");
    std::erase_if(seeds, [](const std::string& seed) { return seed.size() < 6 || seed.size() > 40; });
    seeds.push_back(TextsOf("install", "reply time/").at(0));
    seeds.push_back(
        ToIso8601(Moment(std::chrono::year(2026) / 12 / 28), DateKind::Local, SecondFraction::Full));
    // An NTP request has 48 bytes, and the first says version 3, sent by a client. The back end's
    // reply to it becomes the seed.
    const std::string question = '\x1b' + std::string(47, '\0');
    seeds.push_back(backend::Backend().Handle(backend::NtpService::AsRequest(question)).reply.body);
    return seeds;
}

}  // namespace fuzz
