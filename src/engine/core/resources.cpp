/*
 * Finds text assets by trying file endings in turn below one root folder, which is worked out on
 * first need and then kept.
 */
#include "engine/core/resources.h"

#include "engine/core/files.h"
#include "engine/core/frame_loop.h"

namespace engine {
namespace {

std::filesystem::path& CurrentRoot() {
    static std::filesystem::path root;
    return root;
}

}  // namespace

const std::filesystem::path& Resources::Root() {
    std::filesystem::path& root = CurrentRoot();
    // Empty means not chosen yet, so setting an empty path makes the next call work the folder out
    // again.
    if (root.empty()) root = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets";
    return root;
}

void Resources::SetRoot(std::filesystem::path root) {
    CurrentRoot() = std::move(root);
}

std::optional<std::string> Resources::LoadText(const std::string& name) {
    // The order decides: where a name has both a .json and a .csv, the .json is returned.
    for (const char* const extension : {".json", ".txt", ".csv"}) {
        if (auto text = ReadFile(Root() / "tables" / (name + extension))) return text;
    }
    return std::nullopt;
}

Task<std::optional<std::string>> Resources::LoadTextAsync(std::string name) {
    co_await NextFrame();
    co_return LoadText(name);
}

}  // namespace engine
