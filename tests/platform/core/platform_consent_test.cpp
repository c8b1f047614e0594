/*
 * Checks how the answers to the terms and to targeted ads are stored, announced at the start and
 * withdrawn. The tests write preferences as earlier runs would have left them, then go through
 * Platform or PublisherTransfer and compare the answers. Stored answers outlast Restart(), while
 * handlers are added anew for each run.
 */
#include "platform/core/platform.h"
#include "platform/core/platform_context.h"
#include "platform/core/publisher_transfer.h"
#include "support/platform_fixture.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

using ConsentTest = PlatformTest;

TEST_F(ConsentTest, AnOldAgreementIsTakenOverButCanBeTakenBack) {
    EXPECT_FALSE(Platform::IsTOSAgreed());
    preferences.SetInt("QJ_TermsAgree", 1);
    // The question itself takes the old key over and writes both newer ones. The later refusal
    // must win although the old key once said yes.
    EXPECT_TRUE(Platform::IsTOSAgreed());
    EXPECT_EQ(preferences.GetString("TOS_Agreed"), "yes");
    EXPECT_EQ(preferences.GetInt("GDPR_Agreed"), 1);
    Platform::SetTOSAgreed(false);
    EXPECT_FALSE(Platform::IsTOSAgreed());
}

TEST_F(ConsentTest, TheTimeOfTheAdsAgreementLastsUntilARefusal) {
    time.SetTimeZone("Asia/Seoul");
    EXPECT_FALSE(Platform::IsShownTargetingAdsAgreed());
    Platform::SetTargetingAdsAgreed(true);
    time.Advance(1h);
    Platform::SetTargetingAdsAgreed(true);
    // The clock starts at 12:00 UTC, which is 21:00 in Seoul. Agreeing again an hour later does
    // not move the time to 22:00.
    EXPECT_EQ(Platform::GetTargetingAdsAgreedTime(), "03/01/2025 21:00:00");
    Platform::SetTargetingAdsAgreed(false);
    EXPECT_EQ(Platform::GetTargetingAdsAgreedTime(), "");
    // A refusal clears the time but is still an answer, so the question counts as shown.
    EXPECT_TRUE(Platform::IsShownTargetingAdsAgreed());
}

TEST_F(ConsentTest, TheStartTellsTheAdsAnswerOnlyWhereItIsNeeded) {
    Platform::SetTargetingAdsAgreed(true);
    // The terms were never agreed to, hence "terms:0" everywhere. The ads answer is told for "DE"
    // but not for "CH", nor for "de", as the case of the code matters.
    for (const auto& [country, expected] :
         {std::pair("DE", "terms:0 ads:1 "), {"CH", "terms:0 "}, {"de", "terms:0 "}}) {
        Restart();
        phone.device.facts.country = country;
        std::string told;
        const auto listening =
            Platform::OnChangeConsentAgree().Add([&](Platform::CONSENT consent, bool agreed) {
                told += (consent == Platform::CONSENT::TOS_Agreed ? "terms:" : "ads:") +
                        std::to_string(agreed) + " ";
            });
        StartPlatform();
        EXPECT_EQ(told, expected) << country;
        EXPECT_TRUE(Platform::IsEU("HR"));
        EXPECT_FALSE(Platform::IsEU(""));
    }
}

TEST_F(ConsentTest, AnotherPublisherWithdrawsBothAnswersOnce) {
    const struct {
        const char *before, *now;
        // An empty former publisher means that none was noted yet, and nothing is withdrawn. A
        // blank counts as a different one, and so does a change of case alone.
        bool isWithdrawn;
    } cases[] = {{"", "vostrel", false},
                 {" ", "Pendrith", true},
                 {"vostrel", "vostrel", false},
                 {"pendrith", "vostrel", true},
                 {"pendrith", "Pendrith", true}};
    for (const auto& [before, now, isWithdrawn] : cases) {
        SCOPED_TRACE(std::string(before) + " to " + now);
        preferences.SetString("publishertransfer_before_publisher_key", before);
        PlatformContext::SetConfigurationTable({.pubid = now});
        for (const bool isFirstStart : {true, false}) {
            preferences.SetInt("GDPR_Agreed", 1);
            Platform::SetTOSAgreed(true);
            Platform::SetTargetingAdsAgreed(true);
            PublisherTransfer::Init();
            // The first Init() after a change withdraws the answers and notes the new publisher.
            // The second finds no change, so answers given in between stay.
            const bool stays = !(isWithdrawn && isFirstStart);
            EXPECT_EQ(Platform::IsTOSAgreed(), stays);
            EXPECT_EQ(Platform::IsTargetingAdsAgreed(), stays);
            EXPECT_EQ(preferences.HasKey("GDPR_Agreed"), stays);
        }
    }
}

}  // namespace
}  // namespace platform
