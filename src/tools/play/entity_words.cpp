/*
 * Turns typed words into entities and entities back into words. MakeEntity takes the game's
 * template of a kind, writes it out as a JSON record, lets a FieldSetter change that record word
 * by word and has the level converter build a new entity from it. DescribeEntity shows the same
 * record, so the field names it tells can be typed in a command. Typed values are read according
 * to what the record already holds, and no field is ever added to it.
 */
#include "tools/play/entity_words.h"

#include "board/entities/special_pieces.h"
#include "board/level/convert/content_converter.h"
#include "board/level/convert/level_format_error.h"
#include "board/level/convert/level_limits.h"
#include "board/level/json/json_serializer.h"
#include "board/model/controller/game_controller.h"
#include "engine/core/parse_number.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>
#include <nlohmann/json.hpp>

namespace tools {

using namespace board;
using Json = nlohmann::ordered_json;

namespace {

// The place in this list is the colour's number, so "green" is 2. Symbol shows the first letters,
// which have to stay different from each other.
constexpr std::array<std::string_view, 6> colorNames{"red", "yellow", "green", "blue", "purple", "orange"};

// Gives nothing for a word that is no colour, so that callers can go on to try other readings.
std::optional<int> NamedColor(std::string_view word) {
    if (word == "none") return ColorIndex::NO_COLOR.Value();
    if (word == "random") return ColorIndex::RANDOM.Value();
    if (word == "all") return ColorIndex::ALL.Value();
    const auto name = std::ranges::find(colorNames, word);
    return name == colorNames.end() ? std::nullopt
                                    : std::optional(static_cast<int>(name - colorNames.begin()));
}

// Tries directions, then colours, then plain numbers. The word alone decides, whatever field it is
// meant for.
int NamedNumber(std::string_view word) {
    static const std::map<std::string_view, int> directions{
        {"down", static_cast<int>(Direction::DOWN)},
        {"left", static_cast<int>(Direction::LEFT)},
        {"up", static_cast<int>(Direction::UP)},
        {"right", static_cast<int>(Direction::RIGHT)},
        {"h", static_cast<int>(LineDirection::HORIZONTAL)},
        {"v", static_cast<int>(LineDirection::VERTICAL)}};
    if (const auto found = directions.find(word); found != directions.end()) return found->second;
    const std::optional<int> color = NamedColor(word);
    return color ? *color : Number(word);
}

// Words for different kinds share numbers: "macaron" and "toast" are both 0. The kind is not
// looked at here.
int NamedType(std::string_view word) {
    static const std::map<std::string_view, int> types{{"macaron", 0},   {"lemonade", 1}, {"bisquit", 2},
                                                       {"coffee", 3},    {"toast", 0},    {"fridge", 1},
                                                       {"cookiejar", 0}, {"test34", 1}};
    const auto found = types.find(word);
    return found != types.end() ? found->second : Number(word);
}

// The record of one entity while a command changes it.
class FieldSetter {
public:
    // The parameter has been moved from by the time the record is parsed, hence this->data. It
    // also needs data to be declared before record. An entity without a record starts with an
    // empty object, in which no field is found.
    explicit FieldSetter(EntityData data)
        : data(std::move(data)), record(Json::parse(this->data.extraParameter.value_or("{}"))) {}

    void Set(std::string_view word) {
        // Split at the first sign, so a value may itself contain "=".
        const size_t sign = word.find('=');
        if (sign != std::string_view::npos) return Set(word.substr(0, sign), word.substr(sign + 1));
        if (word == "h" || word == "v") return Assign(Field({"LineDirection"}, "direction"), word);
        if (!NamedColor(word))
            throw WrongCommand(fmt::format("'{}' is neither a colour, h, v nor FIELD=VALUE", word));
        // A lone "none" is passed over for a kind that has no colour, while "red" on the same kind
        // is an error.
        if (word != "none" || Find({"color"})) Set("color", word);
    }

