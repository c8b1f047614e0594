#pragma once

#include <string>
#include <string_view>

namespace engine {

// The numbers are stored on devices: never change them.
enum class DeviceLanguage {
    Afrikaans = 0,
    Arabic,
    Basque,
    Belarusian,
    Bulgarian,
    Catalan,
    Chinese,
    Czech,
    Danish,
    Dutch,
    English = 10,
    Estonian,
    Faroese,
    Finnish,
    French,
    German,
    Greek,
    Hebrew,
    Hungarian,
    Icelandic,
    Indonesian = 20,
    Italian,
    Japanese,
    Korean,
    Latvian,
    Lithuanian,
    Norwegian,
    Polish,
    Portuguese,
    Romanian,
    Russian = 30,
    SerboCroatian,
    Slovak,
    Slovenian,
    Spanish,
    Swedish,
    Thai,
    Turkish,
    Ukrainian,
    Vietnamese,
    ChineseSimplified = 40,
    ChineseTraditional,
    Hindi,
    Unknown,
};

std::string NameOf(DeviceLanguage language);
// Unknown for any other name; letter case counts.
DeviceLanguage LanguageFromName(std::string_view name);

// The language that the phone is set to; without a phone, the computer's.
DeviceLanguage SystemLanguage();
// As a phone's facts have it: "de".
std::string ComputerLanguageCode();

}  // namespace engine
