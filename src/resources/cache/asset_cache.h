#pragma once

#include "engine/core/console.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"

#include <map>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class JsonFields;
}

namespace resources {

// The game's cache of one kind of asset, which everyone reaches by name: materials, text styles, fonts. T has
// a `name`, and says what it is by the static members `cacheKind` ("MATERIAL") and `LoadList`. Its
// `setUpHint`, if it has one, is what Get reports when the cache holds nothing at all.
template <typename T>
class AssetCache {
public:
    using List = std::vector<T>;

    // Replaces everything by the assets of these lists. When two have one name, nothing changes.
    static void InitializeManually(const std::vector<List>& lists) {
        if (lists.empty()) return;
        Guarded([&] {
            Map fresh;
            for (const List& list : lists)
                Insert(fresh, list);
            Holder::Instance().assets = std::move(fresh);
        });
    }
    // Reads the table, if it was not read yet. That also happens when the first asset is asked for.
    static void Initialize() { Assets(); }

    // Stops at the first name that is taken; what came before it stays.
    static void Add(const List& list) {
        Guarded([&] { Insert(Assets(), list); });
    }
    static void Remove(const List& list) {
        for (const T& asset : list)
            Assets().erase(asset.name);
    }

    // None for an unknown name, which Get reports once.
    static const T* Find(std::string_view name) {
        const auto found = Assets().find(name);
        return found == Assets().end() ? nullptr : &found->second;
    }
    static const T* Get(std::string_view name) {
        if (const T* found = Find(name)) return found;
        if constexpr (requires { T::setUpHint; }) {
            if (Assets().empty()) Report(T::setUpHint);
        }
        Report(std::string("<color=red>CANNOT FIND ") + T::cacheKind + ": " + std::string(name) + "</color>");
        return nullptr;
    }

private:
    using Map = std::map<std::string, T, std::less<>>;

    struct Holder : foundation::Singleton<Holder> {
        std::optional<Map> assets;
        std::set<std::string> reported;
    };

    static Map& Assets() {
        std::optional<Map>& assets = Holder::Instance().assets;
        if (assets) return *assets;
        assets.emplace();
        Guarded([&] { Insert(*assets, T::LoadList()); });
        return *assets;
    }
    static void Insert(Map& assets, const List& list) {
        for (const T& asset : list) {
            if (!assets.emplace(asset.name, asset).second)
                throw std::invalid_argument("There are two assets " + asset.name);
        }
    }
    static void Guarded(const auto& operation) {
        foundation::Guard<foundation::CodeFamily::Utility>(T::cacheKind, operation);
    }
    static void Report(const std::string& problem) {
        if (Holder::Instance().reported.insert(problem).second)
            engine::Console::Write(engine::ConsoleEntry::Error, problem);
    }
};

}  // namespace resources
