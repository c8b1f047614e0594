#include "platform/analytics/event_parameters.h"

#include "platform/analytics/analytics_utils.h"
#include "platform/analytics/event_schemas.h"
#include "support/platform_fixture.h"
#include "support/recording_sender.h"

namespace platform {
namespace {

using testing::ElementsAre;

using EventParametersTest = PlatformTest;

TEST_F(EventParametersTest, OnlyNamedNumbersTakeTheDevicesSeparator) {
    phone.device.facts.decimalSeparator = ',';
    EventParameters parameters;
    parameters.Add("z", 0.1F)
        .Add("dotted", "1.2")
        .SetValues(EventValues{"a", 2, 1.5, EventValue(), true, EventValue::List({"x,y", "z"})});

    const EventParameters built = parameters.Build(RecordingSender(ANALYTICS_TYPE::QUIVEL));

    EXPECT_EQ(built.ToStringDictionary(), (TextMap{{"z", "0,1"},
                                                   {"dotted", "1.2"},
                                                   {"v1", "a"},
                                                   {"v2", "2"},
                                                   {"v3", "1.5"},
                                                   {"v4", ""},
                                                   {"v5", "True"},
                                                   {"v6", R"(["x,y","z"])"}}));
    EXPECT_EQ(parameters.GetData().array->size(), 6U);
    EXPECT_EQ(parameters.SetValues(std::nullopt).Clone().Build(AnalyticsMockSender()).ToJson(),
              R"({"z":0.1,"dotted":"1.2"})");
}

TEST_F(EventParametersTest, AKeyThatIsThereKeepsItsValue) {
    EventParameters parameters;
    parameters.Add("c", 1).Add("c", 2).AddDict(TextMap{{"a", "x"}, {"c", "y"}, {"d", "z"}});
    parameters.AddUserProperties({{"a", "property"}, {"e", "property"}});
    EXPECT_EQ(parameters.ToJson(), R"({"c":1,"a":"x","e":"property"})");
    EXPECT_EQ(TimesLogged("there is a parameter c already"), 2);
}

TEST_F(EventParametersTest, CleaningGoesOnBehindAKeyThatCollides) {
    EventParameters parameters;
    parameters.Add("a b", 1).Add("a_b", 2).Add("é😀-x", EventValue()).Add("p&q", 3);
    parameters.SafeDictToAlphaNumericOrUnderscore();
    EXPECT_EQ(parameters.ToJson(), R"({"a_b":2,"___x":"","p_q":3})");
}

TEST_F(EventParametersTest, ReadsBothFormsOfJsonAndRecords) {
    EXPECT_EQ(EventParameters::FromJson(R"({"b":1.5,"a":[1]})")->ToJson(), R"({"b":1.5,"a":[1]})");
    EXPECT_THAT(*EventParameters::FromJson(R"({"dict":{},"array":["x",2]})")->GetData().array,
                ElementsAre("x", 2));
    EXPECT_FALSE(EventParameters::FromJson(R"({"dict":{},"array":null})")->GetData().array);
    for (const char* damaged : {"no json", "{]}", "[1]", R"({"dict":3})"})
        EXPECT_FALSE(EventParameters::FromJson(damaged)) << damaged;

    EXPECT_EQ(EventParameters().Add("ad_status", "shown").DeserializeFromDict<AdEventSchema>()->ad_status,
              "shown");
    EXPECT_FALSE(EventParameters().Add("eventRevenue", "much").DeserializeFromDict<AdEventSchema>());
}

TEST_F(EventParametersTest, QueriesKeepTheirOrder) {
    EXPECT_EQ(AnalyticsUtils::AddDict2Uri("https://h/?a=1&b=2#f", {{"c", "4"}, {"b", "3"}}),
              "https://h/?a=1&b=3&c=4#f");
    EXPECT_EQ(AnalyticsUtils::AddDict2Uri("https://h/?a=1&b", {{"c", "4"}}), "https://h/?c=4");
    EXPECT_EQ(AnalyticsUtils::AddEventQueries2Uri("https://h/?v1=0", "won", {7, "x"}),
              "https://h/?v1=7&e=won&v2=x");
    EXPECT_FALSE(AnalyticsUtils::AddEventQueries2Uri("https://h/?e=lost", "won", {}));
}

TEST_F(EventParametersTest, TextsAreCutBetweenCharacters) {
    EXPECT_EQ(AnalyticsUtils::TruncateText("ééééé", 5, ".."), "ééééé");
    EXPECT_EQ(AnalyticsUtils::TruncateText("éé😀éé", 5, ".."), "éé..");
    EXPECT_FALSE(AnalyticsUtils::TruncateText("long", 2, "..."));
    EXPECT_THAT(AnalyticsHelper::SplitStrByPartLen("", 3), ElementsAre(""));
    EXPECT_THAT(AnalyticsHelper::SplitStrByPartLen("abcé😀", 3), ElementsAre("abc", "é😀", ""));
    EXPECT_THAT(AnalyticsHelper::SplitStrByPartLen("ab😀", 3), ElementsAre("ab", "😀"));
}

}  // namespace
}  // namespace platform
