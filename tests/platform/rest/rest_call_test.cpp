/*
 * Tests of a single REST call and of how its reply is judged. PostForJson sends a body to the echo
 * address, which returns it, so each case chooses its own reply by what it posts. The result
 * carries a failure kind, a record when the body could be read, and a problem text when it looked
 * like JSON but did not fit. IsSessionRefusal is tested apart, as it needs only a text.
 */
#include "platform/rest/rest_call.h"

#include "support/online_test.h"

namespace platform {
namespace {

using RestCallTest = backend::EachLinkTest;
ON_EACH_LINK(RestCallTest);

TEST_P(RestCallTest, EachKindOfReplyGivesItsOwnFailure) {
    // The record can be there without a success: "{}" and "Success" with a capital are readable,
    // but only the exact "success" counts. A text cut off before its closing brace is NoJson,
    // while "{result}" has both braces and fails later, as Unreadable.
    const struct {
        const char* body;
        RestFailure failure;
        bool isSuccess = false;
    } cases[] = {{R"({"result": "success"})", RestFailure::None, true},
                 {R"({"result": "Success"})", RestFailure::None},
                 {"{}", RestFailure::None},
                 {" \n", RestFailure::EmptyReply},
                 {"<html>Log in to this hotel's network</html>", RestFailure::NoJson},
                 {R"({"result": "succ)", RestFailure::NoJson},
                 {"{result}", RestFailure::Unreadable},
                 {"[]", RestFailure::Unreadable},
                 {R"({"result": {}})", RestFailure::Unreadable}};
    for (const auto& [body, failure, isSuccess] : cases) {
        const auto reply = Await(PostForJson<RestResponse>({echo, body}));
        EXPECT_EQ(reply.failure, failure) << body;
        EXPECT_EQ(reply.record.has_value(), failure == RestFailure::None) << body;
        EXPECT_EQ(reply.record && reply.record->IsSuccess(), isSuccess) << body;
        EXPECT_EQ(reply.problem.empty(), failure != RestFailure::Unreadable) << body;
    }
}

TEST_P(RestCallTest, AnErrorStatusGivesNoRecordButKeepsItsBody) {
    // The fault replaces the echo, so the posted "{}" does not come back.
    servers.SetFault("echo", {.status = 401, .body = R"({"message": "Invalid authentication credentials"})"});
    const auto reply = Await(PostForJson<RestResponse>({echo, "{}"}));
    EXPECT_EQ(reply.failure, RestFailure::Transport);
    EXPECT_EQ(reply.error.responseCode, 401);
    EXPECT_FALSE(reply.record);
    EXPECT_TRUE(reply.RefusesSession());
}

TEST(SessionRefusalTest, IsTheWholeReplyAndNeverWhatAPlayerHasWritten) {
    // The sentence must be the whole text, bar white space at its end, or the message at the top
    // of a JSON object. Deeper down, in an array, inside another string or in a broken object it
    // does not count, since a player may write it into a team's description.
    const std::pair<const char*, bool> cases[] = {
        {"Invalid authentication credentials", true},
        {"Invalid authentication credentials\n", true},
        {R"({"message": "Invalid authentication credentials", "code": 401})", true},
        {R"({"message": "Invalid authentication credentials!"})", false},
        {R"({"result": "success", "teams": [{"description": "Invalid authentication credentials"}]})", false},
        {R"({"description": "{\"message\":\"Invalid authentication credentials\"}"})", false},
        {R"([{"message": "Invalid authentication credentials"}])", false},
        {R"({"message": "Invalid authentication credentials")", false},
        {"<html>Log in to this hotel's network</html>", false}};
    for (const auto& [body, isRefusal] : cases)
        EXPECT_EQ(IsSessionRefusal(body), isRefusal) << body;
}

TEST_P(RestCallTest, APackedBodyUnpacksToWhatWasGiven) {
    Await(PostForJson<RestResponse>({.url = echo,
                                     .body = "a=1",
                                     .headers = {{"Content-Encoding", "gzip"}},
                                     .packing = RestPacking::Gzip}));
    // Content() is the body as unpacked by the server; what travelled is gzip.
    EXPECT_EQ(servers.Requests("echo").at(0).Content(), "a=1");
}

}  // namespace
}  // namespace platform
