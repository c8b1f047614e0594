/*
 * Answers every lookup with the one country code held in the state, which is "US" until SetCountry
 * replaces it.
 */
#include "backend/services/country_service.h"

#include <nlohmann/json.hpp>

namespace backend {

CountryService::CountryService(const Site& site) : Service(site) {
    SetInitialState({{"country", "US"}});
    On("GET", "/", &CountryService::LookUp);
}

void CountryService::SetCountry(const std::string& code) {
    State()["country"] = code;
}

Reply CountryService::LookUp(const Request&) {
    return Reply::Of({{"country", State().at("country")}});
}

}  // namespace backend
