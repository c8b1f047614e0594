/*
 * Splits a text at its tags into pieces that each carry one look. The reader searches for a pair
 * of brackets, lets the tag change the stack of its kind, and stores the text before it with the
 * look from before the change. What makes no sense as a tag stays in the text. The pieces are
 * views, so the text given must outlive the result, while link ids are copied.
 */
#include "engine/graphics/text_tags.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {
namespace {

// Bounds the search for a tag's end, so that a text full of "<" is read as fast as any.
constexpr size_t longestTag = 256;
constexpr float smallestTagSize = 1, largestTagSize = 400;

// The whole text must be the number: "12px", " 12" and an empty text give nothing.
template <typename Number, typename... Base>
std::optional<Number> NumberIn(std::string_view text, Base... base) {
    Number number{};
    const char* const end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, number, base...);
    return result.ec == std::errc() && result.ptr == end ? std::optional(number) : std::nullopt;
}

// "43", "80%", "+4" or "-4"
std::optional<float> ParseSize(std::string_view text, float plain) {
    // With a plain size of 40, "80%" gives 32, "+4" gives 44 and "-4" gives 36. A percent sign
    // outweighs a leading sign.
    const bool isShare = text.ends_with('%'), isStep = text.starts_with('+') || text.starts_with('-');
    if (isShare) text.remove_suffix(1);
    // std::from_chars takes a minus but no plus.
    if (text.starts_with('+')) text.remove_prefix(1);
    const auto number = NumberIn<float>(text);
    // std::from_chars also reads "inf" and "nan", which are no sizes.
    if (!number || !std::isfinite(*number)) return std::nullopt;
    const float size = isShare ? plain * *number / 100 : isStep ? plain + *number : *number;
    return std::clamp(size, smallestTagSize, largestTagSize);
}

// "#80"
std::optional<float> ParseAlpha(std::string_view text) {
    // "#80" is 128 / 255, about half. Exactly two digits are asked for, so "#8" gives nothing.
    const auto byte =
        text.size() == 3 && text[0] == '#' ? NumberIn<unsigned>(text.substr(1), 16) : std::nullopt;
    return byte ? std::optional(static_cast<float>(*byte) / 255) : std::nullopt;
}

// The values of one kind of tag, each inside the one before.
template <typename T>
class Nesting {
public:
    explicit Nesting(T plain) : values{plain} {}

    T Current() const { return values.back(); }
    // Both say whether the tag made sense.
    template <typename Given>
    bool Open(const std::optional<Given>& value) {
        if (value) values.push_back(*value);
        return value.has_value();
    }
    bool Close() {
        // The plain value at the bottom stays, so Current has something to return even after a
        // closing tag too many, which is left as text.
        if (values.size() == 1) return false;
        values.pop_back();
        return true;
    }

private:
    std::vector<T> values;
};

// Each kind of tag has its own stack, so different kinds may overlap: "<b>x<u>y</b>z</u>" works.
// It reads once, as Read moves the result out.
class TagReader {
public:
    TagReader(std::string_view text, const TextLook& plain) : text(text), plain(plain) {}

    TaggedText Read() {
        size_t from = 0;
        for (size_t open = text.find('<'); open != text.npos; open = text.find('<', open + 1)) {
            // A second "<" before any ">" means that the first is plain text; the search goes on
            // from there.
            const size_t length = text.substr(open + 1, longestTag).find_first_of("<>");
            if (length == text.npos || text[open + 1 + length] != '>') continue;
            // Taken before Apply changes the stacks, because the text up to this tag still has the
            // old look.
            const TextLook before = Look();
            int sprite = -1;
            // `from` stays where it is, so the rejected tag becomes part of the next piece.
            if (!Apply(text.substr(open + 1, length), sprite)) continue;
            Add(from, open, before);
            if (sprite >= 0) result.pieces.push_back({open, {}, before, sprite});
            // The 2 stands for the brackets: in "a<b>c" the tag opens at 1 with a length of 1, and
            // the text goes on at 4.
            from = open + length + 2;
        }
        Add(from, text.size(), Look());
        return std::move(result);
    }

private:
    TextLook Look() const {
        return {color.Current(), alpha.Current(),      size.Current(),
                bold.Current(),  underlined.Current(), link.Current()};
    }

    void Add(size_t from, size_t to, const TextLook& look) {
        if (from < to) result.pieces.push_back({from, text.substr(from, to - from), look});
    }

    // False for what is no tag, and so is text.
    bool Apply(std::string_view tag, int& sprite) {
        if (tag.starts_with('/')) return Close(tag.substr(1));
        if (tag == "b") return bold.Open(std::optional(true));
        if (tag == "u") return underlined.Open(std::optional(true));
        const size_t equals = tag.find('=');
        if (equals == tag.npos) return false;
        const std::string_view name = tag.substr(0, equals);
        std::string_view value = tag.substr(equals + 1);
        // Quotes are optional. The test of the size keeps a single quote from counting as both
        // ends.
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
            value = value.substr(1, value.size() - 2);

        if (name == "color") return color.Open(ParseColor(value));
        if (name == "alpha") return alpha.Open(ParseAlpha(value));
        if (name == "size") return size.Open(ParseSize(value, plain.size));
        if (name == "sprite") sprite = NumberIn<int>(value).value_or(-1);
        // Unknown names end here as well, with `sprite` still at -1, and so does a sprite whose
        // number is negative or unreadable.
        if (name != "link") return sprite >= 0;
        result.links.emplace_back(value);
        return link.Open(std::optional(static_cast<int>(result.links.size()) - 1));
    }

    bool Close(std::string_view name) {
        if (name == "color") return color.Close();
        if (name == "alpha") return alpha.Close();
        if (name == "size") return size.Close();
        if (name == "b") return bold.Close();
        if (name == "u") return underlined.Close();
        return name == "link" && link.Close();
    }

    std::string_view text;
    TextLook plain;
    // The stacks start from `plain`, so it must stay declared above them.
    Nesting<std::optional<Color>> color{plain.color};
    Nesting<float> alpha{plain.alpha}, size{plain.size};
    Nesting<bool> bold{plain.bold}, underlined{plain.underlined};
    Nesting<int> link{plain.link};
    TaggedText result;
};

}  // namespace

TaggedText ReadTags(std::string_view text, const TextLook& plain) {
    return TagReader(text, plain).Read();
}

}  // namespace engine
