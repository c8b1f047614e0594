/*
 * Applies edits to JSON values and makes up new ones for a fuzzer. Edits are read from text, and
 * Apply walks the path of each through lists, objects and texts that hold JSON themselves,
 * rebuilding what it passes. The Mutator goes the other way: its constructor walks a sample once
 * and stores the paths it took with the values found there, and Mutate draws from that store. The
 * random source starts from a fixed seed for the walk and is seeded anew in each Mutate, so the
 * same sample, edits and seed give the same result.
 */
#include "support/edits.h"

#include <algorithm>
#include <array>
#include <limits>
#include <optional>
#include <span>

namespace fuzz {
namespace {

using engine::JsonArray;
using engine::JsonKind;
using engine::JsonObject;
using engine::JsonValue;

constexpr std::string_view everyItem = "*";
constexpr const char* decimalDigits = "0123456789";
constexpr std::string_view thisDecade = "202";
constexpr const char* oddYears[]{"0001", "1900", "1970", "2025", "2040", "2100", "9999"};
// Milliseconds since 1970: among them the first and the last that are a date.
constexpr int64_t oddStamps[]{-62'135'596'800'000, -1, 1, 4'000'000'000'000, 253'402'300'799'999};
using Narrow = std::numeric_limits<int>;
// AnyOf draws evenly, so a value listed twice comes up twice as often: the smallest, the largest
// and -1 each take 2 of the 12 places.
constexpr int oddInts[]{
    Narrow::min(), Narrow::min(), Narrow::max(), Narrow::max(), Narrow::max() - 1, -1000, -1, -1, 0,
    1000,          1'000'000,     100'000'000};

// The list or object in a text.
std::optional<JsonValue> Unfolded(const JsonValue& value) {
    if (!value.IsText() || !(value.AsText().starts_with('{') || value.AsText().starts_with('['))) return {};
    try {
        return JsonValue::Parse(value.AsText());
    } catch (const engine::JsonError&) {
        return {};
    }
}

// Rows under their ids, as against the members of a record.
bool IsMap(const JsonValue& value) {
    return value.IsObject() && value.Members().size() >= 5 &&
           std::ranges::all_of(value.Members(), &JsonValue::IsObject, &JsonObject::value_type::second);
}

// False when the value is to be removed.
bool Change(JsonValue& value, std::span<const std::string> path, const Edit& edit) {
    if (path.empty()) {
        value = edit.put;
        return !edit.remove;
    }
    const auto stays = [&](const std::string& step, JsonValue& part) {
        return (path[0] != step && path[0] != everyItem) || Change(part, path.subspan(1), edit);
    };
    // Unfolding uses up no step, so the path goes on whole, and the result is written back as a
    // text.
    if (std::optional<JsonValue> inner = Unfolded(value)) {
        Change(*inner, path, edit);
        value = inner->ToText();
    } else if (value.IsArray()) {
        JsonArray kept;
        // Indices are those before the edit: when "1" is removed from three items, the last is
        // still compared as "2".
        for (size_t index = 0; JsonValue & item : value.Items()) {
            if (stays(std::to_string(index++), item)) kept.push_back(std::move(item));
        }
        value = std::move(kept);
    } else if (value.IsObject()) {
        JsonObject kept;
        for (auto& [name, member] : value.Members()) {
            if (stays(name, member)) kept[name] = std::move(member);
        }
        value = std::move(kept);
    }
    return true;
}

}  // namespace

void Edit::Fields(engine::JsonFields& fields) {
    fields("at", at);
    fields("put", put);
    fields("remove", remove);
}

Edits Edits::Parse(std::string_view text) {
    try {
        Edits edits{engine::FromJsonText<std::vector<Edit>>(text)};
        // Touch and Apply read at[0] without asking, so an edit that has no place must not stay in
        // the list.
        std::erase_if(edits.list, [](const Edit& edit) { return edit.at.empty(); });
        return edits;
    } catch (const engine::JsonError&) {
        return {};
    }
}

std::string Edits::ToText() const {
    return engine::ToJsonText(list);
}

bool Edits::Touch(std::string_view placePrefix) const {
    return std::ranges::any_of(list, [&](const Edit& edit) { return edit.at[0].starts_with(placePrefix); });
}

JsonValue Edits::Apply(std::string_view place, JsonValue value) const {
    for (const Edit& edit : list) {
        // Each edit sees what the earlier ones left. When at holds the place alone, the whole
        // value is replaced, or removed, which ends the loop before any later edit.
        if (edit.at[0] == place && !Change(value, std::span(edit.at).subspan(1), edit)) return {};
    }
    return value;
}

std::string AsText(const JsonValue& value) {
    return value.IsText() ? value.AsText() : value.IsNull() ? "" : value.ToText();
}

Mutator::Mutator(const JsonValue& sample) {
    for (const auto& [place, value] : sample.Members())
        Collect({place}, value);
}

// A long list or map counts as a few of its items, or it would take all the attention.
void Mutator::Collect(std::vector<std::string> at, const JsonValue& value) {
    constexpr size_t mostNamesakes = 200;
    const auto collect = [&](std::string step, const JsonValue& part) {
        // One path serves all the steps: it is lengthened for the call, which takes a copy, and
        // shortened again, so it is as it was when it is stored below.
        at.push_back(std::move(step));
        Collect(at, part);
        at.pop_back();
    };
    const std::optional<JsonValue> inner = Unfolded(value);
    const JsonValue& whole = inner ? *inner : value;
    if (IsMap(whole)) {
        collect(whole.Members().begin()->first, whole.Members().begin()->second);
        collect(std::string(everyItem), AnyOf(whole.Members()).second);
    } else if (whole.IsObject()) {
        for (const auto& [name, member] : whole.Members())
            collect(name, member);
    } else if (whole.IsArray() && !whole.Items().empty()) {
        // Zero is skipped as already collected. A list of ten gives at most three walks, say "0",
        // "4" and "*", the last with the final item as its sample.
        const size_t some = random() % whole.Items().size();
        collect("0", whole.Items()[0]);
        if (some > 0) collect(std::to_string(some), whole.Items()[some]);
        if (whole.Items().size() > 1) collect(std::string(everyItem), whole.Items().back());
    }
    // The value is stored as it stands, a text still folded. The path must not be moved away
    // before its last step has served as the key.
    std::vector<JsonValue>& others = namesakes[at.back()];
    if (others.size() < mostNamesakes && !std::ranges::count(others, value)) others.push_back(value);
    spots.push_back({std::move(at), value});
}

// A run of the game is dear, so it takes several edits at once, or very many of those that every reader lets
// through. An early one may hide all that would follow, so it mostly begins anew.
Edits Mutator::Mutate(Edits edits, unsigned seed) {
    constexpr size_t mostEdits = 24;
    random = engine::Random(seed);
    // Three times out of four it starts from nothing, and a list of more than 24 is never
    // extended, so edits can't pile up without end from one mutation to the next.
    if (!OneIn(4) || edits.list.size() > mostEdits) edits.list.clear();
    if (OneIn(2)) {
        for (int count = random.Next(1, OneIn(3) ? 4 : mostEdits); count > 0; --count)
            edits.list.push_back(AnyEdit(AnyOf(spots)));
        return edits;
    }
    // Up to 599 draws, but lists, objects, nulls and other texts add nothing, so fewer edits may
    // come out, or none.
    for (int count = random.Next(1, 600); count > 0; --count) {
        const auto& [at, value] = AnyOf(spots);
        if (value.Kind() == JsonKind::Integer)
            edits.list.push_back({at, value.AsInteger() > Narrow::max() ? AnyOf(oddStamps) : AnyOf(oddInts)});
        else if (value.Kind() == JsonKind::Real || value.IsBool())
            edits.list.push_back({at, OfSameKind(value)});
        else if (value.IsText() && value.AsText().starts_with(thisDecade))
            edits.list.push_back({at, AnyOf(oddYears) + value.AsText().substr(4)});
    }
    return edits;
}

Edit Mutator::AnyEdit(const Spot& spot) {
    if (OneIn(12)) return {.at = spot.at, .remove = true};
    if (OneIn(12))
        return {spot.at, AnyOf(JsonArray{nullptr, true, 7, 0.5, "seven", JsonArray(), JsonObject()})};
    // Collect has filed each spot's value under its last step and left out doubles, so two entries
    // mean that a different value exists.
    const std::vector<JsonValue>& others = namesakes[spot.at.back()];
    return {spot.at, others.size() > 1 && OneIn(4) ? AnyOf(others) : OfSameKind(spot.value)};
}

JsonValue Mutator::OfSameKind(const JsonValue& value) {
    constexpr double reals[]{0, -1, 1e-30, 3e9, -3e9, 3e38, -3e38, 1e300};
    switch (value.Kind()) {
        case JsonKind::Null:
            return AnyOf(spots).value;
        case JsonKind::Bool:
            return !value.AsBool();
        case JsonKind::Integer:
            return OddNumber(value.AsInteger());
        case JsonKind::Real:
            return AnyOf(reals);
        case JsonKind::Array:
            return OddList(value.Items());
        case JsonKind::Object:
            return OddObject(value.Members());
        case JsonKind::Text:
            break;
    }
    const std::optional<JsonValue> inner = Unfolded(value);
    return inner && !OneIn(3) ? OfSameKind(*inner).ToText() : OddText(value.AsText());
}

JsonValue Mutator::OddNumber(int64_t usual) {
    using Wide = std::numeric_limits<int64_t>;
    if (OneIn(12)) return AnyOf(std::array{Wide::min(), Wide::max(), Wide::max() / 10'000});
    if (OneIn(usual > Narrow::max() ? 2 : 12)) return AnyOf(oddStamps);
    if (OneIn(4)) return random.Next(0, OneIn(2) ? 12 : 130);
    return AnyOf(oddInts);
}

JsonValue Mutator::OddList(JsonArray items) {
    if (items.empty()) return JsonArray{AnyOf(spots).value};
    if (OneIn(3)) return JsonArray();
    const JsonValue item = AnyOf(items);
    // At most four items stay, then one or sixty copies of an item follow: ten cut to three may
    // become 63. The item was copied first, since the cut may drop it.
    items.resize(std::min<size_t>(items.size(), random.Next(0, 5)));
    items.insert(items.end(), OneIn(3) ? 60 : 1, OneIn(6) ? JsonValue() : item);
    return items;
}

// Some are maps, whose keys are ranks or ids.
JsonValue Mutator::OddObject(JsonObject members) {
    if (members.empty() || OneIn(2)) return JsonObject();
    // These are copies, since erase would take the originals. Without the erase the member stands
    // under both names.
    const auto [name, member] = AnyOf(members);
    if (OneIn(2)) members.erase(name);
    members[OddText(name)] = member;
    for (int more = OneIn(8) ? 5000 : 0; more > 0; --more)
        members[std::to_string(more)] = nullptr;
    return members;
}

std::string Mutator::OddText(std::string usual) {
    const std::string texts[]{"",
                              " ",
                              "-1",
                              "null",
                              "{0}{1}{}%s%n",
                              "<size=99999><sprite=99999><color=#>a",
                              "../../x",
                              "\n\n사과 🍎\u202e",
                              std::string(3000, 'W'),
                              usual.substr(0, usual.size() / 2)};
    if (usual.find_first_of(decimalDigits) == usual.npos || OneIn(4)) return AnyOf(texts);

    // One of its numbers, mostly the first: a year, a version, a count.
    const size_t within = usual.find_first_of(decimalDigits, OneIn(3) ? random() % usual.size() : 0);
    // A start behind the last digit finds nothing, and then the first number is taken: in "v12
    // beta", position 5 leads back to 1.
    const size_t begin = within == usual.npos ? usual.find_first_of(decimalDigits) : within;
    if (usual.compare(begin, thisDecade.size(), thisDecade) == 0 && !OneIn(8))
        return usual.replace(begin, 4, AnyOf(oddYears));
    // The whole run of digits goes, so "1.20.3" from position 2 may become "1.-1.3". When the
    // digits reach the end of the text, the length is huge and replace stops at the end.
    return usual.replace(begin, usual.find_first_not_of(decimalDigits, begin) - begin, OddNumber(0).ToText());
}

}  // namespace fuzz
