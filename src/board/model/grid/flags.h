/*
 * Keeps a set of single-bit enum values in one integer, so that union, intersection and removal
 * are one bit operation each. Code outside can build a set only from enumerators, because the
 * constructor from raw bits is private.
 */
#pragma once

#include <initializer_list>
#include <type_traits>

namespace board {

// A set of the values of an enumeration whose values are single bits.
template <typename Enum>
class Flags {
public:
    using Bits = std::underlying_type_t<Enum>;

    constexpr Flags() = default;
    constexpr Flags(Enum flag) : bits(static_cast<Bits>(flag)) {}
    constexpr Flags(std::initializer_list<Enum> flags) {
        for (const Enum flag : flags)
            bits |= static_cast<Bits>(flag);
    }
    // Sets the bits that no enumerator names as well, so All() need not equal the union of all
    // enumerators.
    static constexpr Flags All() { return Flags(~Bits{0}); }

    constexpr bool Has(Enum flag) const { return (bits & static_cast<Bits>(flag)) != 0; }
    constexpr Flags operator|(Flags other) const { return Flags(bits | other.bits); }
    constexpr Flags operator&(Flags other) const { return Flags(bits & other.bits); }
    constexpr Flags Without(Flags other) const { return Flags(bits & ~other.bits); }
    constexpr bool operator==(const Flags&) const = default;

private:
    constexpr explicit Flags(Bits bits) : bits(bits) {}

    Bits bits = 0;
};

}  // namespace board
