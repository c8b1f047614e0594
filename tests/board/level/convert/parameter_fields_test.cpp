#include "board/level/convert/parameter_fields.h"

#include "board/level/binary/record_serializer.h"
#include "board/level/json/json_serializer.h"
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
            do {
                value = static_cast<T>(++next % 9);
            } while (!IsKnownValue(value));
        } else if constexpr (std::is_arithmetic_v<T>) {
            value = static_cast<T>(++next);
        } else if constexpr (std::is_same_v<T, std::string>) {
            value = fmt::format("\"text\" {}\n", ++next);
        } else if constexpr (isOptional<T>) {
            Fill(value.emplace());
        } else if constexpr (isVector<T>) {
            for (int i = 0; i < 2; ++i) {
                typename T::value_type element{};
                Fill(element);
                value.push_back(element);
            }
        } else if constexpr (std::is_same_v<T, EntityData>) {
            value = {EntityIndex::LINE_PIECE, ++next, R"({"Color": 2, "LineDirection": 1})"};
        } else if constexpr (std::is_same_v<T, MissionData>) {
            Fill(value.entityData);
            value.missionIndex = MissionIndex::DESTROY_ENTITY;
            value.extraParameter = R"({"Goal": 5})";
        } else {
            Fields(*this, value);
        }
    }

    ContentConverter& converter;
    int next = 0;
};

template <typename T>
class ParameterFieldsTest : public testing::Test {
protected:
    PlayGameController board{std::make_shared<LevelGame>(), {}};
    JsonSerializer json;
    RecordSerializer records;
    ContentConverter jsonConverter{board, json};
    ContentConverter recordConverter{board, records};
};

template <typename... Parameters>
testing::Types<Parameters...> ToTypes(ParameterList<Parameters...>);
using AllParameters = decltype(ToTypes(StoredParameters{}));

}  // namespace

TYPED_TEST_SUITE(ParameterFieldsTest, AllParameters);

TYPED_TEST(ParameterFieldsTest, GoFromOneFormToTheOtherWithoutLoss) {
    TypeParam parameter;
    Filler filler(this->jsonConverter);
    Fields(filler, parameter);

    const std::string text = this->json.Serialize(parameter, this->jsonConverter);
    const auto fromText = this->json.Deserialize(text, typeid(TypeParam), this->jsonConverter);
    const std::string bytes = this->records.Serialize(*fromText, this->recordConverter);
    const auto fromBytes = this->records.Deserialize(bytes, typeid(TypeParam), this->recordConverter);

    EXPECT_EQ(this->records.Serialize(*fromBytes, this->recordConverter), bytes);
    if constexpr (!std::is_base_of_v<ColorListAndRectParameter,
                                     TypeParam>) {  // keep their flags in JSON alone
        EXPECT_EQ(this->json.Serialize(*fromBytes, this->jsonConverter), text);
    }
}

}  // namespace board
