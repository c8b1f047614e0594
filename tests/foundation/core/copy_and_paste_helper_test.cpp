#include "foundation/core/copy_and_paste_helper.h"

#include "foundation/diagnostics/singleton.h"

#include <string>

#include <gtest/gtest.h>

namespace foundation {
namespace {

TEST(CopyAndPasteHelperTest, CarriesOneObjectFromViewToView) {
    Singletons::Reset();
    std::string board = "cubes";
    std::string pasted;
    const auto paste = [&](const std::any& copied) {
        pasted = copied.has_value() ? std::any_cast<std::string>(copied) : "nothing";
    };
    CopyAndPasteHelper::Copy();
    CopyAndPasteHelper::Paste();
    CopyAndPasteHelper::Register([&] { return board; }, paste);
    CopyAndPasteHelper::Paste();
    EXPECT_EQ(pasted, "nothing");

    CopyAndPasteHelper::Copy();
    CopyAndPasteHelper::Register(nullptr, paste);
    EXPECT_TRUE(CopyAndPasteHelper::HasCopied());
    CopyAndPasteHelper::Paste();
    EXPECT_EQ(pasted, "cubes");
    CopyAndPasteHelper::Copy();
    EXPECT_FALSE(CopyAndPasteHelper::HasCopied());

    CopyAndPasteHelper::Reset();
    CopyAndPasteHelper::Paste();
    EXPECT_EQ(pasted, "cubes");
}

TEST(CopyAndPasteHelperTest, AViewMayLeaveWhileItPastes) {
    std::string pasted;
    const auto paste = [&](const std::any& copied) {
        CopyAndPasteHelper::Reset();
        pasted = std::any_cast<std::string>(copied);
    };
    CopyAndPasteHelper::Register([] { return std::string("cubes"); }, paste);
    CopyAndPasteHelper::Copy();
    CopyAndPasteHelper::Paste();
    EXPECT_EQ(pasted, "cubes");
}

}  // namespace
}  // namespace foundation
