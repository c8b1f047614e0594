/*
 * Writes and reads the level table as nested messages, by hand. Serialize builds the message of
 * each level first and wraps it as field 1 of the root; Deserialize takes the same path back, with
 * one WireReader for the root and one for each level. Damage is thrown as DamagedMessage from any
 * depth, and TryReading turns it into a failed result at the outer call.
 */
#include "game/board/data/data_builder.h"

#include <stdexcept>

#include <fmt/format.h>

namespace game {
namespace {

enum WireType { Varint = 0, Fixed64 = 1, LengthDelimited = 2, StartGroup = 3, EndGroup = 4, Fixed32 = 5 };

// A tag is the field number shifted by three, with the wire type in the low bits: 1 << 3 | 2 is
// 10. That is below 0x80, so AppendFirstField can write it as a single byte.
constexpr uint64_t firstFieldTag = 1 << 3 | LengthDelimited;

struct DamagedMessage : std::runtime_error {
    using runtime_error::runtime_error;
};

void AppendFirstField(std::string& message, std::string_view content) {
    message += static_cast<char>(firstFieldTag);
    size_t length = content.size();
    // Seven bits go out at a time, lowest first, and the high bit says that more follow. A length
    // of 300 becomes 0xAC 0x02; a length of 0 is still one byte.
    for (; length >= 0x80; length >>= 7)
        message += static_cast<char>(length | 0x80);
    message += static_cast<char>(length);
    message += content;
}

// Never leaves its message, which is a part of the whole.
class WireReader {
public:
    // The message must be a view into the whole, since Fail subtracts the two pointers to give a
    // place counted from the start of the full input, even inside a nested level.
    WireReader(std::string_view message, std::string_view whole) : rest(message), start(whole.data()) {}

    std::vector<std::string_view> FirstFields() {
        std::vector<std::string_view> contents;
        int openGroups = 0;
        while (!rest.empty()) {
            const uint64_t tag = TakeVarint();
            // Field 1 inside an open group belongs to that group and is not collected. This is
            // settled before TakeValue, which changes openGroups.
            const bool isFirst = tag >> 3 == 1 && openGroups == 0;
            if (tag >> 3 == 0) Fail("a field without a number");
            if (isFirst && tag != firstFieldTag) Fail("field 1 is no text or message");
            // Called for unwanted fields too, because taking the value is what moves the reader
            // past it.
            const std::string_view content = TakeValue(tag & 7, openGroups);
            if (isFirst) contents.push_back(content);
        }
        if (openGroups > 0) Fail("a group does not end");
        return contents;
    }

private:
    std::string_view TakeValue(uint64_t wireType, int& openGroups) {
        switch (wireType) {
            case Varint:
                TakeVarint();
                return {};
            case Fixed64:
                return Take(8);
            case LengthDelimited:
                return Take(TakeVarint());
            case StartGroup:
                ++openGroups;
                return {};
            case EndGroup:
                if (--openGroups < 0) Fail("a group ends that never began");
                return {};
            case Fixed32:
                return Take(4);
            default:
                Fail(fmt::format("unknown wire type {}", wireType));
        }
    }

    uint64_t TakeVarint() {
        uint64_t value = 0;
        // The shifts run from 0 to 63 in steps of 7, which makes ten bytes, enough for 64 bits.
        for (int shift = 0; shift < 64; shift += 7) {
            const auto byte = static_cast<uint8_t>(Take(1)[0]);
            value |= static_cast<uint64_t>(byte & 0x7f) << shift;
            if (byte < 0x80) return value;
        }
        Fail("a number of more than ten bytes");
    }

    std::string_view Take(uint64_t count) {
        // The count is compared at its full 64 bits before it is used, so a huge length from the
        // message fails here and cannot wrap round.
        if (count > rest.size()) Fail(fmt::format("{} bytes expected, {} left", count, rest.size()));
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }

    [[noreturn]] void Fail(std::string_view problem) const {
        throw DamagedMessage(fmt::format("at byte {}: {}", rest.data() - start, problem));
    }

    std::string_view rest;
    const char* start;
};

void ReadLevel(std::string_view message, std::string_view whole, Data::Level& level) {
    const std::vector<std::string_view> keys = WireReader(message, whole).FirstFields();
    // The last key wins if there are several; with none, the level keeps the key it had.
    if (!keys.empty()) level.key = keys.back();
}

foundation::QorviResult<> TryReading(const std::function<void()>& read) {
    try {
        read();
        return {};
    } catch (const DamagedMessage& damage) {
        return foundation::QorviResult<>::Failure(damage.what());
    }
}

}  // namespace

std::string DataBuilder::Serialize(const Data::Level& level) {
    std::string message;
    if (!level.key.empty()) AppendFirstField(message, level.key);
    return message;
}

std::string DataBuilder::Serialize(const Data::Root& root) {
    std::string message;
    for (const std::unique_ptr<Data::Level>& level : root.levels) {
        // An empty slot is left out, so it does not come back on reading. A level with an empty
        // key is still written, as the two bytes 0x0A 0x00.
        if (level) AppendFirstField(message, Serialize(*level));
    }
    return message;
}

foundation::QorviResult<> DataBuilder::Deserialize(std::string_view message, Data::Level& level) {
    return TryReading([&] { ReadLevel(message, message, level); });
}

foundation::QorviResult<> DataBuilder::Deserialize(std::string_view message, Data::Root& root) {
    return TryReading([&] {
        // Levels are gathered apart and moved over only when the whole message has been read, so a
        // throw halfway leaves the root as it was. Each new level joins the ContextPool as it is
        // made, and leaves it again if the reading fails.
        std::vector<std::unique_ptr<Data::Level>> levels;
        for (const std::string_view content : WireReader(message, message).FirstFields())
            ReadLevel(content, message, *levels.emplace_back(std::make_unique<Data::Level>()));
        std::ranges::move(levels, std::back_inserter(root.levels));
    });
}

}  // namespace game
