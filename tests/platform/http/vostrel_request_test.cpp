#include "platform/http/vostrel_request.h"

#include "platform/http/encryptor.h"
#include "support/online_test.h"

namespace platform {
namespace {

class VostrelRequestTest : public backend::OnlineTest {
protected:
    VostrelRequestTest() { Encryptor::SetKey("0123456789abcdef"); }

    std::optional<std::string> GetProfile() {
        return Await(VostrelRequest::GetAsync(std::string(echo) + "/?data=",
                                              {{"protocolVer", "2.1"}, {"vid", "a&b"}}));
    }
};

// Both ciphertexts were made with the openssl command.
TEST_F(VostrelRequestTest, SpeaksTheServersCipher) {
    servers.SetFault("echo", {.body = "XvJvB5q2j1/1JN6FoLxhkw=="});
    EXPECT_EQ(GetProfile(), R"({"lv":1})");
    EXPECT_EQ(servers.Requests("echo").back().query, "data=Pnd0mfyUvGQJOg02XxPeRmFNCEvfl5vUYM%2bHkow09oA%3d");
}

TEST_F(VostrelRequestTest, TellsAFailedRequestFromAReplyThatCannotBeRead) {
    for (const char* fault : {"status=404", "silent"}) {
        servers.SetFault("echo", backend::Fault::Parse(fault));
        EXPECT_EQ(GetProfile(), "") << fault;
        EXPECT_EQ(Await(VostrelRequest::GetAsyncWithoutEncrypt(echo), 3.1), "") << fault;
    }
    EXPECT_EQ(TakeComplaints(), "");
    for (const char* body : {"", "<html>", "YWJj"}) {
        servers.SetFault("echo", {.body = body});
        EXPECT_EQ(GetProfile(), std::nullopt) << body;
        EXPECT_THAT(TakeComplaints(), testing::HasSubstr("Encryptor.Decrypt")) << body;
    }
}

TEST_F(VostrelRequestTest, SendsNothingWithoutAKey) {
    Encryptor::SetKey("");
    EXPECT_EQ(GetProfile(), std::nullopt);
    EXPECT_THAT(servers.Requests("echo"), testing::IsEmpty());
}

TEST_F(VostrelRequestTest, TheCipherPadsByCharactersAndBringsAnyTextBack) {
    // Fifteen characters and one of padding are seventeen bytes.
    EXPECT_EQ(Encryptor::Encrypt("é" + std::string(14, 'a'))->size(), 44u);
    for (const char* text : {"", "fifteen letters", "sixteen letters!", "crème 🍰"})
        EXPECT_EQ(Encryptor::Decrypt(Encryptor::Encrypt(text).value()), text);
    EXPECT_EQ(TakeComplaints(), "");

    EXPECT_EQ(Encryptor::EncodeWithKey("aéa", "aé"), "AAAA");
    EXPECT_EQ(Encryptor::EncodeWithKey("a", ""), std::nullopt);
}

}  // namespace
}  // namespace platform
