/*
 * Translates between DeviceLanguage values, their names and language codes by way of one table, in
 * which a row's position is the number of its enumerator. Searches by name or code cast the
 * position found to the enumeration, and NameOf goes the other way, so table and enumeration must
 * stay in step. The system's language starts as a code, from the current Device or else from SDL,
 * and passes through FromCode, which settles regions and related codes before it searches the
 * table.
 */
#include "engine/device/device_language.h"

#include "engine/device/device.h"

#include <algorithm>
#include <array>
#include <memory>

#include <SDL.h>

namespace engine {
namespace {

struct Language {
    const char* name;
    // Empty where no code leads to the row by itself: the two written forms of Chinese, and
    // Unknown.
    const char* code;  // ISO 639-1
};

// In the order of the enumeration.
constexpr std::array<Language, 44> languages{{{"Afrikaans", "af"},
                                              {"Arabic", "ar"},
                                              {"Basque", "eu"},
                                              {"Belarusian", "be"},
                                              {"Bulgarian", "bg"},
                                              {"Catalan", "ca"},
                                              {"Chinese", "zh"},
                                              {"Czech", "cs"},
                                              {"Danish", "da"},
                                              {"Dutch", "nl"},
                                              {"English", "en"},
                                              {"Estonian", "et"},
                                              {"Faroese", "fo"},
                                              {"Finnish", "fi"},
                                              {"French", "fr"},
                                              {"German", "de"},
                                              {"Greek", "el"},
                                              {"Hebrew", "he"},
                                              {"Hungarian", "hu"},
                                              {"Icelandic", "is"},
                                              {"Indonesian", "id"},
                                              {"Italian", "it"},
                                              {"Japanese", "ja"},
                                              {"Korean", "ko"},
                                              {"Latvian", "lv"},
                                              {"Lithuanian", "lt"},
                                              {"Norwegian", "no"},
                                              {"Polish", "pl"},
                                              {"Portuguese", "pt"},
                                              {"Romanian", "ro"},
                                              {"Russian", "ru"},
                                              {"SerboCroatian", "sh"},
                                              {"Slovak", "sk"},
                                              {"Slovenian", "sl"},
                                              {"Spanish", "es"},
                                              {"Swedish", "sv"},
                                              {"Thai", "th"},
                                              {"Turkish", "tr"},
                                              {"Ukrainian", "uk"},
                                              {"Vietnamese", "vi"},
                                              {"ChineseSimplified", ""},
                                              {"ChineseTraditional", ""},
                                              {"Hindi", "hi"},
                                              {"Unknown", ""}}};

// Takes "de" or "zh-TW". Letter case counts, and a code that isn't known gives Unknown.
DeviceLanguage FromCode(std::string_view code) {
    const size_t dash = code.find('-');
    // Without a dash the whole code is the language: npos as a length takes everything.
    const std::string_view language = code.substr(0, dash),
                           country = dash == code.npos ? "" : code.substr(dash + 1);
    // Must come before the search, where an empty code would match the row of ChineseSimplified.
    if (language.empty()) return DeviceLanguage::Unknown;
    // "zh-TW" becomes ChineseTraditional and "zh-CN" ChineseSimplified; a bare "zh" goes on to the
    // table and becomes Chinese.
    if (language == "zh" && !country.empty()) {
        const bool isTraditional = country == "TW" || country == "HK" || country == "MO";
        return isTraditional ? DeviceLanguage::ChineseTraditional : DeviceLanguage::ChineseSimplified;
    }
    // The table has one code for each language, so the relatives of "no" and "sh" are mapped by
    // hand.
    if (language == "nb" || language == "nn") return DeviceLanguage::Norwegian;
    if (language == "sr" || language == "hr" || language == "bs") return DeviceLanguage::SerboCroatian;
    const auto found = std::ranges::find(languages, language, &Language::code);
    // "de" is found at position 15, which is German.
    return found == languages.end() ? DeviceLanguage::Unknown
                                    : static_cast<DeviceLanguage>(found - languages.begin());
}

}  // namespace

std::string NameOf(DeviceLanguage language) {
    // A number beyond the table, such as 44, comes back as its digits, which LanguageFromName
    // turns into Unknown.
    const auto index = static_cast<size_t>(language);
    return index < languages.size() ? languages[index].name : std::to_string(index);
}

DeviceLanguage LanguageFromName(std::string_view name) {
    const auto found = std::ranges::find(languages, name, &Language::name);
    return found == languages.end() ? DeviceLanguage::Unknown
                                    : static_cast<DeviceLanguage>(found - languages.begin());
}

DeviceLanguage SystemLanguage() {
    // Asks for Current() first, since without a device Facts() would answer with its default "en"
    // and not the computer's language.
    return FromCode(Device::Current() ? Device::Facts().language : ComputerLanguageCode());
}

std::string ComputerLanguageCode() {
    // SDL hands over the list, most preferred first, to be released with SDL_free. Its strings go
    // with it, so the result is built as a std::string of its own.
    const std::unique_ptr<SDL_Locale[], decltype(&SDL_free)> preferred(SDL_GetPreferredLocales(), SDL_free);
    // The list is null when SDL can't tell, and ends with an entry whose language is null.
    if (!preferred || !preferred[0].language) return "en";
    const std::string language = preferred[0].language;
    // Only Chinese is written differently from region to region.
    return language == "zh" && preferred[0].country ? language + "-" + preferred[0].country : language;
}

}  // namespace engine
