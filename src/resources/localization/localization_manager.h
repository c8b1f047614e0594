#pragma once

#include "engine/graphics/sprite.h"
#include "resources/cache/material.h"
#include "resources/cache/text_assets.h"
#include "resources/localization/localization_string.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace resources {

// Shows something that depends on the language. Leaves the manager before it goes.
class ILocalizationListener {
public:
    virtual ~ILocalizationListener() = default;
    virtual void OnChangeLanguage(engine::DeviceLanguage oldLanguage, engine::DeviceLanguage newLanguage) = 0;
};

// The player's language, kept on the device, and what is said and shown in it. All managers share the
// language that is kept; texts and listeners are each one's own.
class BaseLocalizationManager {
public:
    // Begins with the language that the player chose, or the device's.
    BaseLocalizationManager();
    virtual ~BaseLocalizationManager() = default;

    // Tells the listeners which language it begins with.
    virtual void Initialize();

    engine::DeviceLanguage GetLanguage() const { return currentLanguage; }
    void ChangeLanguage(engine::DeviceLanguage newLanguage);
    // A listener that is added twice is told twice.
    void AddListener(ILocalizationListener& listener) { listeners.push_back(&listener); }
    void RemoveListener(ILocalizationListener& listener);

    // The key itself when there is no text. A backslash and an n, or "[newline]", stand for a line break.
    std::string GetString(const std::string& key) const { return GetString(key, key); }
    std::string GetString(const std::string& key, const std::string& defaultValue) const;
    // As it is stored, in the current language only.
    std::optional<std::string> TryGetString(const std::string& key) const {
        return localizationString.TryGetString(currentLanguage, key);
    }
    // The asset of that name, or the one that the language's text for the key names; none when there is
    // neither.
    const FontAsset* GetFont(const std::string& key) const { return GetAsset<FontAsset>(key); }
    const Material* GetMaterial(const std::string& key) const { return GetAsset<Material>(key); }
    // The one that the text names.
    engine::SpriteRef GetSprite(const std::string& key) const;

    LocalizationString& Strings() { return localizationString; }

protected:
    virtual void OnChangeLanguage(engine::DeviceLanguage oldLanguage, engine::DeviceLanguage newLanguage);
    virtual void LogChangeLanguage() const;

private:
    template <typename T>
    const T* GetAsset(const std::string& key) const;

    engine::DeviceLanguage currentLanguage;
    LocalizationString localizationString;
    std::vector<ILocalizationListener*> listeners;
};

// Knows every string table of the game's folder `texts`. A file there that holds an object lists assets for
// the caches instead: {"fontAssets": [...], "materials": [...]}.
class LoadAllLocalizationManager : public BaseLocalizationManager {
public:
    void Initialize() override;

private:
    void LoadResources();
};

// Knows what it is given, and tells nobody.
class LoadOnlyLocalizationManager : public BaseLocalizationManager {
protected:
    void OnChangeLanguage(engine::DeviceLanguage, engine::DeviceLanguage) override {}
};

// What the localized components do by themselves.
struct LocalizationGlobalSetting {
    static LocalizationGlobalSetting CreateDefault() { return {}; }

    bool AutoInitializeComponent = true;  // fill empty keys from what they show
    bool EnableChangeFontByComponent = true;
    bool EnableChangeMaterialByComponent = true;
};

// The game's own manager.
class LocalizationHelper {
public:
    // Call it once at the start, before anything localized is shown.
    static void Initialize(LocalizationGlobalSetting setting = {});

    // A LoadAllLocalizationManager until another is set.
    static BaseLocalizationManager& Manager();
    static void SetManager(std::unique_ptr<BaseLocalizationManager> manager);
    static const LocalizationGlobalSetting& GlobalSetting();

    static std::string GetString(const std::string& key) { return Manager().GetString(key); }
    static std::string GetString(const std::string& key, const std::string& defaultValue) {
        return Manager().GetString(key, defaultValue);
    }
    static std::optional<std::string> TryGetString(const std::string& key) {
        return Manager().TryGetString(key);
    }
    static const FontAsset* GetFont(const std::string& key) { return Manager().GetFont(key); }
    static const Material* GetMaterial(const std::string& key) { return Manager().GetMaterial(key); }
    static engine::SpriteRef GetSprite(const std::string& key) { return Manager().GetSprite(key); }
    static void AddListener(ILocalizationListener& listener) { Manager().AddListener(listener); }
    static void RemoveListener(ILocalizationListener& listener) { Manager().RemoveListener(listener); }
    static engine::DeviceLanguage GetLanguage() { return Manager().GetLanguage(); }
    static void ChangeLanguage(engine::DeviceLanguage language) { Manager().ChangeLanguage(language); }
};

}  // namespace resources