    EntityData Result() {
        // An entity that came without a record leaves without one, though its type may have
        // changed.
        if (data.extraParameter) data.extraParameter = record.dump();
        return data;
    }

private:
    void Set(std::string_view name, std::string_view value) {
        if (name == "size") return SetSize(value);
        if (name == "colors") return SetColors(value);
        if (name == "options") return SetOptions(value);
        // Paths have a type of their own.
        if (name == "type" && !Find({name})) {
            data.displayType = NamedType(value);
        } else if (name == "color") {
            Assign(Field({name}, "colour"), value);
        } else if (name == "group") {
            Assign(Field({name, "Order"}, name), value);
        } else if (name == "direction") {
            Assign(Field({name, "LineDirection"}, name), value);
        } else if (name == "target") {
            Assign(Field({"targetIndex"}, name), value);
        } else if (name == "count") {
            // The first name that the record has wins, so the order counts: with both timeCount
            // and Durability, only timeCount is set.
            Assign(Field({name, "timeCount", "rechargeCount", "Move", "Durability"}, name), value);
        } else {
            // Any other name has to be a field of the record, or Field throws.
            Assign(Field({name}, name), value);
        }
    }

    void SetSize(std::string_view value) {
        const std::vector<std::string_view> sides = SplitWords(value, "x");
        // Empty sides are dropped by SplitWords, so "2x" has one side and is refused. "2x3" gives
        // width 2 and height 3.
        if (sides.size() != 2 || Number(sides[0]) < 1 || Number(sides[1]) < 1)
            throw WrongCommand(fmt::format("'{}' is no size such as 2x2", value));
        Assign(Field({"width"}, "size"), sides[0]);
        Assign(Field({"height"}, "size"), sides[1]);
    }

    // It takes as many hits as it has colours, unless a later word says otherwise.
    void SetColors(std::string_view value) {
        Json& colors = Field({"colorIndices"}, "colors");
        Assign(colors, value);
        // For "colors=red,blue" the list becomes [0, 3] and the durability 2. Kinds without a
        // durability are left alone.
        if (Json* const durability = Find({"durability"})) *durability = colors.size();
    }

    void SetOptions(std::string_view value) {
        Json& selections = Field({"creatorSelections"}, "options");
        for (const std::string_view word : SplitWords(value, ",")) {
            const int number = Number(word);
            if (number < 1 || number > std::ssize(selections))
                throw WrongCommand(fmt::format("a creator's options go from 1 to {}", selections.size()));
            // Options are typed from 1 and stored from 0: "options=1,3" selects the entries 0 and
            // 2. Those already selected stay so.
            selections[static_cast<size_t>(number) - 1]["selected"] = true;
        }
    }

    // What the field holds now decides how the text is read, so a field keeps its shape when names
    // or numbers are typed.
    static void Assign(Json& field, std::string_view value) {
        // A list with commas replaces the whole array. A value that starts with "[" goes on to the
        // last branch and is read as JSON.
        if (field.is_array() && !value.starts_with('[')) {
            field = Json::array();
            for (const std::string_view element : SplitWords(value, ","))
                field.push_back(NamedNumber(element));
        } else if (field.is_object() && field.contains("Value")) {
            // A number wrapped in an object is changed inside it, and the rest of the object
            // stays.
            field["Value"] = NamedNumber(value);
        } else if (field.is_number()) {
            field = NamedNumber(value);
        } else {
            // True, false and other JSON come here. Parsing is told not to throw, so that bad text
            // is found by is_discarded and answered like other errors.
            field = Json::parse(value, nullptr, false);
            if (field.is_discarded()) throw WrongCommand(fmt::format("'{}' is no value", value));
        }
    }

    // The first of these that the record has, whatever the case of its letters.
    Json* Find(std::initializer_list<std::string_view> names) {
        // Takes an unsigned char because tolower is undefined for the negative values that a plain
        // char can have.
        const auto lower = [](unsigned char letter) { return std::tolower(letter); };
        // The names form the outer loop, so their order decides and not the order of the record.
        for (const std::string_view name : names) {
            for (auto& [key, value] : record.items()) {
                if (std::ranges::equal(key, name, {}, lower, lower)) return &value;
            }
        }
        return nullptr;
    }

