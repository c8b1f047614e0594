#pragma once

#include "foundation/settings/semantic_version.h"

#include <optional>
#include <string>

namespace foundation {

// A version of the application: its version text, the store's build number, or both.
class QorviVersion {
public:
    // An empty text stands for none. Throws when both are missing, or when the text holds no version.
    explicit QorviVersion(const std::string& text, std::optional<int> versionCode = std::nullopt);
    explicit QorviVersion(int versionCode) : versionCode(versionCode) {}

    bool HasSemanticVersion() const { return semanticVersion.has_value(); }
    bool HasVersionCode() const { return versionCode.has_value(); }
    std::string ToString() const;
    // Stricter than ==: both have the same parts, and these are equal. The hash goes with this.
    bool Equals(const QorviVersion& other) const {
        return semanticVersion == other.semanticVersion && versionCode == other.versionCode;
    }
    int32_t GetHashCode() const;

    // -1, 0 or 1: the build numbers decide where both have one, then the texts. QorviConstants::Fail, and a
    // warning, when one has only a text and the other only a number; then each counts as less than the other.
    int CompareTo(const QorviVersion& other) const;

    auto operator<=>(const QorviVersion& other) const { return CompareTo(other) <=> 0; }
    bool operator==(const QorviVersion& other) const { return CompareTo(other) == 0; }

private:
    std::optional<SemanticVersion> semanticVersion;
    std::optional<int> versionCode;
};

}  // namespace foundation
