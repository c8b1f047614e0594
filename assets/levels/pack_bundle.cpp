// Packs all files below ROOT/FOLDER into one bundle, under their paths from ROOT on.
//
//     pack_bundle ROOT FOLDER BUNDLE

#include "engine/core/bundle/asset_bundle.h"
#include "engine/core/files.h"

#include <fmt/format.h>

int main(int count, char** arguments) {
    namespace fs = std::filesystem;
    // Wrong usage exits with 2, a failure while packing with 1.
    if (count != 4) {
        fmt::print(stderr, "usage: pack_bundle ROOT FOLDER BUNDLE\n");
        return 2;
    }
    try {
        const fs::path root = arguments[1];
        engine::AssetBundle::Contents assets;
        for (const auto& entry : fs::recursive_directory_iterator(
                 root / arguments[2], fs::directory_options::follow_directory_symlink)) {
            // A link to a folder counts as a folder here, and the iterator walks into it by
            // itself.
            if (entry.is_directory()) continue;
            const std::optional<std::string> bytes = engine::ReadFile(entry.path());
            if (!bytes) throw std::runtime_error(entry.path().string() + ": cannot be read");
            // ROOT "assets" and the file "assets/levels/1.bytes" give the key "levels/1.bytes",
            // with forward slashes on any platform.
            assets[entry.path().lexically_relative(root).generic_string()] = *bytes;
        }
        // The bundle is written after all files are read, so an unreadable file ends the run with
        // the old bundle untouched.
        if (const std::error_code error =
                engine::ReplaceFile(arguments[3], engine::AssetBundle::Pack(assets)))
            throw fs::filesystem_error("cannot be written", arguments[3], error);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
