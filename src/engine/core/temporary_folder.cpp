/*
 * Makes a uniquely named folder under the system's temporary path and deletes it with its contents
 * on destruction.
 */
#include "engine/core/temporary_folder.h"

#include <cstdlib>
#include <stdexcept>

namespace engine {

TemporaryFolder::TemporaryFolder() {
    std::string name = (std::filesystem::temp_directory_path() / "blast-XXXXXX").string();
    // Fills in the X's within `name` itself.
    if (!mkdtemp(name.data())) throw std::runtime_error("no temporary folder could be made");
    path = name;
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

}  // namespace engine
