/*
 * Turns bytes of a marked or unmarked Unicode encoding into UTF-8. DecodeByMark picks the encoding
 * and cuts off the mark, and DecodeUnits assembles the wider units in the given byte order.
 */
#include "platform/utilities/byte_order_mark.h"

#include "engine/core/encoding/utf8.h"

#include <bit>
#include <cstdint>

namespace platform {
namespace {

template <typename Unit>
std::string DecodeUnits(std::string_view bytes, std::endian order) {
    std::basic_string<Unit> units;
    // Bytes at the end that don't fill a whole unit are dropped.
    for (; bytes.size() >= sizeof(Unit); bytes.remove_prefix(sizeof(Unit))) {
        uint32_t unit = 0;
        // Takes the highest byte first. For the little-endian pair 41 00 it reads 00, then 41,
        // which gives 0x0041, an "A".
        for (size_t i = 0; i < sizeof(Unit); ++i)
            unit =
                unit << 8 | static_cast<uint8_t>(bytes[order == std::endian::big ? i : sizeof(Unit) - 1 - i]);
        units += static_cast<Unit>(unit);
    }
    return engine::ToUtf8(std::basic_string_view<Unit>(units));
}

}  // namespace

std::string DecodeByMark(std::string_view bytes) {
    using namespace std::string_view_literals;
    // Must be tested before the two-byte mark FF FE, with which it begins. The sv suffix keeps the
    // zeros, at which a plain literal would end.
    if (bytes.starts_with("\xff\xfe\0\0"sv))
        return DecodeUnits<char32_t>(bytes.substr(4), std::endian::little);
    if (bytes.starts_with("\0\0\xfe\xff"sv)) return DecodeUnits<char32_t>(bytes.substr(4), std::endian::big);
    if (bytes.starts_with("\xff\xfe")) return DecodeUnits<char16_t>(bytes.substr(2), std::endian::little);
    if (bytes.starts_with("\xfe\xff")) return DecodeUnits<char16_t>(bytes.substr(2), std::endian::big);
    return engine::ToValidUtf8(bytes.substr(bytes.starts_with("\xef\xbb\xbf") ? 3 : 0));
}

}  // namespace platform
