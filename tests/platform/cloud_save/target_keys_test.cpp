/*
 * Checks which differences between two copies count when only named fields are compared, with raw
 * text as records so that broken JSON can be tried too.
 */
#include "platform/cloud_save/target_keys.h"

#include "support/platform_fixture.h"

namespace platform::imprinta {
namespace {

struct TextRecord final : DataObjectBase {
    explicit TextRecord(std::string text) : text(std::move(text)) {}
    std::string ToJsonStr() const override { return text; }

    std::string text;
};

using TargetKeysTest = PlatformTest;

TEST_F(TargetKeysTest, CopiesAgreeOnlyWhenTheNamedFieldsSurelyDo) {
    const auto copy = [](const char* text) {
        return DataObjects{{"play", std::make_shared<TextRecord>(text)}};
    };
    // Only a is named, so the differing b in the first pair is ignored. 1 equals 1.0 but not the
    // text "1", and two broken texts disagree although they are the same.
    const struct {
        const char *client, *server;
        bool agree;
    } cases[] = {{R"({"a": 1, "b": 1})", R"({"a": 1.0, "b": 2})", true},
                 {R"({"a": 1})", R"({"a": "1"})", false},
                 {"{}", "7", true},
                 {R"({"a": null})", R"({"A": null})", false},
                 {R"({"a": {"x": 1, "y": [2]}})", R"({"a": {"y": [2], "x": 1}})", true},
                 {R"({"a": [1, 2]})", R"({"a": [2, 1]})", false},
                 {R"(["a", 1, "a", 2, "a"])", R"({"x": [{"a": 2}]})", true},
                 {R"({"a": 1, "x": {"a": 2}})", R"({"a": 1})", true},
                 {R"({"x": {"a": 1}, "y": {"a": 1}})", R"({"a": 1})", false},
                 {"{", "{", false}};
    for (const auto& [client, server, agree] : cases)
        EXPECT_EQ(IsEqual({{"play", {"a"}}}, copy(client), copy(server)), agree) << client;
    // A record named but absent from one side is a difference even with no field to compare; with
    // no record named there is nothing to differ.
    EXPECT_FALSE(IsEqual({{"play", {}}}, copy("{}"), {}));
    EXPECT_TRUE(IsEqual({}, copy("{}"), {}));
}

}  // namespace
}  // namespace platform::imprinta
