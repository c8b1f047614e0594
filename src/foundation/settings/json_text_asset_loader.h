#pragma once

#include "engine/core/application.h"
#include "engine/core/files.h"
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

    // Only in the editor, whose assets are the project's own; elsewhere it only says so.
    void Save(const T& instance) const {
        if (!engine::Application::IsEditor())
            return ColoredDebug::Log("엔진에서만 가능한 동작입니다! 확인해주세요.", DebugColor::Red);
        const std::filesystem::path file = engine::Resources::Root() / "tables" / (path + ".json");
        if (const std::error_code error =
                engine::ReplaceFile(file, SimpleJsonConverter::Serialize(instance) + '\n'))
            ColoredDebug::Log(file.string() + ": " + error.message(), DebugColor::Red);
    }

private:
    std::string path;
    T defaultInstance;
};

}  // namespace foundation
