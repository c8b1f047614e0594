#pragma once

#include "engine/core/secret.h"
#include "platform/backend_config/module_config.h"
#include "platform/player_record/records.h"

namespace platform::pivrel {

struct PivrelConfig : ServiceConfig<PivrelConfig> {
    static constexpr const char* key = ConfigKey::Pivrel;
};

// The client of the player-record service. It keeps the settings that it finds at its first use. Every
// failure gives nothing, and only the log tells which it was; a reply's `result` is the caller's to judge.
class Backend {
public:
    using Secret = engine::Secret;
    template <typename Record>
    using Call = engine::Task<std::optional<Record>>;

    static Call<CreateResponse> Create(const Secret& accessToken);
    static Call<ReadResponse> Read(const Secret& accessToken, const ReadRequest& request);
    static Call<ReadAllResponse> ReadAll(const Secret& accessToken, const ReadAllRequest& request);
    static Call<ReplaceResponse> Replace(const Secret& accessToken, const ReplaceRequest& request);
    static Call<UpdatePurchaseResponse> UpdatePurchase(const Secret& accessToken,
                                                       const UpdatePurchaseRequest& request);
    static Call<UpdateSocialResponse> UpdateSocial(const Secret& accessToken,
                                                   const UpdateSocialRequest& request);
};

}  // namespace platform::pivrel
