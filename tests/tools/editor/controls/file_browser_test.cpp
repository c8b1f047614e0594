/*
 * Puts a script of its own in place of xdg-open and checks that a folder whose name holds a space
 * and shell characters reaches it whole.
 */
#include "tools/editor/controls/file_browser.h"

#include "support/folders.h"

#include <cstdlib>
#include <fstream>

#include <gtest/gtest.h>
#include <sys/stat.h>

namespace tools {
namespace {

TEST(FileBrowserTest, TheDesktopGetsTheFilesFolderAsOneWord) {
    const TemporaryFolder folder;
    const std::filesystem::path levels = folder.Path() / "my $(levels)", opener = folder.Path() / "xdg-open",
                                heard = folder.Path() / "heard";
    const std::string path = std::getenv("PATH");
    // The search path now holds just the empty temporary folder, so there is no opener and the
    // call must fail.
    setenv("PATH", folder.Path().c_str(), 1);
    EXPECT_FALSE(FileBrowser::OpenInFileBrowser(levels));

    std::ofstream(opener) << "#!/bin/sh\necho \"$#:$1\" >" << heard;
    std::filesystem::permissions(opener, std::filesystem::perms::owner_all);
    // Reading a pipe waits for its writer, so the test need not know when the script runs.
    mkfifo(heard.c_str(), S_IRWXU);
    const bool isOpened = FileBrowser::OpenInFileBrowser(levels / "1.txt");
    // Restored before the assertion, which would leave the test at once.
    setenv("PATH", path.c_str(), 1);
    ASSERT_TRUE(isOpened);
    std::string arguments;
    std::getline(std::ifstream(heard), arguments);
    EXPECT_EQ(arguments, "1:" + levels.string());
}

}  // namespace
}  // namespace tools
