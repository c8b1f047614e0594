#pragma once

#include "engine/core/resources.h"
#include "foundation/diagnostics/guard.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/simple_json_converter.h"

#include <memory>
#include <string>

namespace foundation {

// A settings asset of which there is one, loaded on first use: class ShopSettings : public
// SingletonScriptableBase<ShopSettings>. T names its asset by a static GetPathUnderResourcesFolder
// and lists its Fields; what the asset leaves out keeps the value that T's constructor gave.
template <typename T>
class SingletonScriptableBase {
public:
    // None while there is no such asset, or a damaged one, which is reported. Asked again, it is looked for
    // again.
    static T* Instance() {
        std::unique_ptr<T>& asset = Holder::Instance().asset;
        if (!asset) {
            const std::string path = T::GetPathUnderResourcesFolder();
            Guard<CodeFamily::Utility>(path, [&] {
                const auto text = engine::Resources::LoadText(path);
                if (!text) return;
                auto loaded = std::make_unique<T>();
                SimpleJsonConverter::DeserializeInto(*text, *loaded);
                asset = std::move(loaded);
                asset->OnInitialize();
            });
        }
        return asset.get();
    }

    // For T to replace: called once the asset is there.
    void OnInitialize() {}

private:
    struct Holder : Singleton<Holder> {
        std::unique_ptr<T> asset;
    };
};

}  // namespace foundation
