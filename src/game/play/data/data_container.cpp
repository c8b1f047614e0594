/*
 * Loads, keeps and saves one table for each type T, in a singleton that also holds the postfix of
 * the data set. Data loads the binary resource when no table is kept, and Reload replaces the kept
 * table with a fresh one. Every load starts with a TableLoad, which makes sure of a document store
 * and empties the context pool before anything is read. The JSON document goes through the
 * installed JsonFileSystem, while binaries are read and written as plain files by way of
 * DataBuilder.
 */
#include "game/play/data/data_container.h"

#include "engine/core/clock.h"
#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/guard.h"
#include "game/board/data/data_builder.h"
#include "game/play/data/context_pool_adapter.h"
#include "game/play/data/resource_file_system.h"
#include "platform/profile/profile.h"

#include <cstdio>
#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

using engine::Console;
using engine::ConsoleEntry;

// What every load begins with.
class TableLoad {
public:
    // Has to be made before the table is read: emptying the pool afterwards would throw out the
    // contexts of the new table.
    TableLoad() {
        ResourceFileSystem::InstallAsDefault();
        ContextPoolAdapter::Reset();
    }

    void LogDone(std::string_view what) const {
        const std::chrono::duration<float> passed = engine::Clock::RunningTime() - start;
        Console::Write(ConsoleEntry::Log, fmt::format("{} Loading done - {}", what, passed.count()));
    }

private:
    // Initialized before the constructor's body runs, so the logged time includes the emptying of
    // the pool.
    engine::TimeSpan start = engine::Clock::RunningTime();
};

// A missing file and a damaged one end alike, with an error in the log and null. What was read of
// a damaged table is destroyed on return.
template <typename T>
std::unique_ptr<T> ReadTable(const std::optional<std::string>& bytes, const std::filesystem::path& file) {
    auto table = std::make_unique<T>();
    const auto result = bytes ? DataBuilder::Deserialize(*bytes, *table)
                              : foundation::QorviResult<>::Failure("cannot be read");
    if (!result.HasError()) return table;
    Console::Write(ConsoleEntry::Error, fmt::format("{}: {}", file.string(), result.message));
    return nullptr;
}

void ReportDocument(std::string_view name, const std::string& problem) {
    // One that is sound JSON but no such table has a member's name in place of a line.
    int line = 0, column = 0;
    if (const size_t place = problem.find("line "); place != problem.npos)
        std::sscanf(problem.c_str() + place, "line %d, column %d", &line, &column);
    Console::Write(ConsoleEntry::Error,
                   fmt::format("JsonDeserializationException : {}  on {}.txt Line:{}  Col:{}", problem, name,
                               line, column));
}

}  // namespace

template <typename T>
struct DataContainer<T>::State : foundation::Singleton<State> {
    // Made first and so ended last: a table's contexts leave the pool when they go.
    State() { ContextPool::List(); }

    std::unique_ptr<T> table;
    std::string postfix;
};

// The table stays owned by the State, so the pointer holds only until the next Reload,
// SetStaticInstance or successful LoadBinaryFromFile. After a failed load it is null, and the next
// call tries again.
template <typename T>
T* DataContainer<T>::Data() {
    if (!State::Instance().table) Reload();
    return State::Instance().table.get();
}

// Neither reads anything nor empties the pool, unlike the loads.
template <typename T>
void DataContainer<T>::SetStaticInstance(std::unique_ptr<T> table) {
    foundation::Debugger::Assert(table != nullptr, "");
    State::Instance().table = std::move(table);
}

template <typename T>
void DataContainer<T>::Reload() {
    // The result is stored even when it is null, so a failed reload leaves no table.
    // LoadBinaryFromFile differs in this.
    State::Instance().table = LoadBinary();
}

template <typename T>
void DataContainer<T>::LoadBinaryFromFile(const std::filesystem::path& path) {
    Console::Write(ConsoleEntry::Log, "start loading down loaded file : " + path.string());
    // This takes the contexts of the current table out of the pool too, before it is known whether
    // the file is any good.
    const TableLoad load;
    const std::optional<std::string> bytes = engine::ReadFile(path);
    Console::Write(ConsoleEntry::Log, (bytes ? "File Exist : " : "File not Exist : ") + path.string());
    // The kept table is replaced only by one that was read in full. Otherwise it stays, and its
    // contexts have to go back into the pool that was just emptied.
    if (auto table = ReadTable<T>(bytes, path)) {
        State::Instance().table = std::move(table);
    } else if (const auto& kept = State::Instance().table) {
        // Or the next SaveAllContext would pass it by.
        kept->JoinPool();
    }
    load.LogDone("Download Binary");
}

