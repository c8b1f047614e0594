#pragma once

#include "platform/rest/rest_call.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

// What goes to the player-record service and comes from it.

namespace platform::pivrel {

// What the service knows of one account in one game.
struct PivrelData {
    void Fields(engine::JsonFields& fields);

    std::string userId{};
    std::string repoId{};
    bool isRich = false;
    int purchaseCount = 0;
    float purchaseSum = 0;
    std::string lastPurchaseItem{};
    engine::JsonObject dataMap{};
    engine::Moment createdAt{};
    engine::Moment updatedAt{};
    engine::Moment lastPurchaseAt{};
};

// A social id's figures over all games, such as "purchaseCount".
using GlobalData = std::map<std::string, float>;

struct CreateRequest {
    void Fields(engine::JsonFields& fields);

    std::string repoId;
};

struct ReadRequest {
    void Fields(engine::JsonFields& fields);

    std::string repoId;
    std::string socialId;
};
using UpdateSocialRequest = ReadRequest;

struct ReadAllRequest {
    void Fields(engine::JsonFields& fields);

    std::string socialId;
};

struct ReplaceRequest {
    void Fields(engine::JsonFields& fields);

    std::string repoId;
    PivrelData newData;
};

struct UpdatePurchaseRequest {
    void Fields(engine::JsonFields& fields);

    std::string repoId;
    std::string purchaseItem;
    std::string purchaseSum;  // the price of this one purchase
};

template <typename User>
struct UserResponse : RestResponse {
    void Fields(engine::JsonFields& fields) {
        RestResponse::Fields(fields);
        fields("user", user);
    }

    std::optional<User> user;
};
using CreateResponse = UserResponse<PivrelData>;
using ReadResponse = UserResponse<std::vector<PivrelData>>;
using ReplaceResponse = UserResponse<PivrelData>;
using UpdatePurchaseResponse = UserResponse<PivrelData>;
using UpdateSocialResponse = UserResponse<PivrelData>;

struct ReadAllResponse : RestResponse {
    void Fields(engine::JsonFields& fields);

    std::optional<GlobalData> response;
};

}  // namespace platform::pivrel
