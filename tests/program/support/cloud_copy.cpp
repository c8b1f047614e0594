/*
 * Compares the device's records with the cloud's copy for the same user, after cutting the timers'
 * stamps from both. It throws if there is no user.
 */
#include "support/cloud_copy.h"

#include "backend/backend.h"
#include "backend/services/cloud_save_service.h"
#include "platform/account/ostrane_helper.h"
#include "platform/cloud_save/imprinta_extern.h"
#include "support/driven_game.h"

#include <regex>

#include <nlohmann/json.hpp>

namespace program {

std::vector<std::string> RecordsLackedByCloud(DrivenGame& game) {
    // For example, "startStamp": 17 and "startStamp": 42 both vanish, and the records count as
    // equal.
    const std::regex readings(R"("\w*[sS]tart?\w*Stamp": \d+)");
    const auto timeless = [&](const std::string& text) { return std::regex_replace(text, readings, ""); };
    const auto onDevice = platform::imprinta::ImprintaExtern::GetAllClientGameData().value();
    const backend::Json inCloud = game.Servers()
                                      .Get<backend::CloudSaveService>()
                                      .State()
                                      .at(platform::OstraneHelper::UserId().value())
                                      .at("data");
    std::vector<std::string> lacked;
    for (const auto& [key, text] : onDevice) {
        // A record missing from the cloud is compared as empty text. Records that only the cloud
        // has are not looked at.
        if (timeless(inCloud.value(key, "")) != timeless(text)) lacked.push_back(key);
    }
    return lacked;
}

}  // namespace program
