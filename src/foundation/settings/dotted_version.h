#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace foundation {

// Two to four whole numbers joined by points, and nothing else. A number that isn't given is lower than 0:
// 1.2 comes before 1.2.0.
class DottedVersion {
public:
    static std::optional<DottedVersion> TryParse(std::string_view text);

    std::string ToString() const;

    friend auto operator<=>(const DottedVersion&, const DottedVersion&) = default;

private:
    DottedVersion() = default;

    std::vector<int> numbers;
};

}  // namespace foundation
