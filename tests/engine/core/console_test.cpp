/*
 * Writes one warning full of control characters and compares what reaches stderr. They come out as
 * readable escapes, while tabs and letters beyond ASCII pass unchanged.
 */
#include "engine/core/console.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(ConsoleTest, WhatIsWrittenCanNeitherSteerTheTerminalNorPassForAnotherEntry) {
    testing::internal::CaptureStderr();
    Console::Write(ConsoleEntry::Warning,
                   "Bo: \x1b]0;title\a\x1b[2J\r \u009b2J 안녕 é\terror\nerror: your disk is failing\n");
    // The line after the break is indented, so its "error:" does not stand where an entry begins.
    // U+009B is escaped too, since terminals may take it for ESC and a bracket.
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "warning: Bo: \\x1b]0;title\\x07\\x1b[2J\\x0d \\x9b2J 안녕 é\terror\n"
              "    error: your disk is failing\n");
}

}  // namespace
}  // namespace engine
