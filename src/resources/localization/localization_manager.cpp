/*
 * Keeps the player's language, answers keys with texts, fonts, materials and sprites, and tells
 * listeners of a change. Each manager holds its own texts, while the assets come from shared
 * caches. A LoadAllLocalizationManager loads its files before the base class announces the first
 * language, so listeners find the texts in place. LocalizationHelper reaches one shared manager
 * that can be exchanged.
 */
#include "resources/localization/localization_manager.h"

#include "engine/core/application.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/files.h"
#include "engine/core/json/json_record.h"
#include "engine/core/preferences.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/extensions/replace_all.h"
#include "resources/cache/sprite_cache_helper.h"

#include <algorithm>
#include <filesystem>

#include <fmt/format.h>

namespace resources {

using engine::DeviceLanguage;
using engine::Preferences;

namespace {

constexpr const char* currentLanguageKey = "QORVIMODULE_LOCALIZATION_LANGUAGE";

// An empty text is blank too, as the search then finds nothing.
bool IsBlank(const std::string& text) {
    return text.find_first_not_of(" \t\n") == std::string::npos;
}

struct LocalizedAssets {
    void Fields(engine::JsonFields& fields) {
        // Older lists use the shorter name.
        fields("fonts", fontAssets);
        fields("fontAssets", fontAssets);
        fields("materials", materials);
    }

    std::vector<FontAsset> fontAssets;
    std::vector<Material> materials;
};

void LoadAssetLists(std::string_view text, std::string_view source) {
    foundation::Guard<foundation::CodeFamily::Utility>(source, [&] {
        // The whole text is parsed before either cache is touched.
        const auto assets = engine::FromJsonText<LocalizedAssets>(text);
        FontAssetCacheHelper::AddFontAssetCacheScriptable(assets.fontAssets);
        MaterialCacheHelper::AddMaterialCacheScriptable(assets.materials);
    });
}

struct Facade : foundation::Singleton<Facade> {
    std::unique_ptr<BaseLocalizationManager> manager = std::make_unique<LoadAllLocalizationManager>();
    LocalizationGlobalSetting setting;
};

}  // namespace

// The choice is kept as the number of the enum value, so reordering DeviceLanguage would change
// the meaning of what devices have saved.
BaseLocalizationManager::BaseLocalizationManager()
    : currentLanguage(Preferences::Current().HasKey(currentLanguageKey)
                          ? static_cast<DeviceLanguage>(Preferences::Current().GetInt(currentLanguageKey))
                          : engine::SystemLanguage()) {}

void BaseLocalizationManager::Initialize() {
    // Unknown as the old language marks the start. If the current one is Unknown as well, the two
    // are equal and nobody is told.
    OnChangeLanguage(DeviceLanguage::Unknown, currentLanguage);
}

void BaseLocalizationManager::ChangeLanguage(DeviceLanguage newLanguage) {
    if (newLanguage == currentLanguage) return;
    // The new language is set and saved before anyone is told, so a listener that asks for a text
    // from within its call gets the new one.
    const DeviceLanguage oldLanguage = std::exchange(currentLanguage, newLanguage);
    Preferences::Current().SetInt(currentLanguageKey, static_cast<int>(newLanguage));
    Preferences::Current().Save();
    OnChangeLanguage(oldLanguage, newLanguage);
    LogChangeLanguage();
}

void BaseLocalizationManager::LogChangeLanguage() const {
    if (!engine::Application::IsEditor()) return;
    foundation::Debugger::Info(
        fmt::format("<color=lime>ChangeLocale to {}</color>", NameOf(currentLanguage)));
}

// Those who come or go while others are told miss nothing and stop nobody.
void BaseLocalizationManager::OnChangeLanguage(DeviceLanguage oldLanguage, DeviceLanguage newLanguage) {
    if (oldLanguage == newLanguage) return;
    // The loop runs over a copy, so listeners may add or remove themselves meanwhile. The search
    // in the live list skips those that have left, whose pointers may no longer be valid.
    for (ILocalizationListener* listener : std::vector(listeners)) {
        if (std::ranges::find(listeners, listener) != listeners.end())
            listener->OnChangeLanguage(oldLanguage, newLanguage);
    }
}

void BaseLocalizationManager::RemoveListener(ILocalizationListener& listener) {
    const auto found = std::ranges::find(listeners, &listener);
    // Takes out one entry only: a listener that was added twice is still told once.
    if (found != listeners.end()) listeners.erase(found);
}

std::string BaseLocalizationManager::GetString(const std::string& key,
                                               const std::string& defaultValue) const {
    std::string text = localizationString.GetString(currentLanguage, key, defaultValue);
    // The default value passes through these replacements too.
    foundation::ReplaceAll(text, "\\n", "\n");
    foundation::ReplaceAll(text, "[newline]", "\n");
    return text;
}

template <typename T>
const T* BaseLocalizationManager::GetAsset(const std::string& key) const {
    if (const T* asset = AssetCache<T>::Find(key)) return asset;
    // Without a text GetString gives the key back, so for an unknown key "title" the cache is
    // asked for "title" again, this time through Get.
    const std::string name = GetString(key);
    return IsBlank(name) ? nullptr : AssetCache<T>::Get(name);
}

// The template's body is visible only here, so the header's GetFont and GetMaterial rely on these
// instantiations. Another asset type needs a line of its own.
template const FontAsset* BaseLocalizationManager::GetAsset(const std::string&) const;
template const Material* BaseLocalizationManager::GetAsset(const std::string&) const;

engine::SpriteRef BaseLocalizationManager::GetSprite(const std::string& key) const {
    // A key without a text becomes the name of the sprite itself.
    const std::string name = GetString(key);
    return IsBlank(name) ? nullptr : SpriteCacheHelper::Get(name);
}

void LoadAllLocalizationManager::Initialize() {
    LoadResources();
    BaseLocalizationManager::Initialize();
}

void LoadAllLocalizationManager::LoadResources() {
    std::vector<std::filesystem::path> tables;
    const auto folder = engine::Resources::Root() / "texts";
    if (std::filesystem::is_directory(folder)) {
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            tables.push_back(entry.path());
    }
    // A directory is listed in no particular order, and the first text for a key wins. Sorting
    // makes the winner predictable: "a.json" goes before "b.json".
    std::ranges::sort(tables);
    for (const auto& table : tables) {
        const std::string text = engine::ReadFile(table).value_or("");
        if (engine::Trim(text).starts_with('{')) {
            LoadAssetLists(text, table.string());
        } else {
            Strings().LoadStringInfosFromJson(text, table.string());
        }
    }
}

void LocalizationHelper::Initialize(LocalizationGlobalSetting setting) {
    Manager().Initialize();
    Facade::Instance().setting = setting;
}

BaseLocalizationManager& LocalizationHelper::Manager() {
    return *Facade::Instance().manager;
}

void LocalizationHelper::SetManager(std::unique_ptr<BaseLocalizationManager> manager) {
    // Destroys the former manager along with its texts and list of listeners, so references from
    // Manager() end here. The new one is not initialized by this call.
    Facade::Instance().manager = std::move(manager);
}

const LocalizationGlobalSetting& LocalizationHelper::GlobalSetting() {
    return Facade::Instance().setting;
}

}  // namespace resources
