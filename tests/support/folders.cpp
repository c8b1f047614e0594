#include "support/folders.h"

#include <cstdlib>
#include <stdexcept>

std::filesystem::path SourceFolder() {
    return SOURCE_FOLDER;
}

std::filesystem::path BuildFolder() {
    return BUILD_FOLDER;
}

TemporaryFolder::TemporaryFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "blast-test-XXXXXX").string();
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder could be made");
    path = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}
