/*
 * Writes a date in one fixed form, and reads one by trying each date pattern with each time
 * pattern until a pair fits the whole text.
 */
#include "foundation/settings/date_text.h"

#include <iomanip>
#include <sstream>

#include <fmt/chrono.h>

namespace foundation {

std::string ToGeneralText(engine::DateTime time) {
    return fmt::format("{:%m/%d/%Y %H:%M:%S}", time.Fields());
}

std::optional<engine::DateTime> ParseDateTime(const std::string& text) {
    for (const char* const date : {"%m/%d/%Y", "%Y-%m-%d", "%Y/%m/%d"}) {
        for (const char* const time : {" %H:%M:%S", "T%H:%M:%S", " %H:%M", ""}) {
            std::istringstream in(text);
            in.imbue(std::locale::classic());
            // Fresh for each try, so a failed pattern leaves nothing behind and a bare date keeps
            // hour 0.
            std::tm fields{};
            in >> std::get_time(&fields, (date + std::string(time)).c_str());
            if (in.fail() || !(in >> std::ws).eof()) continue;
            return engine::DateTime::FromFields(fields);
        }
    }
    return std::nullopt;
}

}  // namespace foundation
