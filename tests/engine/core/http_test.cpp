/*
 * Sends requests to a small server on this machine and looks at the answers. The server runs on a
 * thread of its own, while the client's task advances as the test runs the frame loop, here on a
 * real clock. Send joins the two: it completes the address, runs frames until the task is done and
 * hands over the result. A request that got no answer has status 0 and an error text.
 */
#include "engine/core/http.h"

#include "engine/core/frame_loop.h"

#include <thread>

#include <gmock/gmock.h>
#include <httplib.h>

namespace engine {
namespace {

// A server of its own on this machine, which answers on another thread.
class HttpTest : public testing::Test {
protected:
    HttpTest() {
        server.Get("/menu", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content("for " + request.get_param_value("who"), "text/plain");
        });
        server.Get("/moved", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("/menu?who=all");
        });
        server.Post("/order", [](const httplib::Request& request, httplib::Response& response) {
            // A status outside the successes, together with the echoed header and body, shows that
            // a refusal still brings its whole answer along.
            response.status = 402;
            response.set_header("Wanted", request.get_header_value("Paid-With"));
            response.set_content(request.body, "text/plain");
        });
        server.Get("/slow", [](const httplib::Request&, httplib::Response&) {
            std::this_thread::sleep_for(std::chrono::milliseconds(300));
        });
        // Otherwise stopping waits for the connections that the client keeps open.
        server.set_keep_alive_max_count(1);
        // Binding before the thread starts makes the port known at once; the system picks a free
        // one, so parallel runs do not collide.
        port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        // A server that is stopped before it runs would run for ever.
        while (!server.is_running())
            std::this_thread::yield();
    }
    ~HttpTest() override {
        server.stop();
        // A thread that is still joinable when destroyed ends the program, so stop and join have
        // to come before the members go.
        thread.join();
    }

    HttpResponse Send(HttpRequest request) {
        request.url = "http://127.0.0.1:" + std::to_string(port) + request.url;
        Task<HttpResponse> sending = SendHttp(request);
        // Gives up after ten seconds, so a request that hangs does not hang the test.
        loop.RunUntil([&] { return sending.IsDone(); }, 10);
        return sending.Result();
    }

    FrameLoop loop{MakeRealClock(1000)};
    httplib::Server server;
    int port = 0;
    std::thread thread;
};

TEST_F(HttpTest, GivesTheAnswer) {
    // The handler builds its text from the query, so this also shows that the query arrived.
    EXPECT_EQ(Send({.url = "/menu?who=you"}).body, "for you");
    EXPECT_EQ(Send({.url = "/moved"}).body, "for all");

    const std::string order(100'000, 'x');
    const HttpResponse refused = Send({.url = "/order",
                                       .method = "POST",
                                       .headers = {{"Paid-With", "buttons"}, {"Content-Type", "text/plain"}},
                                       .body = order});
    EXPECT_EQ(refused.status, 402);
    EXPECT_FALSE(refused.IsOk());
    EXPECT_EQ(refused.body, order);
    EXPECT_THAT(refused.headers, testing::Contains(testing::Pair("Wanted", "buttons")));
}

TEST_F(HttpTest, SaysWhyNoAnswerCame) {
    // The handler sleeps for 0.3 seconds, six times as long as this request waits.
    const HttpResponse late = Send({.url = "/slow", .timeout = 0.05});
    EXPECT_EQ(late.status, 0);
    EXPECT_THAT(late.error, testing::HasSubstr("timed out"));
    // Send puts this right behind the port, so 40000 becomes 400000, which is above the highest
    // port, 65535.
    EXPECT_EQ(Send({.url = "0/nobody-listens-at-such-a-port"}).status, 0);
}

TEST_F(HttpTest, EndingTheTaskEndsTheRequest) {
    const std::string url = "http://127.0.0.1:" + std::to_string(port);
    Task<HttpResponse> dropped = SendHttp({.url = url + "/slow"});
    loop.RunFrame();
    // Replacing the task destroys it while the server is still working on its answer. The request
    // after it has to get its own answer and not the dropped one's.
    dropped = {};
    EXPECT_EQ(Send({.url = "/menu?who=me"}).body, "for me");
}

}  // namespace
}  // namespace engine