    // The error names the word that was typed and not the names searched for: a kind without
    // "width" is said to have no size.
    Json& Field(std::initializer_list<std::string_view> names, std::string_view asTyped) {
        if (Json* const field = Find(names)) return *field;
        throw WrongCommand(fmt::format("{} has no {}", Name(data.index), asTyped));
    }

    EntityData data;
    Json record;
};

const Entity& FindTemplate(const IGameInitializer& game, std::string_view word) {
    const std::optional<int> number = engine::ParseNumber(word);
    // A kind may be given by number or by name. A number that belongs to no entity of this game is
    // simply not found.
    const auto found =
        game.EntityTemplates().find(number ? static_cast<EntityIndex>(*number) : FindEntityIndex(word));
    if (found == game.EntityTemplates().end())
        throw WrongCommand(fmt::format("the game has no entity '{}'", word));
    return *found->second;
}

// The editor's tools have no record.
EntityData Stored(GameController& controller, const Entity& entity) {
    // Keeps the kind and the type but no parameter, which FieldSetter then leaves empty.
    if (!entity.GetParameter()) return {entity.Index(), entity.DisplayType(), {}};
    const JsonSerializer serializer;
    return ContentConverter(controller, serializer).Serialize(entity);
}

}  // namespace

Entity& MakeEntity(GameController& controller, Arena& arena, std::string_view kind, Words fields) {
    FieldSetter setter(Stored(controller, FindTemplate(controller.Initializer(), kind)));
    // Words are taken in order, so of two that set the same field the later one wins.
    for (const std::string_view word : fields)
        setter.Set(word);
    try {
        const JsonSerializer serializer;
        ContentConverter converter(controller, serializer);
        Entity& entity = *converter.CreateEntity(setter.Result(), arena);
        // What the converter leaves out it only notes down. For a typed command that is a failure,
        // so the first of these is thrown.
        if (!converter.LeftOut().empty()) throw converter.LeftOut().front();
        // Checked on the finished entity, so the limit holds whether the durability was typed,
        // came from the number of colours or stood in the template.
        const IDurability* const durable = entity.As<IDurability>();
        if (durable && (durable->Durability() < 0 || durable->Durability() > maxDurability))
            throw WrongCommand(fmt::format("a durability goes from 0 to {}", maxDurability));
        return entity;
    } catch (const LevelFormatError& error) {
        throw WrongCommand(error.what());
    }
}

Json DescribeEntity(GameController& controller, const Entity& entity) {
    const EntityData data = Stored(controller, entity);
    // The record is parsed again so that it appears as nested JSON and not as a quoted string.
    // Without one, "fields" is an empty object.
    return {{"kind", static_cast<int>(data.index)},
            {"name", Name(data.index)},
            {"type", data.displayType},
            {"fields", Json::parse(data.extraParameter.value_or("{}"))}};
}

std::string Symbol(const Entity& entity) {
    const int color = entity.GetColor().Value();
    // Colours such as none, random or all have no letter. This test also keeps the index into
    // colorNames within its bounds.
    const bool isNamed = color >= 0 && color < static_cast<int>(colorNames.size());
    const std::string letter = isNamed ? std::string(1, colorNames[static_cast<size_t>(color)][0]) : "";
    switch (entity.Index()) {
        case EntityIndex::NORMAL_PIECE:
            // A normal piece without a named colour falls through to its number at the end.
            if (isNamed) return letter;
            break;
        case EntityIndex::LINE_PIECE:
            return entity.As<LinePiece>()->LineDirection() == LineDirection::VERTICAL ? "line-v" : "line-h";
        case EntityIndex::BOMB_PIECE:
            return "bomb";
        case EntityIndex::FLY_AWAY_PIECE:
            return "fly";
        case EntityIndex::RAINBOW_PIECE:
            // A blue one is shown as "rainbow-b", one without a named colour as "rainbow".
            return isNamed ? "rainbow-" + letter : "rainbow";
        default:
            break;
    }
    // Every other kind is shown by its number, which put, drag and goal also accept as KIND.
    return fmt::to_string(static_cast<int>(entity.Index()));
}

}  // namespace tools
