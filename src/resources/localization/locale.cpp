/*
 * Picks one of five locales by the device's language and serves the texts of two CSV tables in it.
 * The constructor of the shared Table loads both into one map, which Locale::GetString reads.
 * LocaleString uses the same list of names to find the slot of a locale.
 */
#include "resources/localization/locale.h"

#include "engine/core/console.h"
#include "engine/core/resources.h"
#include "engine/device/device_language.h"
#include "foundation/diagnostics/singleton.h"
#include "foundation/settings/csv_file_reader.h"

#include <algorithm>
#include <map>
#include <sstream>

namespace resources {

using engine::Console;
using engine::ConsoleEntry;
using engine::DeviceLanguage;

namespace {

// Must keep the order of LocaleType, whose values are used as indices here and in LocaleString: NO
// is 3, and names[3] is "NO".
constexpr std::array<const char*, 5> names = {"EN", "SE", "DK", "NO", "DE"};

LocaleType ChooseLocale() {
    switch (engine::SystemLanguage()) {
        case DeviceLanguage::Danish:
            return LocaleType::DK;
        case DeviceLanguage::German:
            return LocaleType::DE;
        case DeviceLanguage::Norwegian:
            return LocaleType::NO;
        case DeviceLanguage::Swedish:
            return LocaleType::SE;
        default:
            return LocaleType::EN;
    }
}

struct Table : foundation::Singleton<Table> {
    Table() {
        // The order decides between the tables: a key in both keeps its text from this first one,
        // and the second is reported.
        Load("platformCommonText");
        Load("StringTable");
    }

    void Load(const std::string& resName) {
        const auto text = engine::Resources::LoadText(resName);
        if (!text) {
            Console::Write(ConsoleEntry::Warning, "stringTable [" + resName + "] not found");
            return;
        }
        std::istringstream stream(*text);
        foundation::CsvFileReader reader(stream);
        foundation::CsvRow header, row;
        reader.ReadRow(header);
        const std::string locale = names[static_cast<size_t>(current)];
        // A table without this locale gives its last one.
        while (reader.ReadRow(row) && row.fields.front() != locale) {
        }
        const std::vector<std::string>&keys = header.fields, &texts = row.fields;
        // Column 0 holds the locale, so texts begin at 1. With the header "key,ok,quit" and the
        // row "EN,OK", only "ok" is stored, and "quit" is reported below as the first key without
        // a text.
        for (size_t i = 1; i < std::min(keys.size(), texts.size()); ++i) {
            if (!strings.emplace(keys[i], texts[i]).second)
                Console::Write(ConsoleEntry::Error, resName + " has another text for " + keys[i]);
        }
        if (keys.size() > texts.size())
            Console::Write(ConsoleEntry::Error, "Miss match Locale String Table : " + keys[texts.size()]);
    }

    // Members are initialized before the constructor's body runs, so Load can already use the
    // locale and the map.
    const LocaleType current = ChooseLocale();
    std::map<std::string, std::string> strings;
};

}  // namespace

LocaleType Locale::Current() {
    return Table::Instance().current;
}

std::string Locale::Name() {
    return names[static_cast<size_t>(Current())];
}

std::string Locale::GetString(const std::string& key) {
    const auto& strings = Table::Instance().strings;
    const auto found = strings.find(key);
    return found == strings.end() ? key : found->second;
}

bool LocaleString::Set(const std::string& locale, const std::string& value) {
    const auto found = std::ranges::find(names, locale);
    if (found == names.end()) return false;
    // The position in `names` is the slot: "DK" is found at 2 and fills texts[2].
    texts[found - names.begin()] = value;
    return true;
}

}  // namespace resources
