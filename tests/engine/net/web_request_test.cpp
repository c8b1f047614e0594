#include "engine/net/web_request.h"

#include "support/online_test.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;

class WebRequestTest : public backend::EachLinkTest {
protected:
    // To a path of the echo.
    HttpResponse Send(HttpRequest request) {
        request.url = echo + request.url;
        return Await(SendHttp(request));
    }
    backend::Request Last(const std::string& service = "echo") { return servers.Requests(service).back(); }
};
ON_EACH_LINK(WebRequestTest);

TEST_P(WebRequestTest, CarriesBytesAndHeadersBothWays) {
    EXPECT_EQ(Send({.url = "/?who=y%20u"}).body, "who=y%20u");

    const std::string order = std::string(100'000, 'x') + '\0' + "\xff";
    for (const char* type : {"application/x-www-form-urlencoded", "multipart/form-data; boundary=b"}) {
        const HttpResponse taken =
            Send({.url = "/", .method = "PATCH", .headers = {{"Content-Type", type}}, .body = order});
        EXPECT_TRUE(taken.IsOk()) << taken.error;
        EXPECT_EQ(taken.body, order);
        EXPECT_EQ(Last().method, "PATCH");
        EXPECT_EQ(Last().Header("content-type"), type);
    }

    servers.SetFault("echo", {.status = 402, .headers = {{"Wanted", "buttons"}}, .body = "no"});
    const HttpResponse refused = Send({.url = "/", .method = "POST"});
    EXPECT_EQ(refused.result, HttpResult::ProtocolError);
    EXPECT_EQ(refused.status, 402);
    EXPECT_EQ(refused.body, "no");
    EXPECT_EQ(FindHeader(refused.headers, "wanted"), "buttons");
}

TEST_P(WebRequestTest, SaysWhyNoWholeAnswerCameAndGivesNoHalfOfIt) {
    for (const char* fault : {"down", "silent", "delay=5", "trickle=5", "cut"}) {
        servers.SetFault("echo", backend::Fault::Parse(fault));
        const HttpResponse response = Send({.url = "/?" + std::string(1000, 'x'), .timeout = 0.2});
        EXPECT_EQ(response.result, HttpResult::ConnectionError) << fault;
        EXPECT_THAT(response.error, testing::Not(IsEmpty())) << fault;
        EXPECT_THAT(response.body, IsEmpty()) << fault;
    }
    servers.ClearFaults();
    const HttpResponse large = Send({.url = "/?12345", .largestReply = 4});
    EXPECT_EQ(large.result, HttpResult::DataProcessingError);
    EXPECT_THAT(large.error, HasSubstr("4 bytes"));
    EXPECT_EQ(Await(SendHttp({.url = "https://nobody.backend.test/"})).result, HttpResult::ConnectionError);
}

TEST_P(WebRequestTest, ShowsStatusAndProgressBeforeTheEnd) {
    servers.SetFault("echo", {.status = 503, .body = std::string(1000, 'x'), .trickle = 60});
    WebRequest www({.url = echo});
    ASSERT_TRUE(loop.RunUntil([&] { return www.Poll() || www.DownloadProgress() > 0; }));
    EXPECT_EQ(www.Response().result, HttpResult::InProgress);
    EXPECT_EQ(www.Response().status, 503);
    EXPECT_TRUE(FindHeader(www.Response().headers, "Date"));
    EXPECT_LT(www.DownloadProgress(), 0.5);
}

TEST_P(WebRequestTest, EndsWithItsTaskAndWithTheConnection) {
    servers.SetFault("echo", {.silent = true});
    Task<HttpResponse> dropped = SendHttp({.url = echo});
    Task<HttpResponse> waiting = SendHttp({.url = echo, .timeout = HttpRequest::noTimeout});
    loop.RunFrame();
    dropped = {};
    EXPECT_TRUE(Await(SendHttp({.url = "https://entry.backend.test/entry", .method = "HEAD"})).IsOk());

    network->SetOnlineWhile([] { return false; });
    EXPECT_EQ(Await(std::move(waiting), 1).error, "No internet connection");
    EXPECT_EQ(Send({.url = "/"}).error, "No internet connection");
}

TEST_P(WebRequestTest, RefusesWhatCouldBeOverheardOrForged) {
    const HttpRequest refused[] = {
        {.url = "http://echo.backend.test/"},
        {.url = "file://localhost/etc/passwd"},
        {.url = "echo.backend.test"},
        {.url = echo, .method = "GET / HTTP/1.1\r\n"},
        {.url = echo, .headers = {{"Name", "secret\r\nAdmin: yes"}}},
        {.url = echo, .headers = {{"Admin: yes\nName", "me"}}},
    };
    for (const HttpRequest& request : refused) {
        EXPECT_EQ(Await(SendHttp(request)).result, HttpResult::ConnectionError) << request.url;
        EXPECT_THAT(TakeComplaints(),
                    testing::AllOf(HasSubstr("not sent"), testing::Not(HasSubstr("secret"))));
    }
    EXPECT_THAT(servers.Requests("echo"), IsEmpty());
}

TEST_P(WebRequestTest, FollowsRedirectionsWithoutGivingAnythingAway) {
    const auto go = [&](const std::string& status, const std::string& to) {
        return Send({.url = "/go?" + EncodeForm({{"status", status}, {"to", to}}),
                     .method = "POST",
                     .headers = {{"Authorization", "me"}},
                     .body = "order"});
    };
    EXPECT_EQ(go("307", "/").body, "order");
    EXPECT_EQ(Last().Header("Authorization"), "me");
    EXPECT_EQ(go("302", "https://entry.backend.test/entry").body, "OK");
    EXPECT_EQ(Last("entry").Header("Authorization"), "");
    EXPECT_THAT(go("302", "http://127.0.0.1:1/").error, HasSubstr("away from https"));

    servers.SetFault("echo", {.status = 302, .headers = {{"Location", "/"}}});
    EXPECT_EQ(Send({.url = "/"}).error, "Too many redirections");
}

}  // namespace
}  // namespace engine
