/*
 * Translates stores to and from two sets of texts, labels and short codes. Each set is a map built
 * once, on first use, and both directions read the same map, so they can't drift apart.
 */
#include "platform/configuration/store_type.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/assertion.h"

#include <fmt/format.h>

namespace platform {
namespace {

using StoreTexts = std::map<StoreType, std::string>;

// The position in the list is the store's number, because the size is read before the insertion:
// "android" comes third, finds a size of 2 and becomes GoogleStore. A list must therefore follow
// the order of the enum without gaps.
StoreTexts InOrderOfStores(std::initializer_list<const char*> texts) {
    StoreTexts table;
    for (const char* text : texts)
        table.emplace(static_cast<StoreType>(table.size()), text);
    return table;
}

std::string TextOfStore(const StoreTexts& table, StoreType store) {
    const auto found = table.find(store);
    return found == table.end() ? "" : found->second;
}

// Tries the stores in the order of the enum. "none" is itself a known text, so it gives None
// without a report; kind only serves the message.
StoreType StoreOfText(const StoreTexts& table, std::string_view wanted, std::string_view kind) {
    for (const auto& [store, text] : table) {
        if (engine::EqualsIgnoringCase(text, wanted)) return store;
    }
    foundation::Assertion::Check(
        false,
        fmt::format("Unknown {}: {}. It may perform actions that are not appropriate for the current store",
                    kind, wanted));
    return StoreType::None;
}

}  // namespace

const StoreTexts& Constants::StoreLabels() {
    static const StoreTexts labels = InOrderOfStores(
        {"none", "ios", "android", "amazon", "macosx", "windows", "windowsstandalone", "linux"});
    return labels;
}

// The two stand-alone builds have no shorter code and use the same text as their label.
const StoreTexts& Constants::StoreAbbr() {
    static const StoreTexts codes =
        InOrderOfStores({"none", "ap", "go", "am", "ma", "ms", "windowsstandalone", "linux"});
    return codes;
}

std::string StoreTypeExtensions::ToLabel(StoreType store) {
    return TextOfStore(Constants::StoreLabels(), store);
}

std::string StoreTypeExtensions::ToAbbr(StoreType store) {
    return TextOfStore(Constants::StoreAbbr(), store);
}

StoreType StoreTypeExtensions::FromLabel(std::string_view label) {
    return StoreOfText(Constants::StoreLabels(), label, "StoreLabel");
}

StoreType StoreTypeExtensions::FromAbbr(std::string_view abbr) {
    return StoreOfText(Constants::StoreAbbr(), abbr, "StoreAbbr");
}

}  // namespace platform
