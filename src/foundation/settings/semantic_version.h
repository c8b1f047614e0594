#pragma once

#include <compare>
#include <cstdint>
#include <string>

namespace foundation {

// The three numbers of a version text such as "release-2.0.1-beta". Texts that differ around the same numbers
// are equal.
class SemanticVersion {
public:
    // Throws when the text holds no three numbers joined by dots.
    explicit SemanticVersion(std::string text);

    const std::string& ToString() const { return versionString; }
    int32_t GetHashCode() const;
    // -1, 0 or 1.
    int CompareTo(const SemanticVersion& other) const { return *this < other ? -1 : *this > other ? 1 : 0; }

    std::strong_ordering operator<=>(const SemanticVersion& other) const;
    bool operator==(const SemanticVersion& other) const { return *this <=> other == 0; }

private:
    std::string versionString;
    int major = 0, minor = 0, patch = 0;
};

}  // namespace foundation
