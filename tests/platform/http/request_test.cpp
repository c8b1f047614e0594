#include "platform/http/request.h"

#include "support/online_test.h"

namespace platform {
namespace {

class RequestTest : public backend::OnlineTest {
protected:
    Request::Callback Note() {
        return [this](const std::string& text) { replies.push_back(text); };
    }
    backend::Request Last() { return servers.Requests("echo").back(); }

    std::vector<std::string> replies;
};

TEST_F(RequestTest, APendingHeaderGoesWithOneRequest) {
    Request::SetHeader("Content-Type", "text/plain");
    Request::SetHeader("Content-Type", "text/html");
    EXPECT_THAT(TakeComplaints(), testing::HasSubstr("set already"));
    EXPECT_EQ(Await(Request::PostAsync(echo, "{}")), "{}");
    EXPECT_EQ(Last().Header("Content-Type"), "text/plain");

    Request::SetHeader("Name", "a\nb");
    EXPECT_EQ(Await(Request::PostAsync(echo, "{}")), std::nullopt);
    EXPECT_EQ(servers.Requests("echo").size(), 1u);
    EXPECT_EQ(Await(Request::PostAsync(echo, "{}")), "{}");
    EXPECT_EQ(Last().Header("Content-Type"), "application/json");
}

TEST_F(RequestTest, ACallbackGetsAnyReplyWhileATaskGetsOnlyASuccess) {
    Request::PUT(echo, "PATCH", "bytes", Note());
    EXPECT_EQ(Last().method, "PATCH");
    Request::POST(echo, {{"a", "1 & 2"}}, Note());
    servers.SetFault("echo", {.status = 404, .body = "gone"});
    Request::GET(echo, Note());
    Request::GET(echo);
    EXPECT_EQ(Await(Request::PostAsync(echo, engine::FormFields{{"a", "1"}})), std::nullopt);

    servers.SetFault("echo", {.silent = true});
    Request::GET(echo, Note());
    loop.RunFor(3.1);
    EXPECT_THAT(replies, testing::ElementsAre("bytes", "a=1%20%26%202", "gone"));
    EXPECT_THAT(TakeComplaints(), testing::HasSubstr("timed out"));
}

}  // namespace
}  // namespace platform
