#pragma once

#include <compare>
#include <string>

namespace foundation {

// The three numbers of a version text such as "release-2.0.1-beta". Texts that differ around the same numbers
// are equal.
class SemanticVersion {
public:
    // Throws when the text holds no three numbers joined by dots.
    explicit SemanticVersion(std::string text);

    const std::string& ToString() const { return versionString; }

    std::strong_ordering operator<=>(const SemanticVersion& other) const;
    bool operator==(const SemanticVersion& other) const { return *this <=> other == 0; }

private:
    std::string versionString;
    int major = 0, minor = 0, patch = 0;
};

}  // namespace foundation
