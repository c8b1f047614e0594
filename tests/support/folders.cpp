/*
 * Gives tests the folders that macros fix at compile time.
 */
#include "support/folders.h"

std::filesystem::path SourceFolder() {
    return SOURCE_FOLDER;
}

std::filesystem::path BuildFolder() {
    return BUILD_FOLDER;
}
