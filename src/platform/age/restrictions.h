/*
 * Defines the restriction flags, the presets that laws combine from them, and the result that an
 * age check hands out. A region leads through StoreApiRegulations to a StoreApiLaw, whose preset
 * is a set of flags. AgeCheckResult carries such a set together with the minor flag and the state
 * of the parent's consent.
 */
#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace platform::age_signals {

// What the law may keep from a minor. Flags.
enum class Restrictions {
    None = 0,
    TargetedAds = 1,
    ConsentPopup = 2,
    Chat = 4,
    Purchases = 8,
    DynamicMerchandising = 16,
    AttPrompt = 32,
    UmpPopup = 64,
};
constexpr std::string_view EnumNames(Restrictions) {
    return "None = 0, TargetedAds = 1, ConsentPopup = 2, Chat = 4, Purchases = 8, DynamicMerchandising = 16, "
           "AttPrompt = 32, UmpPopup = 64";
}
constexpr Restrictions operator|(Restrictions a, Restrictions b) {
    return Restrictions(static_cast<int>(a) | static_cast<int>(b));
}
// One common flag is enough; b need not be contained in a as a whole. With None on either side it
// is false.
constexpr bool ShareAFlag(Restrictions a, Restrictions b) {
    return (static_cast<int>(a) & static_cast<int>(b)) != 0;
}
// "ConsentPopup, AttPrompt"
std::string NamesOf(Restrictions restrictions);

struct StoreApiLaw {
    Restrictions preset = Restrictions::None;
    int threshold = 0;  // in years
};

struct RestrictionPresets {
    static constexpr Restrictions Coppa = Restrictions::TargetedAds | Restrictions::UmpPopup;
    static constexpr Restrictions Louisiana = Restrictions::ConsentPopup;
    static constexpr Restrictions Texas = Restrictions::ConsentPopup | Restrictions::AttPrompt;
    // Comes to 1 + 4 + 8 + 16 + 32 = 61, so ConsentPopup and UmpPopup stay allowed.
    static constexpr Restrictions BrazilEca = Restrictions::TargetedAds | Restrictions::Chat |
                                              Restrictions::Purchases | Restrictions::DynamicMerchandising |
                                              Restrictions::AttPrompt;

    static constexpr std::pair<std::string_view, StoreApiLaw> StoreApiRegulations[]{{"BR", {BrazilEca, 18}},
                                                                                    {"US", {Texas, 18}}};
    // The case of the letters does not count.
    static std::optional<StoreApiLaw> LawOf(std::string_view region);
};

struct RegionHelper {
    static std::string CurrentLocale();
    static bool IsTarget(std::span<const std::string_view> regions);
};

// With all but Ok, a parent's consent to a significant change of the game is outstanding. The numbers are
// stored.
enum class SignificantChangeStatus { Ok, Pending, Denied, NotGranted };
// Listed in the order of the stored numbers, 0 to 3. Reordering the states would give saved
// decisions another meaning.
constexpr std::string_view EnumNames(SignificantChangeStatus) {
    return "Ok, Pending, Denied, NotGranted";
}

struct AgeCheckResult {
    static constexpr AgeCheckResult Adult() { return {}; }
    // For a phone that can't be asked.
    static constexpr AgeCheckResult Fallback() {
        // Restricts targeted ads alone, although the player counts as a minor;
        // IsRestricted(Restrictions::Chat) is false here.
        return {.isCompleted = false, .isMinor = true, .restrictions = Restrictions::TargetedAds};
    }

    bool IsRestricted(Restrictions kind) const { return ShareAFlag(restrictions, kind); }
    std::string ToString() const;
    bool operator==(const AgeCheckResult&) const = default;

    // The defaults describe a completed check of an adult, so Adult() needs to set nothing.
    bool isCompleted = true;
    bool isMinor = false;
    Restrictions restrictions = Restrictions::None;
    SignificantChangeStatus significantChange = SignificantChangeStatus::Ok;
};

}  // namespace platform::age_signals
