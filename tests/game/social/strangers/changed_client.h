#pragma once

#include "backend/backend.h"
#include "backend/services/account_service.h"

#include <nlohmann/json.hpp>

namespace game {

// Another player's program, which has an account of its own and sends whatever it likes.
class ChangedClient {
public:
    explicit ChangedClient(backend::Backend& servers)
        : servers(servers), account(servers.Get<backend::AccountService>().Create()) {}

    const std::string& UserId() const { return account.userId; }

    backend::Reply Post(const std::string& service, const std::string& path, const backend::Json& body) {
        return servers
            .Handle(
                {.service = service,
                 .method = "POST",
                 .path = path,
                 .headers = {{"userId", account.userId}, {"Authorization", "Bearer " + account.accessToken}},
                 .body = body.dump()})
            .reply;
    }
    void EnterChat(const std::string& teamId) {
        const std::string handshake = AskChat("GET", "EIO=4&transport=polling", "");
        session = "EIO=4&transport=polling&sid=" +
                  backend::Json::parse(handshake.substr(1)).at("sid").get<std::string>();
        AskChat("POST", session, "40" + backend::Json{{"token", account.accessToken}}.dump());
        Say("responseInfo", {{"userId", account.userId}});
        Say("enterTeamChat", {{"teamId", teamId}});
    }
    void Say(const std::string& event, const backend::Json& data) {
        AskChat("POST", session, "42" + backend::Json::array({event, data}).dump());
    }

private:
    std::string AskChat(const std::string& method, const std::string& query, const std::string& body) {
        return servers
            .Handle({.service = "troupel-chat",
                     .method = method,
                     .path = "/socket/",
                     .query = query,
                     .body = body})
            .reply.body;
    }

    backend::Backend& servers;
    backend::AccountService::Credentials account;
    std::string session;
};

}  // namespace game
