/*
 * Sends web requests to test servers through the callback, awaitable and receiver forms of the
 * helper, and also covers ping and gzip decoding. A fault set on `servers` shapes the reply by
 * status, delay, drip or silence, while `servers.Requests` shows what really reached the server.
 * The first fixture repeats its tests per link; the second moves `time` and `loop` by hand to
 * reach timeouts. A 503 leaves a block on its host that later requests meet, so the order of
 * requests within a test matters.
 */
#include "platform/http/web_request_helper.h"

#include "backend/link/in_process_network.h"
#include "engine/core/application.h"
#include "engine/core/encoding/gzip.h"
#include "foundation/diagnostics/constants.h"
#include "platform/http/gzip_compressor.h"
#include "platform/http/service_address.h"
#include "support/online_test.h"

namespace platform {
namespace {

using namespace std::chrono_literals;
using testing::HasSubstr;
using Helper = WebRequestHelper;

class WebRequestHelperTest : public backend::EachLinkTest {
protected:
    // Reads the newest request, so it must follow an awaited call; with no request yet, back()
    // would have nothing to return.
    backend::Request Last() { return servers.Requests("echo").back(); }
};
ON_EACH_LINK(WebRequestHelperTest);

TEST_P(WebRequestHelperTest, SendsEachKindOfBodyWithItsHeaders) {
    EXPECT_EQ(Await(Helper::Post(echo, "tarte à l'œuf", 5, std::nullopt)).payload, "tarte à l'œuf");
    EXPECT_EQ(Last().Header("Content-Type"), "text/plain");

    // Passing headers replaces the text/plain default instead of adding to it, which is why
    // Content-Type comes back empty here.
    EXPECT_FALSE(Await(Helper::Post(echo, "{}", 5, engine::HttpHeaders{{"userId", "7"}})).error.IsFailure());
    EXPECT_EQ(Last().Header("userId"), "7");
    EXPECT_EQ(Last().Header("Content-Type"), "");

    // The 0 and 255 bytes show that a binary body is neither cut at a zero nor treated as text.
    const Helper::Bytes bytes{0, 255, 10};
    EXPECT_EQ(Await(Helper::Post(echo, bytes, 5)).payload, bytes);
    EXPECT_EQ(Last().Header("Content-Type"), "application/octet-stream");

    const std::string form = "data=" + std::string(50'000, 'x');
    const engine::HttpHeaders packed{{"Content-Type", "application/x-www-form-urlencoded"},
                                     {"Content-Encoding", "gzip"}};
    // The form has 50,005 bytes, yet fewer than 1,000 may travel. The echoed payload still equals
    // the form, so packing loses nothing.
    EXPECT_EQ(Await(Helper::PostForGzip(echo, form, 5, packed)).payload, form);
    EXPECT_LT(Last().body.size(), 1000u);
    // An empty body stays empty even with the gzip header set; packing it would have produced a
    // header and trailer with no content.
    Await(Helper::PostForGzip(echo, "", 5, packed));
    EXPECT_EQ(Last().body, "");

    // A HEAD reply has no body, so the payload carries the response headers instead.
    EXPECT_TRUE(engine::FindHeader(Await(Helper::Head(echo, 5)).payload, "Date"));
}

// The same 600-byte drip is fetched in two ways. The callback form restarts its patience whenever
// bytes arrive, while the awaited form limits the whole reply.
TEST_P(WebRequestHelperTest, ADownloadTimesOutOnlyWhenNothingArrivesAReplyAlsoWhenItDrips) {
    const bool isVirtual = GetParam() == backend::Link::InProcess;
    // The in-process link can afford long times: a 60 s drip against a 5 s limit. The other links
    // use 3 s against 0.5 s to keep the run short.
    const float timeout = isVirtual ? 5 : 0.5;
    servers.SetFault("echo", {.body = std::string(600, 'x'), .trickle = isVirtual ? 60.0 : 3.0});
    size_t downloaded = 0;
    Helper::Get(echo, timeout,
                [&](const WebRequestError&, const std::string& text) { downloaded = text.size(); }, {});
    // On the in-process link the awaited reply must fail within 12.5 s, long before the 60 s drip
    // ends. The callback has heard nothing by then, and gets all 600 bytes later.
    EXPECT_EQ(Await(Helper::Get(echo, timeout), 2.5 * timeout).error.text, "timeout");
    EXPECT_EQ(downloaded, 0u);
    EXPECT_TRUE(loop.RunUntil([&] { return downloaded == 600; }, 70));

    // With no bytes at all, the limit applies from the start, and the failure counts as a network
    // error rather than an HTTP one.
    servers.SetFault("echo", {.silent = true});
    const WebRequestError error = Await(Helper::Get(echo, timeout), 1.5 * timeout).error;
    EXPECT_TRUE(error.isNetworkError);
    EXPECT_EQ(error.text, "timeout");
}

TEST_P(WebRequestHelperTest, LeavesAHostAloneForTwentyMinutesAfterA503) {
    // The fault applies once, so a second request that did reach the server would succeed. Only
    // the block can explain the refusals below.
    servers.SetFault("echo",
                     {.status = 503, .headers = {{"Retry-After", "120"}}, .body = "later", .times = 1});
    const auto [error, text] = Await(Helper::Get(echo, 5));
    EXPECT_TRUE(error.isHttpError && error.IsServiceUnavailable());
    EXPECT_EQ(text, "later");
    // A plain number of seconds is not accepted as Retry-After here, so 120 is ignored and the
    // default of 1200 s applies.
    EXPECT_THAT(TakeComplaints(), HasSubstr("503 without valid Retry-After(120). block 1200s. host:echo."));
    EXPECT_TRUE(Helper::IsServiceUnavailable());
    const std::string entry = ServiceUrl("entry", "/entry");
    EXPECT_FALSE(Helper::IsServiceUnavailable(std::vector{entry}));
    // One blocked host in the list is enough to make the whole list unavailable.
    EXPECT_TRUE(Helper::IsServiceUnavailable(std::vector{entry, std::string(echo)}));
    // The default block has no end announced by the server, so there is no time to report.
    EXPECT_FALSE(Helper::GetServiceUnavailableUntilUtc());

    time.Advance(1150s);
    // The block goes by host alone: letter case, port and path make no difference. Result() is
    // read without running the loop, so the refusal must be there at once.
    EXPECT_EQ(Helper::Get("https://ECHO.backend.test:8443/other", 5).Result().error.text,
              "service unavailable");
    int64_t code = 0;
    Helper::Get(echo, 5,
                [&](const WebRequestError& blocked, const std::string&) { code = blocked.responseCode; }, {});
    EXPECT_EQ(code, 503);
    // The count is still 1, so both refused requests ended on the device. Another host is not held
    // up.
    EXPECT_EQ(servers.Requests("echo").size(), 1u);
    EXPECT_EQ(Await(Helper::Get(entry, 5)).payload, "OK");

    // 1150 s + 50 s = 1200 s, exactly the length of the block, so its end is exclusive.
    time.Advance(50s);
    EXPECT_FALSE(Helper::IsServiceUnavailable());
    EXPECT_FALSE(Await(Helper::Get(echo, 5)).error.IsFailure());
}

using WebRequestHelperTimeTest = backend::OnlineTest;

// The wait is Retry-After minus the server's own Date, then counted as elapsed time. In the first
// case 14:13:09 - 14:03:09 gives 10 min, although the device shows an hour more. Without a
// readable Date the device clock stands in: 17:03:09 - 15:03:09 gives 2 h.
TEST_F(WebRequestHelperTimeTest, WaitsAsLongAsTheServerSaysWhateverTheDevicesClockShows) {
    const struct {
        const char* retryAfter;
        const char* date;
        engine::TimeSpan wait;
        bool isAnnounced;
    } cases[] = {
        {"Fri, 17 May 2024 14:13:09 GMT", "Fri, 17 May 2024 14:03:09 GMT", 10min, true},
        {" 2024-05-17T16:05:09+02:00 ", "Fri, 17 May 2024 14:03:09 GMT", 2min, true},
        {"Fri, 17 May 2024 17:03:09 GMT", "unknown", 2h, true},
        {"Fri, 17 May 2024 14:03:09 GMT", "Fri, 17 May 2024 14:03:09 GMT", 20min, false},
        {"Fri, 31 Feb 2024 14:03:09 GMT", "Fri, 17 May 2024 14:03:09 GMT", 20min, false},
    };
    for (const auto& [retryAfter, date, wait, isAnnounced] : cases) {
        SCOPED_TRACE(retryAfter);
        time.SetUtcNow(start + 1h);
        servers.SetFault("echo", {.status = 503, .headers = {{"retry-after", retryAfter}, {"Date", date}}});
        Await(Helper::Get(echo, 5));
        EXPECT_EQ(Helper::GetServiceUnavailableUntilUtc(echo).has_value(), isAnnounced);
        EXPECT_EQ(Helper::GetServiceUnavailableUntilUtc(), Helper::GetServiceUnavailableUntilUtc(echo));
        // The player sets it meanwhile.
        time.SetUtcNow(start);
        // The clock has just been set back an hour, but the block must still end after `wait`:
        // held one second before, gone at the second itself. That also clears the way for the next
        // case.
        time.Advance(wait - 1s);
        EXPECT_TRUE(Helper::IsServiceUnavailable(echo));
        time.Advance(1s);
        EXPECT_FALSE(Helper::IsServiceUnavailable(echo));
    }
}

// Only time in the foreground counts against the 5 s limit: 3 s before the pause and 1.5 s after
// it make 4.5 s, so the request is still open. Another second takes it past the limit.
TEST_F(WebRequestHelperTimeTest, CountsNothingInTheBackground) {
    servers.SetFault("echo", {.silent = true});
    auto getting = Helper::Get(echo, 5);
    loop.RunFor(3);
    engine::Application::SetPaused(true);
    for (int frame = 0; frame < 60 * 60; ++frame)
        loop.RunFrame();
    engine::Application::SetPaused(false);
    loop.RunFor(1.5);
    EXPECT_FALSE(getting.IsDone());
    EXPECT_EQ(Await(std::move(getting), 1).error.text, "timeout");
}

TEST_F(WebRequestHelperTimeTest, GivesUpSoonOnALineThatDiedInTheDevicesSleepButNotAfterAGlanceAtAnotherApp) {
    servers.SetFault("echo", {.delay = 8});
    // The answer is due after 8 s. After a 25 s sleep, the 2 s already run plus about 6 s more
    // bring it. After an hour the request fails within 3.1 s, though 13 s of its limit remain.
    for (const auto& [sleep, rest, error] : {std::tuple(25s, 6.1, ""), {3600s, 3.1, "timeout"}}) {
        auto getting = Helper::Get(echo, 15);
        loop.RunFor(2);
        time.Sleep(sleep);
        EXPECT_EQ(Await(std::move(getting), rest).error.text, error);
    }
}

TEST_F(WebRequestHelperTimeTest, NeitherAStopNorARefusalReadsAsSuccess) {
    std::vector<std::string> heard;
    const auto note = [&](const WebRequestError& error, const std::string& text) {
        heard.push_back(error.isNetworkError ? error.text + text : "answer");
    };
    const int stopped = Helper::Get(echo, 5, note, {});
    Helper::Post(echo, "", 5, note, {});
    Helper::StopRequest(stopped);
    loop.RunFor(1);
    // Stopping a finished request again must not call the callback a second time; `heard` would
    // then hold a third entry.
    Helper::StopRequest(stopped);
    EXPECT_THAT(heard, testing::ElementsAre("canceled", "answer"));

    auto probe = Helper::Head(echo, 5);
    Helper::CancelAllRequest();
    EXPECT_TRUE(Await(std::move(probe)).error.isNetworkError);
    EXPECT_THAT(TakeComplaints(), HasSubstr("Canceled"));
    // A line break inside a header value would begin a new header line, so the request is refused.
    // An address without a host ends the same way, as a network error.
    EXPECT_TRUE(Await(Helper::Post(echo, "", 5, engine::HttpHeaders{{"a", "b\nc"}})).error.isNetworkError);
    EXPECT_TRUE(Await(Helper::Get("/nowhere", 5)).error.isNetworkError);
}

TEST_F(WebRequestHelperTimeTest, TellsAReceiverOfProgressAndKeepsItUntilTheEnd) {
    struct Receiver final : IWebRequestReceiver {
        explicit Receiver(std::vector<float>& progress) : progress(progress) {}
        void ProgressDownload(float part) override { progress.push_back(part); }
        void ReceiveWebResponse(const WebRequestError&, const std::string& res) override {
            // An exception from a receiver must end up in the log and not in the loop that called
            // it.
            throw std::runtime_error("got " + res);
        }
        std::vector<float>& progress;
    };
    std::vector<float> progress;
    servers.SetFault("echo", {.trickle = 1});
    // The helper holds the only reference to the receiver, so it has to keep it alive until the
    // response is delivered. `progress` is a reference to the test's vector, which outlives it.
    Helper::Post(echo, "cake", 5, std::make_shared<Receiver>(progress));
    loop.RunFor(2);
    // The four bytes of "cake" drip in one by one. The last one completes the reply, so no 1.0 is
    // reported.
    EXPECT_THAT(progress, testing::ElementsAre(0.25f, 0.5f, 0.75f));
    EXPECT_THAT(TakeComplaints(), HasSubstr("got cake"));
    EXPECT_EQ(Helper::Get(echo, 5, nullptr), foundation::QorviConstants::Fail);
}

TEST_F(WebRequestHelperTimeTest, PingsTheFirstIpv4AddressForALimitedTime) {
    EXPECT_GE(Await(Helper::CheckPing(ServiceHost("entry"), 1)), 0);
    EXPECT_EQ(Await(Helper::CheckPing("nobody.example", 1)), Helper::noPing);

    struct FarNetwork final : backend::InProcessNetwork {
        using InProcessNetwork::InProcessNetwork;
        // Replaces the name lookup with a list that the test can change between pings.
        engine::Task<std::vector<engine::HostAddress>> LookUp(std::string) override { co_return addresses; }
        std::vector<engine::HostAddress> addresses{{engine::AddressFamily::Ipv6, "2001:db8::1"}};
    } far(servers);
    // With only an IPv6 address there is nothing to ping, so the result is ready without running
    // the loop.
    EXPECT_EQ(Helper::CheckPing("far", 1).Result(), Helper::noPing);
    far.addresses.push_back({engine::AddressFamily::Ipv4, "192.0.2.1"});
    // An IPv4 address is now found behind the IPv6 one, but nothing answers there, so the 1 s
    // limit has to end the wait.
    EXPECT_EQ(Await(Helper::CheckPing("far", 1), 1.1), Helper::noPing);
}

TEST(GZipCompressorTest, ReadsTheEncodingThatAMarkNames) {
    using namespace std::string_view_literals;
    EXPECT_EQ(GZipCompressor::Decompress(GZipCompressor::Compress("é🍰").value()), "é🍰");
    // The literals need the sv suffix because their zero bytes would end a plain C string. The
    // UTF-32 little-endian mark begins with the UTF-16 one, so the longer mark has to be tried
    // first.
    for (const std::string_view marked : {"\xef\xbb\xbf\xc3\xa9"sv, "\xff\xfe\xe9\0"sv, "\xfe\xff\0\xe9"sv,
                                          "\xff\xfe\0\0\xe9\0\0\0"sv, "\0\0\xfe\xff\0\0\0\xe9"sv})
        EXPECT_EQ(GZipCompressor::Decompress(engine::Gzip(marked)), "é");
    // Input that isn't gzip gives no value rather than the text unchanged.
    EXPECT_FALSE(GZipCompressor::Decompress("plain"));
}

}  // namespace
}  // namespace platform
