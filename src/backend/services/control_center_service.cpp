/*
 * Answers a profile request with a user level and the list of messages, both held in the service
 * state. The query and the reply travel as AES ciphertext in base64, under the key from QueryKey.
 * SetUserLevel and LeaveMessage change the state directly, and the next request shows it.
 */
#include "backend/services/control_center_service.h"

#include "backend/query_key.h"
#include "engine/core/encoding/crypto.h"
#include "engine/core/guid.h"
#include "engine/net/url.h"

#include <nlohmann/json.hpp>

namespace backend {

ControlCenterService::ControlCenterService(const Site& site) : Service(site) {
    SetInitialState({{"userLv", 1024}, {"message", Json::array()}});
    On("GET", "/api/v2/profile", &ControlCenterService::Profile);
}

void ControlCenterService::SetUserLevel(int level) {
    State()["userLv"] = level;
}

void ControlCenterService::LeaveMessage(const OperatorMessage& message) {
    // The amount goes out as text, and title and text are percent-encoded.
    State()["message"].push_back({{"idx", engine::NewGuid()},
                                  {"title", engine::PercentEncode(message.title)},
                                  {"desc", engine::PercentEncode(message.text)},
                                  {"source", message.source},
                                  {"item", message.item},
                                  {"amount", std::to_string(message.amount)}});
}

// The key is the initialisation vector too. Both texts are ASCII, for which the devices' padding is the
// usual.
Reply ControlCenterService::Profile(const Request& request) {
    const std::string key = QueryKey();
    // Bad base64 or a failed decryption ends as empty text, which the check of the fields then
    // refuses.
    const auto query = engine::AesDecrypt(engine::FromBase64(request.Query("data")).value_or(""), key, key);
    const engine::FormFields fields = engine::DecodeForm(query.value_or(""));
    // The order of the two fields counts too.
    if (fields.size() != 2 || fields[0].first != "protocolVer" || fields[1].first != "vid")
        throw Refusal(400, "the query is not protocolVer and vid, enciphered with our key");
    const Json reply{
        {"protocolVer", "2.1"}, {"userLv", State().at("userLv")}, {"message", State().at("message")}};
    return Reply::Text(engine::ToBase64(engine::AesEncrypt(reply.dump(-1, ' ', true), key, key)));
}

}  // namespace backend
