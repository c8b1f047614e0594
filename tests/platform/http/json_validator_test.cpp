#include "platform/http/json_validator.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

TEST(JsonValidatorTest, PassesOnlyObjectsAndArraysThatBalance) {
    for (const char* text : {"{}", "  {\"a\":{}}\n", R"({"a":"}"})", R"({"a":"\"}"})", R"({"path":"C:\\"})",
                             R"(["\\\"]"])", "[{]", "{[}"})
        EXPECT_TRUE(JsonValidator::Validate(text)) << text;
    for (const char* text : {"", " ", "null", "7", "\"a\"", "<html>", "{]", "{}}", "{{}", "[]][[]",
                             R"({"a":"})", R"({"a":"\"})", R"({"a\})"})
        EXPECT_FALSE(JsonValidator::Validate(text)) << text;
}

}  // namespace
}  // namespace platform
