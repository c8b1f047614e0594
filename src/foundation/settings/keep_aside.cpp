/*
 * Tries numbered keys from 1 up until one is free or already holds this very text, so keeping it
 * again takes no further key.
 */
#include "foundation/settings/keep_aside.h"

#include "engine/core/preferences.h"

namespace foundation {

std::string KeepAside(const std::string& keyPrefix, const std::string& text) {
    engine::Preferences& preferences = engine::Preferences::Current();
    for (int number = 1;; ++number) {
        std::string key = keyPrefix + std::to_string(number);
        if (preferences.HasKey(key) && preferences.GetString(key) != text) continue;
        preferences.SetString(key, text);
        return key;
    }
}

}  // namespace foundation
