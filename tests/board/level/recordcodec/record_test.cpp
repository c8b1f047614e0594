/*
 * Pins down the binary form of records byte by byte. EncodeRecord and DecodeRecord walk a type's
 * Fields function, so the order of the calls there is the order in the bytes. A record begins with
 * its length, which counts its own four bytes and lets a reader stop early or skip what it does
 * not know. The small types here each stand for one case: nested lists, missing values,
 * dictionaries and hooks that run around reading and writing.
 */
#include "board/level/convert/level_data.h"
#include "board/level/convert/level_format_error.h"
#include "board/level/recordcodec/record_reader.h"
#include "board/level/recordcodec/record_writer.h"

#include <gmock/gmock.h>

namespace board {

namespace {

std::string Bytes(std::initializer_list<int> values) {
    std::string bytes;
    // Takes ints so that values such as 0xFF can be written plainly; each becomes one byte.
    for (const int value : values)
        bytes.push_back(static_cast<char>(value));
    return bytes;
}

struct Number {
    int32_t value = 0;
};
void Fields(auto& archive, Number& number) {
    archive("value", number.value);
}

struct Everything {
    int32_t number = 0;
    bool flag = false;
    std::optional<std::string> text;
    std::vector<Number> list;
    std::optional<std::vector<int32_t>> numbers;
    std::vector<bool> flags;
    float fraction = 0;
};
// The names do not appear in the bytes, but they do in the errors, as in "text: a text of -2
// bytes".
void Fields(auto& archive, Everything& record) {
    archive("number", record.number);
    archive("flag", record.flag);
    archive("text", record.text);
    archive("list", record.list);
    archive("numbers", record.numbers);
    archive("flags", record.flags);
    archive("fraction", record.fraction);
}

struct Names {
    std::map<int32_t, std::string> byNumber;
};
void Fields(auto& archive, Names& names) {
    archive("byNumber", names.byNumber);
}

// Stored as how many crumbs there are, whatever the loaf looks like meanwhile.
struct Loaf {
    void OnPreSerialized() { crumbs = slices * 100; }
    void OnPostSerialized() { crumbs = 0; }
    // What is set here stays if the record ends before the crumbs, and OnPostDeserialized then
    // makes 1000 / 100 = 10 slices of it.
    void OnPreDeserialized() { crumbs = 1'000; }
    void OnPostDeserialized() { slices = crumbs / 100; }

    int32_t crumbs = 0;
    int32_t slices = 0;
};
void Fields(auto& archive, Loaf& loaf) {
    archive("crumbs", loaf.crumbs);
}

struct Bakery {
    std::vector<Loaf> loaves;
};
void Fields(auto& archive, Bakery& bakery) {
    archive("loaves", bakery.loaves);
}

}  // namespace

TEST(Record, PreparesItselfAndCompletesItself) {
    Bakery bakery{{{0, 7}, {0, 3}}};
    const std::string bytes = EncodeRecord(bakery);

    // 700 crumbs were written for the 7 slices, and the hook after writing has cleared them again.
    EXPECT_EQ(bakery.loaves[0].crumbs, 0);
    EXPECT_EQ(DecodeRecord<Bakery>(bytes).loaves.at(0).slices, 7);
    // The length of 4 covers only itself, so there is no field to read.
    EXPECT_EQ(DecodeRecord<Loaf>(Bytes({4, 0, 0, 0})).slices, 10) << "an old record that ends early";
}

TEST(Record, KeepsADictionaryAsPairsAndEachKeyOnce) {
    Names names{{{1, "a"}}};
    const std::string entry = Bytes({1, 0, 0, 0, 1, 0, 0, 0, 'a'});

    // 4 bytes of length, 4 of count and 9 for the entry make 17. Unlike the records in a list, a
    // pair has no length of its own.
    EXPECT_EQ(EncodeRecord(names), Bytes({17, 0, 0, 0, 1, 0, 0, 0}) + entry);
    EXPECT_EQ(DecodeRecord<Names>(EncodeRecord(names)).byNumber, names.byNumber);
    // 8 + 2 * 9 = 26, so the lengths are right and only the repeated key is refused.
    EXPECT_THROW(DecodeRecord<Names>(Bytes({26, 0, 0, 0, 2, 0, 0, 0}) + entry + entry), LevelFormatError);
}

TEST(Record, HasAFixedLayout) {
    // The text is one character but two bytes in UTF-8, and its length counts bytes. The missing
    // list is written as length -1, which keeps it apart from an empty one.
    Everything record{3, true, "\xC3\xA9", {{1}, {2}}, std::nullopt, {true, false}, 1.0f};

    // clang-format off
    EXPECT_EQ(EncodeRecord(record), Bytes({
        49, 0, 0, 0,
        3, 0, 0, 0,
        1,
        2, 0, 0, 0, 0xC3, 0xA9,
        2, 0, 0, 0, 8, 0, 0, 0, 1, 0, 0, 0, 8, 0, 0, 0, 2, 0, 0, 0,
        0xFF, 0xFF, 0xFF, 0xFF,
        2, 0, 0, 0, 1, 0,
        0, 0, 0x80, 0x3F}));
    // clang-format on
}

TEST(Record, ReadsBackWhatItWrote) {
    Everything record{-7, false, "", {{5}}, std::vector<int32_t>{1, -2}, {}, 0.1f};

    // The length at the front ends the record, so the bytes appended here are left alone.
    const auto read = DecodeRecord<Everything>(EncodeRecord(record) + "what follows is not its business");

    EXPECT_EQ(read.number, -7);
    EXPECT_EQ(read.text, "");
    EXPECT_EQ(read.list.at(0).value, 5);
    EXPECT_THAT(read.numbers, testing::Optional(testing::ElementsAre(1, -2)));
    EXPECT_EQ(read.fraction, 0.1f);
}

TEST(Record, ReadsOlderAndNewerRecords) {
    // The second record of the list has a field that this version does not know, the third lacks the one it
    // knows.
    const std::string bytes =
        Bytes({41, 0, 0, 0, 9, 0, 0, 0, 1,  0xFF, 0xFF, 0xFF, 0xFF, 3, 0, 0, 0,  //
               8,  0, 0, 0, 1, 0, 0, 0, 12, 0,    0,    0,    2,    0, 0, 0, 77, 0, 0, 0, 4, 0, 0, 0});

    const auto read = DecodeRecord<Everything>(bytes);

    ASSERT_EQ(read.list.size(), 3u);
    // The second element is 12 bytes long: its length, the 2 and the unknown 77, which is skipped.
    // The third is 4 bytes long and keeps the default 0.
    EXPECT_EQ(read.list[1].value, 2);
    EXPECT_EQ(read.list[2].value, 0);
    EXPECT_EQ(read.text, std::nullopt);
    // The record's 41 bytes end with the list, so the fields after it keep their defaults.
    EXPECT_EQ(read.fraction, 0);
}

TEST(Record, RefusesWhatDoesNotFit) {
    struct Case {
        const char* what;
        std::string bytes;
        const char* error;
    };
    // Each length is checked against what its surroundings still hold. In the case of the list, 8
    // bytes follow the count, but the record ends after 21 bytes and only 4 of them belong to it.
    // Of the negative lengths -1 means missing, and -2 is refused.
    const Case cases[] = {
        {"nothing", "", "4 bytes expected, 0 left"},
        {"a length beyond the end", Bytes({9, 0, 0, 0, 1, 0, 0, 0}), "a record of 9 bytes, where 8 are left"},
        {"a length that steps back", Bytes({0, 0, 0, 0}), "a record of 0 bytes, where 4 are left"},
        {"half a field", Bytes({6, 0, 0, 0, 1, 0}), "number: 4 bytes expected, 2 left"},
        {"a text of two gigabytes", Bytes({13, 0, 0, 0, 1, 0, 0, 0, 1, 0xFE, 0xFF, 0xFF, 0x7F}),
         "text: 2147483646 bytes expected, 0 left"},
        {"a text of -2 bytes", Bytes({13, 0, 0, 0, 1, 0, 0, 0, 1, 0xFE, 0xFF, 0xFF, 0xFF}),
         "text: a text of -2 bytes"},
        {"a list longer than its record",
         Bytes({21, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, 4, 0, 0, 0, 4, 0, 0, 0}),
         "list: a list of 2 elements, where 4 bytes are left"},
        {"an element longer than its list",
         Bytes({21, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 8, 0, 0, 0, 4, 0, 0, 0}),
         "list[0]: a record of 8 bytes, where 4 are left"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        try {
            DecodeRecord<Everything>(each.bytes);
            // Reached only when decoding did not throw.
            ADD_FAILURE() << "accepted";
        } catch (const LevelFormatError& error) {
            EXPECT_STREQ(error.what(), each.error);
        }
    }
}

TEST(Record, StoresALevelOfOneTile) {
    LevelData level;
    level.width = level.height = 1;
    level.allowedMove = 20;
    // Both the list of tiles and the tile in it are optional, so each has to be given a value.
    TileData& tile = level.tiles.emplace(1).front().emplace();
    tile.visible = true;
    tile.dropDirections = {Direction::DOWN};
    // An empty list, which is written as a count of 0.
    tile.entities.emplace();

    // clang-format off
    EXPECT_EQ(EncodeRecord(level), Bytes({
        0x32, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0,
        0x12, 0, 0, 0, 1, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0,
        0x14, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xFF, 0xFF, 0xFF, 0xFF}));
    // clang-format on
}

}  // namespace board
