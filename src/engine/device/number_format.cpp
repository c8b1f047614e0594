/*
 * Swaps the decimal point of a finished number for a comma, by the device's country.
 */
#include "engine/device/number_format.h"

#include "engine/device/device.h"

#include <algorithm>

namespace engine {

std::string InDeviceNumberFormat(std::string number) {
    constexpr std::string_view commaCountries =
        "AR AT BE BG BR CL CO CZ DE DK EE ES FI FR GR HR HU ID IT LT LU LV NL NO PL PT RO RS RU SE SI SK TR "
        "UA VN";
    const std::string& country = Device::Facts().country;
    // Without the length check an empty country would match, since find locates it at 0.
    if (country.size() == 2 && commaCountries.find(country) != commaCountries.npos)
        std::ranges::replace(number, '.', ',');
    return number;
}

}  // namespace engine
