#include "foundation/settings/semantic_version.h"

#include <regex>
#include <stdexcept>
#include <tuple>

namespace foundation {

SemanticVersion::SemanticVersion(std::string text) : versionString(std::move(text)) {
    if (versionString.empty()) throw std::invalid_argument("Version string cannot be null!!");
    static const std::regex form(R"((\d+)\.(\d+)\.(\d+))");
    std::smatch numbers;
    if (!std::regex_search(versionString, numbers, form))
        throw std::invalid_argument("Version string is not semVer format! " + versionString);
    try {
        major = std::stoi(numbers[1]);
        minor = std::stoi(numbers[2]);
        patch = std::stoi(numbers[3]);
    } catch (const std::out_of_range&) {
        throw std::out_of_range("A number of the version " + versionString + " is too large");
    }
}

int32_t SemanticVersion::GetHashCode() const {
    uint32_t hash = 0;
    for (const int number : {major, minor, patch})
        hash = (hash ^ static_cast<uint32_t>(number)) * 397;
    return static_cast<int32_t>(hash);
}

std::strong_ordering SemanticVersion::operator<=>(const SemanticVersion& other) const {
    return std::tie(major, minor, patch) <=> std::tie(other.major, other.minor, other.patch);
}

}  // namespace foundation
