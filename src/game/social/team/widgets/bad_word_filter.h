#pragma once

#include "foundation/diagnostics/singleton.h"

#include <functional>
#include <set>
#include <string>
#include <string_view>

namespace game {

// Finds the words of the table "profanity-blacklist" in what players type. A word is a whole run of the
// letters A to Z and the digits, in either case. Without that table every text passes, with a warning.
class BadWordFilter final : public foundation::Singleton<BadWordFilter> {
public:
    // From the tables; the first check does it.
    static void Initialize();
    // From texts with one word a line.
    static void Initialize(std::string_view blacklist, std::string_view whitelist);

    static bool IsContainBadWord(std::string_view text);

private:
    using Words = std::set<std::string, std::less<>>;

    static Words WordsOf(std::string_view list);

    bool isInitialized = false;
    Words CensoredWords;
    // Harmless words with a bad one inside. Only whole words are compared, so they pass without a look here.
    Words OKWords;
};

}  // namespace game
