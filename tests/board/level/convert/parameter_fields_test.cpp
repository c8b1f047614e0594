/*
 * Checks the two stored forms of level parameters, JSON text and binary records. Filler and
 * Speller are both handed to a record's Fields function in place of a real reader or writer: one
 * puts values into the fields, the other notes their kinds. The first test fills each type in
 * StoredParameters, sends it through text and bytes and compares what comes out with what went in.
 * The second spells the order and kind of the binary fields and compares that with a fixed table.
 */
#include "board/level/convert/parameter_fields.h"

#include "board/level/binary/record_serializer.h"
#include "board/level/convert/still_board.h"
#include "board/level/json/json_serializer.h"
#include "engine/core/stack_trace.h"
#include "support/level_game.h"

#include <gtest/gtest.h>

namespace board {

namespace {

// Gives every field of a record another value than it starts with.
class Filler {
public:
    static constexpr bool isReading = true;
    static constexpr bool isBinary = false;

    explicit Filler(ContentConverter& converter) : converter(converter) {}

    template <typename T>
    bool operator()(std::string_view, T& field) {
        Fill(field);
        return true;
    }
    ContentConverter& Converter() const { return converter; }

private:
    template <typename T>
    void Fill(T& value) {
        if constexpr (std::is_same_v<T, bool>) {
            value = true;
        } else if constexpr (std::is_enum_v<T>) {
            // Tries the numbers 0 to 8 in turn from where the counter stands and skips those the
            // enumeration does not know; after 8 comes 9 % 9 = 0. An enumeration without a known
            // value in that range would keep this loop running.
            do {
                value = static_cast<T>(++next % 9);
            } while (!IsKnownValue(value));
        } else if constexpr (std::is_arithmetic_v<T>) {
            value = static_cast<T>(++next);
        } else if constexpr (std::is_same_v<T, std::string>) {
            // Quotes and a line break have to be escaped in JSON, so this text tests the escaping
            // as well.
            value = fmt::format("\"text\" {}\n", ++next);
        } else if constexpr (isOptional<T>) {
            // Gives the optional a value first, so that it is stored filled and not as missing.
            Fill(value.emplace());
        } else if constexpr (isVector<T>) {
            // Two elements instead of one, so that a swap or a loss inside the list can show.
            for (int i = 0; i < 2; ++i) {
                typename T::value_type element{};
                Fill(element);
                value.push_back(element);
            }
        } else if constexpr (std::is_same_v<T, EntityData>) {
            // The last member is itself JSON text, which the counted string above would not be, so
            // the entity is given by hand.
            value = {EntityIndex::LINE_PIECE, ++next, R"({"Color": 2, "LineDirection": 1})"};
        } else if constexpr (std::is_same_v<T, MissionData>) {
            Fill(value.entityData);
            value.missionIndex = MissionIndex::DESTROY_ENTITY;
            value.extraParameter = R"({"Goal": 5})";
        } else {
            // A nested record goes through its own Fields with the same filler, so the counter
            // runs on inside it.
            Fields(*this, value);
        }
    }

    ContentConverter& converter;
    // Runs on from field to field, so neighbouring numbers differ and two that are swapped on the
    // way change the result.
    int next = 0;
};

class ParameterFieldsTest : public testing::Test {
protected:
    template <typename... Parameters>
    void TranslateAll(ParameterList<Parameters...>) {
        (Translate<Parameters>(), ...);
    }
    // Fills one in, and takes it from text to bytes and back.
    template <typename T>
    void Translate() {
        SCOPED_TRACE(typeid(T).name());
        T parameter;
        Filler filler(jsonConverter);
        Fields(filler, parameter);

        const std::string text = json.Serialize(parameter, jsonConverter);
        const auto fromText = json.Deserialize(text, typeid(T), jsonConverter);
        const std::string bytes = records.Serialize(*fromText, recordConverter);
        const auto fromBytes = records.Deserialize(bytes, typeid(T), recordConverter);

        // The parameters are compared by their stored forms. A field lost in reading the bytes
        // changes the bytes written again, and one lost between text and bytes shows in the text
        // below.
        EXPECT_EQ(records.Serialize(*fromBytes, recordConverter), bytes);
        if constexpr (!std::is_base_of_v<ColorListAndRectParameter, T>) {  // keep their flags in JSON alone
            EXPECT_EQ(json.Serialize(*fromBytes, jsonConverter), text);
        }
    }

    // Members are built in this order. The converters take the board and the serializers, so they
    // have to come after them.
    StillBoard board{std::make_shared<LevelGame>()};
    JsonSerializer json;
    RecordSerializer records;
    ContentConverter jsonConverter{board, json};
    ContentConverter recordConverter{board, records};
};

}  // namespace

TEST_F(ParameterFieldsTest, GoFromOneFormToTheOtherWithoutLoss) {
    TranslateAll(StoredParameters{});
}

namespace {

// Spells a record's fields: i number or enumeration, b flag, f fraction, s text, I numbers, B flags, L list,
// R record.
class Speller {
public:
    static constexpr bool isReading = false;
    static constexpr bool isBinary = true;

