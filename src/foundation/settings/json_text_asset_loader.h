#pragma once

#include "engine/core/resources.h"
#include "foundation/diagnostics/colored_debug.h"
#include "foundation/settings/simple_json_converter.h"

#include <exception>
#include <string>

namespace foundation {

// Reads one JSON asset into an object, or gives the default in its place.
template <typename T>
class JsonTextAssetLoader {
public:
    JsonTextAssetLoader(std::string path, T defaultInstance)
        : path(std::move(path)), defaultInstance(std::move(defaultInstance)) {}

    // False when there is no such asset, or it does not fit, which is reported.
    bool TryLoad(T& instance) const {
        instance = defaultInstance;
        const auto text = engine::Resources::LoadText(path);
        if (!text) return false;
        try {
            instance = SimpleJsonConverter::Deserialize<T>(*text);
            return true;
        } catch (const std::exception& error) {
            ColoredDebug::Log("Json 전환에 실패했습니다. " + *text + "\n" + path + ": " + error.what(),
                              DebugColor::Red);
            return false;
        }
    }

    // Assets are made by the build: a running game cannot write them, and says so.
    void Save(const T&) const {
        ColoredDebug::Log("엔진에서만 가능한 동작입니다! 확인해주세요.", DebugColor::Red);
    }

private:
    std::string path;
    T defaultInstance;
};

}  // namespace foundation
