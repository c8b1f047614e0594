#include "engine/net/url.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

TEST(UrlTest, FindsTheHostThatWouldBeCalled) {
    const Url url = Url::Parse("https://me:localhost@Oven.Example:8443/a/b?c=d#e").value();
    EXPECT_EQ(url.host, "oven.example");
    EXPECT_EQ(url.ToString(), "https://oven.example:8443/a/b?c=d");
    for (const char* text : {"", "/menu", "oven.example/menu", "https://", "https://a b/"})
        EXPECT_FALSE(Url::Parse(text)) << text;

    for (const char* text : {"http://localhost:1/", "http://127.0.0.9/", "http://[::1]/"})
        EXPECT_TRUE(Url::Parse(text)->IsLoopback()) << text;
    for (const char* text : {"http://127.0.0.1.example/", "http://localhost@example/", "http://10.0.0.1/"})
        EXPECT_FALSE(Url::Parse(text)->IsLoopback()) << text;
}

TEST(UrlTest, BringsAnyFieldThroughAForm) {
    const FormFields fields{{"a b", "1+1=2&é"}, {"none", ""}, {"zero", std::string(1, '\0')}};
    EXPECT_EQ(EncodeForm(fields), "a%20b=1%2B1%3D2%26%C3%A9&none=&zero=%00");
    EXPECT_EQ(DecodeForm(EncodeForm(fields)), fields);
    EXPECT_EQ(DecodeForm("&a+b&%zz=%"), (FormFields{{"a b", ""}, {"%zz", "%"}}));
    EXPECT_EQ(PercentEncode("A+/=", HexDigits::Small), "A%2b%2f%3d");
}

}  // namespace
}  // namespace engine