    template <typename T>
    bool operator()(std::string_view, T&) {
        // Neither the name nor the value is looked at: renaming a field leaves the spelling as it
        // is, while moving one among fields of another kind changes it.
        spelling += Letter<T>();
        return true;
    }

    // New records name no entities.
    ContentConverter& Converter() const { throw std::logic_error("nothing to convert"); }

    std::string spelling;

private:
    template <typename T>
    static char Letter() {
        // The order of the branches matters: bool and float are arithmetic types and vector<bool>
        // is a vector, so each is asked for before the wider kind. An optional is spelled like its
        // content, so making a field optional does not show here.
        if constexpr (isOptional<T>) {
            return Letter<typename T::value_type>();
        } else if constexpr (std::is_same_v<T, bool>) {
            return 'b';
        } else if constexpr (std::is_same_v<T, float>) {
            return 'f';
        } else if constexpr (std::is_enum_v<T> || std::is_arithmetic_v<T>) {
            return 'i';
        } else if constexpr (std::is_same_v<T, std::string>) {
            return 's';
        } else if constexpr (std::is_same_v<T, std::vector<bool>>) {
            return 'B';
        } else if constexpr (isVector<T>) {
            return isNumberList<T> ? 'I' : 'L';
        } else {
            return 'R';
        }
    }
};

template <typename T>
std::string Spell() {
    Speller speller;
    T record;
    Fields(speller, record);
    return speller.spelling;
}

template <typename... Parameters>
std::string SpellAll(ParameterList<Parameters...>) {
    const auto line = [](const std::type_info& type, const std::string& spelling) {
        // A name like board::ZeroParameter is cut to what follows its last colon. Without a colon
        // rfind gives npos, and npos + 1 is 0, so the name stays whole.
        const std::string name = engine::NameOf(type);
        // The line break leads, because the table in the test also begins with one.
        return '\n' + name.substr(name.rfind(':') + 1) + ' ' + spelling;
    };
    return (line(typeid(Parameters), Spell<Parameters>()) + ...);
}

}  // namespace

// Levels that are out in the world are read by these. A record may grow at its end, and change in no other
// way.
TEST(ParameterLayoutTest, StaysAsItIs) {
    EXPECT_EQ(SpellAll(StoredParameters{}), R"(
BoosterGlobalSettingParameter ibRL
BossGlobalSettingParameter ibiiiiiiii
BossParameter iiiiiii
CameraDetailParameter RRiiiL
CameraParameter L
CascadingOptionParameter L
CollectColorLockParameter iiiiiii
ColorAndGoalParameter ibi
ColorAndLineDirectionParameter ii
ColorAndRectAndDurabilityParameter iiiiii
ColorAndRectParameter iiiii
ColorListAndRectAndDurabilityParameter iiiiBIi
ColorListAndRectParameter iiiiBI
ColorParameter i
ConveyorParameter iiii
CountAndDurabilityParameter ii
CoverParameter ib
CreatorParameter L
DifficultyParameter bbfb
DirectionClearParameter iiiiiiii
DirectionParameter i
DurabilityAndActiveParameter ib
DurabilityAndColorParameter ii
DurabilityAndGroupParameter ii
DurabilityAndMoveParameter ii
DurabilityAndRectParameter iiiii
DurabilityParameter i
EntityAndGoalParameter Ri
EntityListParameter L
EntityParameter R
GoalParameter bi
GroupAndOrderParameter ii
GroupParameter i
LineDirectionParameter i
MysteryParameter L
NormalPieceGlobalSettingParameter iIbI
OrderParameter i
PathParameter iii
PhaseAndHpAndAttackParameter iss
PortalParameter ii
RechargeableDurabilityAndRectParameter iiiiii
RectAndActiveParameter iiiib
RectParameter iiii
ReverseGravityGlobalSettingParameter i
RollUpParameter iiib
ScoreParameter Ib
SpawnConditionParameter iiiiiRff
TimeBombGlobalSettingParameter i
TimeBombParameter ii
ZeroParameter i)");
    // R and L say nothing about the fields inside, so these records are spelled on their own.
    EXPECT_EQ(Spell<CreatorSelectionParameter>(), "ibR");
    EXPECT_EQ(Spell<CascadingOptionParameter::CascadingOption>(), "iii");
    EXPECT_EQ(Spell<MysteryProbability>(), "i");
    EXPECT_EQ(Spell<LevelData>(), "iiLiLLs");
    EXPECT_EQ(Spell<TileData>(), "bbIL");
}

}  // namespace board
