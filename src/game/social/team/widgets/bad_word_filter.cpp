#include "game/social/team/widgets/bad_word_filter.h"

#include "engine/core/encoding/utf8.h"
#include "engine/core/resources.h"
#include "foundation/diagnostics/debugger.h"

#include <algorithm>

#include <fmt/format.h>

namespace game {

namespace {

std::optional<std::string> LoadWordList(const std::string& name) {
    std::optional<std::string> list = engine::Resources::LoadText(name);
    if (!list) foundation::Debugger::Warning("BadWordFilter: there is no table " + name);
    return list;
}

bool BelongsToWord(char sign) {
    return (sign >= 'a' && sign <= 'z') || (sign >= 'A' && sign <= 'Z') || (sign >= '0' && sign <= '9');
}

}  // namespace

void BadWordFilter::Initialize() {
    const auto blacklist = LoadWordList("profanity-blacklist"),
               whitelist = LoadWordList("profanity-whitelist");
    Initialize(blacklist.value_or(""), whitelist.value_or(""));
    Instance().isInitialized = blacklist && whitelist;
}

void BadWordFilter::Initialize(std::string_view blacklist, std::string_view whitelist) {
    BadWordFilter& filter = Instance();
    filter.CensoredWords = WordsOf(blacklist);
    filter.OKWords = WordsOf(whitelist);
    filter.isInitialized = true;
}

BadWordFilter::Words BadWordFilter::WordsOf(std::string_view list) {
    Words words;
    for (const std::string_view line : engine::Split(list, '\n')) {
        for (const std::string_view word : engine::Split(line, '\r')) {
            if (!word.empty()) words.emplace(word);
        }
    }
    return words;
}

bool BadWordFilter::IsContainBadWord(std::string_view text) {
    if (!Instance().isInitialized) Initialize();
    auto start = std::ranges::find_if(text, BelongsToWord);
    while (start != text.end()) {
        const std::string_view word(start, std::find_if_not(start, text.end(), BelongsToWord));
        const bool isBad = Instance().CensoredWords.contains(engine::ToLower(word));
        foundation::Debugger::Verbose(fmt::format("{} {}", word, isBad));
        if (isBad) return true;
        start = std::find_if(start + word.size(), text.end(), BelongsToWord);
    }
    return false;
}

}  // namespace game
