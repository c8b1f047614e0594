/*
 * Holds a version as a text, a build number or both, and orders, hashes and prints it by what is
 * there. The constructors leave at least one of the two set, and ToString relies on that.
 */
#include "foundation/settings/qorvi_version.h"

#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/debugger.h"

#include <stdexcept>

#include <fmt/format.h>

namespace foundation {

QorviVersion::QorviVersion(const std::string& text, std::optional<int> versionCode)
    : versionCode(versionCode) {
    if (!text.empty()) {
        semanticVersion.emplace(text);
    } else if (!versionCode) {
        throw std::invalid_argument("Both cannot be null!");
    }
}

int QorviVersion::CompareTo(const QorviVersion& other) const {
    const bool haveCodes = versionCode && other.versionCode;
    // Builds 10 and 11 give -1 even if the texts are 2.0.0 and 1.9.0.
    if (haveCodes && *versionCode != *other.versionCode) return *versionCode < *other.versionCode ? -1 : 1;
    if (semanticVersion && other.semanticVersion) return semanticVersion->CompareTo(*other.semanticVersion);
    // The numbers are equal here, and at least one side has no text.
    if (haveCodes) return 0;
    Debugger::Warning("The SemVer and the Code are not comparable!");
    return QorviConstants::Fail;
}

int32_t QorviVersion::GetHashCode() const {
    // Unsigned, for the product may wrap. A missing part counts as 0, so build 42 alone hashes to
    // 42.
    const auto semantic = static_cast<uint32_t>(semanticVersion ? semanticVersion->GetHashCode() : 0);
    return static_cast<int32_t>(semantic * 397) ^ versionCode.value_or(0);
}

std::string QorviVersion::ToString() const {
    if (!versionCode) return semanticVersion->ToString();
    if (!semanticVersion) return std::to_string(*versionCode);
    return fmt::format("Version: {}, BundleVersionCode: {}", semanticVersion->ToString(), *versionCode);
}

}  // namespace foundation
