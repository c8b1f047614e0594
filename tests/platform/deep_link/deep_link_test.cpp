/*
 * Checks how a link that opens the game is taken apart, how another app is opened, and how a level
 * named in a link is fetched. OpenWith() restarts the game with a link, Fetch() runs the request
 * to its end and TakeAlert() reads and closes what the player was shown. The first link read holds
 * for the whole run, so a test that needs another link has to restart.
 */
#include "platform/deep_link/deep_link.h"

#include "platform/deep_link/deep_link_level_helper.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class DeepLinkTest : public PlatformTest {
protected:
    void OpenWith(std::string url) {
        // The restart comes first because a link already read would hide the new one.
        Restart();
        phone.links.activationUrl = std::move(url);
    }
    // Returns an empty text both when no level was asked for and when the request failed.
    std::string Fetch() {
        engine::Task<std::string> fetching = DeepLinkLevelHelper::GetLevelDataFromServer();
        loop.RunUntil([&] { return fetching.IsDone(); });
        return fetching.Result();
    }
    // Title and message; it is closed.
    std::string TakeAlert() {
        const engine::SystemScreen* const alert = phone.screens.Top();
        const std::string text = alert ? alert->title + "|" + alert->message : "";
        // The text was copied above, as closing the alert may end the screen it came from.
        phone.screens.Press("OK");
        return text;
    }
};

TEST_F(DeepLinkTest, TheHandlerGetsHostAndParametersOfTheGamesOwnLinks) {
    // In the third link a and A are one key with the values joined by a comma, the empty pair is
    // skipped, "+" becomes a blank, "%26" becomes "&", a further "=" belongs to the value and the
    // part after "#" is dropped. User, port and path are ignored. One parameter without "=" or too
    // great a length refuses the whole link.
    const struct {
        std::string url, heard;
    } cases[] = {{"blast-deeplink://gift?x=1", "gift x:1"},
                 {"blast-deeplink://Gift/path", "gift"},
                 {"blast-deeplink://?a=1&A=2&&b=x+y%26z=&#c=3", " a:1,2 b:x y&z="},
                 {"blast-deeplink://me@gift:80?a=%ff", "gift a:\uFFFD"},
                 {"blast-deeplink://gift?x=1&broken", "nothing"},
                 {"blast-deeplink://gift?x=" + std::string(9000, 'x'), "nothing"},
                 {"other-deeplink://gift?x=1", "nothing"},
                 {"", "nothing"}};
    for (const auto& [url, expected] : cases) {
        OpenWith(url);
        std::string heard = "nothing";
        const bool isActivated =
            DeepLinkReceiver::CallIfActivated([&](const std::string& host, const DeepLinkParams& params) {
                heard = host;
                for (const auto& [key, value] : params)
                    heard += " " + key + ":" + value;
            });
        EXPECT_EQ(heard, expected) << url;
        EXPECT_EQ(isActivated, expected != "nothing") << url;
    }
}

TEST_F(DeepLinkTest, TheFirstLinkHoldsForTheRun) {
    // Finding no link settles nothing: one that arrives later in the run is still read.
    EXPECT_FALSE(DeepLinkReceiver::CallIfActivated({}));
    phone.links.activationUrl = "blast-deeplink://first";
    EXPECT_TRUE(DeepLinkReceiver::CallIfActivated({}));
    phone.links.activationUrl = "blast-deeplink://second";
    EXPECT_EQ(DeepLinkReceiver::Host(), "first");
}

TEST_F(DeepLinkTest, AnotherAppIsOpenedWithEncodedArguments) {
    DeepLinkCaller::OpenApp("lumen", {{"to", "a&b c"}, {"from", "blast"}});
    EXPECT_THAT(phone.links.TakeCalls(), ElementsAre("OpenUrl lumen-deeplink://?to=a%26b%20c&from=blast"));
}

TEST_F(DeepLinkTest, OnlyALevelOfAnotherVersionIsAskedFor) {
    // Neither a lone version or level nor the current or an empty version leads to a request.
    for (const char* query : {"version=3", "level=12", "level=12&version=current", "level=12&version="}) {
        OpenWith(std::string("blast-deeplink://play?") + query);
        EXPECT_EQ(Fetch(), "") << query;
    }
    EXPECT_THAT(servers.Requests("levels"), IsEmpty());

    OpenWith("blast-deeplink://play?level=twelve&version=3%26x");
    EXPECT_EQ(Fetch(), "");
    // A level that is no number is sent as 0. The version is decoded to "3&x" when the link is
    // read and encoded again here, so its "&" does not split the query.
    EXPECT_EQ(servers.Requests("levels").back().query, "repoid=blast&level=0&version=3%26x");
    EXPECT_EQ(TakeAlert(), "서버 에러|Version 3&x has no level 0.");
}

TEST_F(DeepLinkTest, AFetchedLevelStaysWhateverLaterRepliesSay) {
    const std::string level = R"({"moves":20,"goals":[1,2]})";
    servers.Handle({"control", "PUT", "/level", "level=12&version=3", {}, level});
    OpenWith("blast-deeplink://play?level=12&version=3");
    EXPECT_EQ(Fetch(), level);

    // Pairs a fault with the alert it causes, as title and message around a bar. Empty means no
    // alert, and a trailing bar means an alert without a message.
    const std::pair<backend::Fault, std::string> failures[] = {
        {{.status = 403}, "서버 에러|VPN 설정을 확인해주세요."},
        {{.status = 500, .body = "<html>"}, ""},
        {{.status = 500, .body = R"({"detail":[]})"}, "Deserialize Exception. 플랫폼 팀에 문의해주세요|"},
        {{.body = R"({"tag":"3"})"}, "Deserialize Exception. 플랫폼팀에 문의해주세요|"},
        {{.down = true}, ""}};
    for (const auto& [fault, alert] : failures) {
        servers.SetFault("levels", fault);
        EXPECT_EQ(Fetch(), "");
        EXPECT_EQ(TakeAlert(), alert);
        // A failed fetch returns an empty text but leaves the level fetched before in place.
        EXPECT_EQ(DeepLinkLevelHelper::LevelData(), level);
    }
}

}  // namespace
}  // namespace platform
