#pragma once

#include "game/board/data/data_root.h"

#include <filesystem>
#include <memory>
#include <string>

namespace game {

// Keeps the one table of type T, of the data set that its postfix names. A load that fails is logged and
// gives none. Each load empties the ContextPool first, which then holds the contexts of the table that was
// read.
//
// T has a `fullName`, JSON fields and `JoinPool`, is known to DataBuilder, and is named at the end of the
// .cpp.
template <typename T>
class DataContainer {
public:
    // Loads it when there is none.
    static T* Data();
    static void SetStaticInstance(std::unique_ptr<T> table);
    static void Reload();
    // One that was downloaded. When it is damaged, the table stays.
    static void LoadBinaryFromFile(const std::filesystem::path& path);

    // Also the folder of the documents, and the profile's prefix. It loads nothing.
    static void SetPostfix(const std::string& postfix);
    static std::string GetPostfix();

    // From the JSON document, or from the binary resource; neither becomes the table.
    static std::unique_ptr<T> Load();
    static std::unique_ptr<T> LoadBinary();
    static void Save(const T& target);
    static void SaveBinary(const T& target);

private:
    struct State;

    static std::filesystem::path BinaryResource();
};

// The table of levels.
using Root = DataContainer<Data::Root>;

}  // namespace game
