/*
 * Hashes text, wraps log lines in the shared prefix and postfix, and turns a query such as "1-3,7"
 * into the indices 1, 2, 3, 7. The query is split at once, but its pieces are parsed only when a
 * walk reaches them. A refused piece is logged and yields an empty range, so the walk moves on to
 * the next.
 */
#include "foundation/extensions/string_extension.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/parse_number.h"

#include <deque>

#include <fmt/format.h>

namespace foundation {
namespace {

// Wide enough to step past the largest int.
struct IndexRange {
    // Both ends are included, so the default is an empty range.
    int64_t next = 0, last = -1;
};

std::optional<int> ParseIndex(std::string_view text) {
    text = engine::Trim(text);
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    return engine::ParseNumber(text);
}

IndexRange ParsePiece(std::string_view piece, int min, int max) {
    // Comes before the split, so a piece that parses as one number is never taken for a range.
    if (const auto number = ParseIndex(piece)) return {*number, *number};
    const auto refuse = [piece](const std::string& reason) {
        engine::Console::Write(engine::ConsoleEntry::Log, reason);
        engine::Console::Write(engine::ConsoleEntry::Log, fmt::format("{}은 변환할 수 없습니다.", piece));
        return IndexRange();
    };
    const auto ends = engine::Split(piece, '-');
    if (ends.size() != 2)
        return refuse(fmt::format("나눠진 부분이 하이픈으로 연결되어 있지 않습니다: {}", piece));
    // A missing end takes the limit: with max 5, "3-" gives 3, 4, 5. Numbers written out are not
    // held to min and max.
    const auto first = ends[0].empty() ? min : ParseIndex(ends[0]);
    if (!first) return refuse(fmt::format("하이픈 앞을 숫자로 변환할 수 없습니다: {} -> {}", piece, ends[0]));
    const auto last = ends[1].empty() ? max : ParseIndex(ends[1]);
    if (!last) return refuse(fmt::format("하이픈 뒤를 숫자로 변환할 수 없습니다: {} -> {}", piece, ends[1]));
    if (*last < *first) return refuse(fmt::format("시작 숫자가 뒤 숫자보다 큽니다. {}", piece));
    return {*first, *last};
}

}  // namespace

uint64_t StringExtension::Hash(std::string_view text) {
    uint64_t hash = 5381;
    // Works on UTF-16 units and wraps around at 64 bits; "a" gives 5381 * 33 + 97 = 177670.
    for (const char16_t unit : engine::ToUtf16(text))
        hash = hash * 33 + unit;
    return hash;
}

std::string StringExtension::WrapLog(std::string_view text, Fixes fixes) {
    std::string wrapped =
        fmt::format("{}{}{}", GlobalLogWrapper::Prefix(), text, GlobalLogWrapper::Postfix());
    if (fixes == Fixes::Clear) GlobalLogWrapper::Reset();
    return wrapped;
}

LazySequence<int> StringExtension::QueryToIndices(std::string_view query, int min, int max) {
    // Owned copies, since the sequence may be walked after the query's text is gone.
    std::deque<std::string> pieces;
    for (const std::string_view piece : engine::Split(query, ',')) {
        if (!piece.empty()) pieces.emplace_back(piece);
    }
    return LazySequence<int>([pieces, min, max, range = IndexRange()]() mutable -> std::optional<int> {
        // A piece is removed only after parsing, as ParsePiece works on a view of it.
        for (; range.next > range.last; pieces.pop_front()) {
            if (pieces.empty()) return std::nullopt;
            range = ParsePiece(pieces.front(), min, max);
        }
        return static_cast<int>(range.next++);
    });
}

}  // namespace foundation