// The kept table is left alone, so Data goes on giving the one of the former data set until a
// Reload.
template <typename T>
void DataContainer<T>::SetPostfix(const std::string& postfix) {
    Console::Write(ConsoleEntry::Log, "DataContainer.SetPostfix : " + postfix);
    State::Instance().postfix = postfix;
    ResourceFileSystem::SetSubPath(postfix);
    platform::Profile::SetPrefix("." + postfix);
}

template <typename T>
std::string DataContainer<T>::GetPostfix() {
    return State::Instance().postfix;
}

// There are three ways to fail. A store that throws DocumentNotFound yields a new, empty table;
// malformed JSON is reported with its place and yields null; and any other exception is left to
// the Guard.
template <typename T>
std::unique_ptr<T> DataContainer<T>::Load() {
    return foundation::Guard("DataContainer.Load", [] {
        const TableLoad load;
        std::unique_ptr<T> table;
        try {
            const std::string text = foundation::JsonFileSystem::Current().Read(T::fullName);
            // ResourceFileSystem gives an empty text for a missing document, so with that store a
            // missing document ends here and not in the DocumentNotFound branch.
            if (text.empty()) throw std::runtime_error(fmt::format("{} has no text", T::fullName));
            table = engine::FromJsonText<std::unique_ptr<T>>(text);
        } catch (const foundation::DocumentNotFound& error) {
            Console::Write(ConsoleEntry::Warning,
                           fmt::format("{} {}.Load() Fail, Making empty one", error.what(), T::fullName));
            return std::make_unique<T>();
        } catch (const engine::JsonError& error) {
            ReportDocument(T::fullName, error.what());
        }
        // Also reached after a JsonError, with a null table, so this log line alone doesn't prove
        // that there is one.
        load.LogDone(T::fullName);
        return table;
    });
}

template <typename T>
std::unique_ptr<T> DataContainer<T>::LoadBinary() {
    return foundation::Guard("DataContainer.LoadBinary", [] {
        const TableLoad load;
        const std::optional<std::string> bytes = engine::ReadFile(BinaryResource());
        // A file that can't be read leaves by this exception, and a damaged one by the null of
        // ReadTable.
        if (!bytes) throw std::runtime_error(BinaryResource().string() + " cannot be read");
        std::unique_ptr<T> table = ReadTable<T>(bytes, BinaryResource());
        load.LogDone(fmt::format("{}.{} Binary", T::fullName, GetPostfix()));
        return table;
    });
}

template <typename T>
void DataContainer<T>::Save(const T& target) {
    foundation::Guard("DataContainer.Save", [&] {
        Console::Write(ConsoleEntry::Log, fmt::format("{} Saving", T::fullName));
        // A save may come before any load, when no store has been installed yet.
        ResourceFileSystem::InstallAsDefault();
        foundation::JsonFileSystem::Current().Write(T::fullName, engine::ToJsonText(target));
    });
}

template <typename T>
void DataContainer<T>::SaveBinary(const T& target) {
    foundation::Guard("DataContainer.SaveBinary", [&] {
        Console::Write(ConsoleEntry::Log, fmt::format("{}.{} Saving", T::fullName, GetPostfix()));
        const std::filesystem::path file = BinaryResource();
        // The error code becomes an exception so that the Guard handles it and the line about
        // success is not written.
        if (const std::error_code error = engine::ReplaceFile(file, DataBuilder::Serialize(target)))
            throw std::filesystem::filesystem_error("cannot be written", file, error);
        Console::Write(ConsoleEntry::Log, file.filename().string() + " Saving Done");
    });
}

template <typename T>
std::filesystem::path DataContainer<T>::BinaryResource() {
    // The postfix "b" gives a name that ends in ".b.bin.bytes". An empty postfix adds no second
    // dot, so the name ends in ".bin.bytes".
    const std::string variant = GetPostfix().empty() ? "" : "." + GetPostfix();
    return engine::Resources::Root() / "Data/Resources" / fmt::format("{}{}.bin.bytes", T::fullName, variant);
}

// The members are defined in this file, so a table type without a line here would compile
// elsewhere but fail to link.
template class DataContainer<Data::Root>;

}  // namespace game
