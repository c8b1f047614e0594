#include "foundation/settings/qorvi_version.h"

#include "foundation/diagnostics/constants.h"
#include "foundation/diagnostics/debugger.h"

#include <stdexcept>

#include <fmt/format.h>

namespace foundation {
namespace {

int Sign(std::strong_ordering order) {
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}

}  // namespace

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
    if (haveCodes && *versionCode != *other.versionCode) return Sign(*versionCode <=> *other.versionCode);
    if (semanticVersion && other.semanticVersion) return Sign(*semanticVersion <=> *other.semanticVersion);
    if (haveCodes) return 0;
    Debugger::Warning("The SemVer and the Code are not comparable!");
    return QorviConstants::Fail;
}

std::string QorviVersion::ToString() const {
    if (!versionCode) return semanticVersion->ToString();
    if (!semanticVersion) return std::to_string(*versionCode);
    return fmt::format("Version: {}, BundleVersionCode: {}", semanticVersion->ToString(), *versionCode);
}

}  // namespace foundation
