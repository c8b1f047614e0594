#include "platform/cloud_save/object_ext.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace platform::imprinta {
namespace {

using engine::JsonValue;

std::string TextOfLeaf(const JsonValue& leaf) {
    if (leaf.IsBool()) return leaf.AsBool() ? "True" : "False";
    return leaf.IsText() ? leaf.AsText() : leaf.ToText();
}

void Flatten(const JsonValue& node, const std::string& path,
             engine::OrderedMap<std::string, std::string>& entries) {
    if (node.IsObject()) {
        for (const auto& [name, member] : node.Members())
            Flatten(member, path.empty() ? name : path + "." + name, entries);
    } else if (node.IsArray()) {
        for (size_t i = 0; i < node.Items().size(); ++i)
            Flatten(node.Items()[i], fmt::format("{}[{}]", path, i), entries);
    } else if (!node.IsNull()) {
        entries[ObjectExt::FormatValueWithPath(path)] = TextOfLeaf(node);
    }
}

// Not engine::PercentEncode: a blank is a plus here, and brackets and stars stay.
std::string EscapeFormValue(std::string_view text) {
    constexpr std::string_view plainMarks = "()*-._~";
    constexpr std::string_view digits = "0123456789abcdef";
    std::string escaped;
    for (const char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        const bool isAlphanumeric =
            (byte >= '0' && byte <= '9') || (byte >= 'a' && byte <= 'z') || (byte >= 'A' && byte <= 'Z');
        if (isAlphanumeric || plainMarks.find(letter) != plainMarks.npos) {
            escaped += letter;
        } else if (letter == ' ') {
            escaped += '+';
        } else {
            escaped += {'%', digits[byte / 16], digits[byte % 16]};
        }
    }
    return escaped;
}

}  // namespace

std::vector<std::string> ObjectExt::ToUriStrings(const JsonValue& object) {
    std::vector<std::string> entries;
    for (const auto& [key, value] : ToKeyValue(object))
        entries.push_back(key + "=" + EscapeFormValue(value));
    return entries;
}

std::string ObjectExt::ToUriString(const JsonValue& object) {
    return fmt::to_string(fmt::join(ToUriStrings(object), "&"));
}

engine::OrderedMap<std::string, std::string> ObjectExt::ToKeyValue(const JsonValue& object) {
    engine::OrderedMap<std::string, std::string> entries;
    Flatten(object, "", entries);
    return entries;
}

std::string ObjectExt::FormatValueWithPath(std::string_view path) {
    size_t dot = path.find('.');
    std::string key(path.substr(0, dot));
    while (dot != path.npos) {
        path.remove_prefix(dot + 1);
        dot = path.find('.');
        key += fmt::format("[{}]", path.substr(0, dot));
    }
    return key;
}

}  // namespace platform::imprinta
