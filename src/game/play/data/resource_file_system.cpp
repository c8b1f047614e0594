/*
 * Serves as the JSON store of the game: documents are read from text files under the resources,
 * and contexts go to and from the preferences by key. The folder of the data set is kept apart
 * from the store, so it can be set before one is installed.
 */
#include "game/play/data/resource_file_system.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/qorvi_logger.h"

namespace game {
namespace {

struct DocumentFolder : foundation::Singleton<DocumentFolder> {
    std::string subPath;
};

}  // namespace

void ResourceFileSystem::InstallAsDefault() {
    // A store that is already there stays, so this can be called at the start of every load and
    // save.
    if (!foundation::JsonFileSystem::HasVaileFileSystem())
        foundation::JsonFileSystem::Install(std::make_unique<ResourceFileSystem>());
}

void ResourceFileSystem::SetSubPath(std::string subPath) {
    DocumentFolder::Instance().subPath = std::move(subPath);
}

std::string ResourceFileSystem::Read(const std::string& name) {
    // The sub path "b" and the name "x" give Data/text/b/x.txt, and an empty sub path gives
    // Data/text/x.txt. The sub path has to be relative, as an absolute one would replace
    // everything before it.
    const auto file =
        engine::Resources::Root() / "Data/text" / DocumentFolder::Instance().subPath / (name + ".txt");
    const std::optional<std::string> text = engine::ReadFile(file);
    if (!text) foundation::QorviLogger::LogWarning("ResourceFileSystem.Read: cannot read " + file.string());
    return text.value_or("");
}

// Only logs an error and does not throw, so the caller goes on as after a write.
void ResourceFileSystem::Write(const std::string& name, const std::string&) {
    engine::Console::Write(engine::ConsoleEntry::Error,
                           "ResourceFileSystem.Write is not implemented while writing " + name);
}

std::string ResourceFileSystem::LoadContext(const std::string& key) {
    return engine::Preferences::Current().GetString(key);
}

void ResourceFileSystem::SaveContext(const std::string& key, const std::string& content) {
    engine::Preferences::Current().SetString(key, content);
}

}  // namespace game
