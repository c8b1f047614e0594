#pragma once

#include <compare>
#include <string_view>

namespace foundation {

// Named values that a module deals with and the game defines, where an enumeration would have to know them
// all. Only the number counts.
//
//     struct TabType : foundation::EnumAlt<TabType> {
//         using EnumAlt::EnumAlt;
//     };
//     inline constexpr TabType homeTab(0, "Home");
template <typename T>
class EnumAlt {
public:
    // The name must outlive the value, as a literal does.
    constexpr EnumAlt(int value, std::string_view name) : value(value), name(name) {}
    // Equal to the named one of that number, but without its name.
    constexpr explicit EnumAlt(int value) : value(value) {}

    constexpr std::string_view ToString() const { return name; }
    constexpr int GetHashCode() const { return value; }
    constexpr explicit operator int() const { return value; }

    friend constexpr bool operator==(const EnumAlt& a, const EnumAlt& b) { return a.value == b.value; }
    friend constexpr auto operator<=>(const EnumAlt& a, const EnumAlt& b) { return a.value <=> b.value; }
    friend constexpr bool operator==(const EnumAlt& a, int b) { return a.value == b; }
    friend constexpr auto operator<=>(const EnumAlt& a, int b) { return a.value <=> b; }

private:
    int value;
    std::string_view name;
};

}  // namespace foundation
