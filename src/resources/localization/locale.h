#pragma once

#include <array>
#include <string>

namespace resources {

// The texts that the game shares with its sister programs, in the few languages that these have: the tables
// "platformCommonText" and "StringTable", one line for each locale under a line of keys. Read once.
enum class LocaleType { EN, SE, DK, NO, DE };

class Locale {
public:
    // By the device's language; English for all others.
    static LocaleType Current();
    static std::string Name();
    // The key itself when there is no text.
    static std::string GetString(const std::string& key);
    // The tables hold for the whole run, as the device's language does.
    static void ReloadLocale() {}
};

// A text in each of these languages, given in data.
class LocaleString {
public:
    const std::string& ToString() const { return texts[static_cast<size_t>(Locale::Current())]; }
    // False for a locale that there is not.
    bool Set(const std::string& locale, const std::string& value);
    void SetAll(const std::string& value) { texts.fill(value); }

private:
    std::array<std::string, 5> texts;
};

}  // namespace resources
