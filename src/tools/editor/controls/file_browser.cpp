#include "tools/editor/controls/file_browser.h"

#include <string>
#include <thread>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace tools::FileBrowser {

bool OpenInFileBrowser(const std::filesystem::path& path) {
    std::error_code error;
    // One argument and no shell; being absolute, it can pass for no option or address either.
    const std::filesystem::path whole = std::filesystem::absolute(path, error);
    std::string program = "xdg-open",
                folder = std::filesystem::is_directory(whole, error) ? whole : whole.parent_path();
    char* const arguments[]{program.data(), folder.data(), nullptr};
    pid_t process = 0;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0) return false;
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}

}  // namespace tools::FileBrowser
