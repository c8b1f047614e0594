/*
 * Brings the colour of a season title to upper case and lists the pass periods in the order that
 * numbers them.
 */
#include "game/meta/pass/season/premium_pass_setting.h"

#include <cctype>

namespace game {

PremiumPassSeasonalUIData::PremiumPassSeasonalUIData(std::string title, std::string colorHexCode)
    : title(std::move(title)), colorHexCode(std::move(colorHexCode)) {
    // The member needs this-> because the parameter of the same name has been moved from.
    for (char& digit : this->colorHexCode)
        digit = static_cast<char>(std::toupper(static_cast<unsigned char>(digit)));
}

PremiumPassSetting::PremiumPassSetting() {
    allSeasonData.push_back(PremiumPassDocument1::Data());
    allSeasonData.push_back(PremiumPassDocument2::Data());
    allSeasonData.push_back(PremiumPassDocument3::Data());
}

}  // namespace game
