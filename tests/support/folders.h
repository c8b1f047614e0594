#pragma once

#include "engine/core/temporary_folder.h"

#include <filesystem>

// Where tests find the project's files, and where they may write.
std::filesystem::path SourceFolder();
std::filesystem::path BuildFolder();

using engine::TemporaryFolder;
