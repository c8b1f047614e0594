#pragma once

#include <filesystem>

namespace tools::FileBrowser {

// Shows the folder, or the one that the file lies in, in the desktop's file manager. False where there is
// none.
bool OpenInFileBrowser(const std::filesystem::path& path);

}  // namespace tools::FileBrowser
