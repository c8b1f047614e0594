#pragma once

#include "platform/update/store_update_checker.h"

namespace platform {

// The version that the store offers, as a code alone. When the store doesn't tell, the installed version's
// text stands for it.
class GooglePlayStoreVersionGetter final : public IStoreVersionGetter {
public:
    engine::Task<foundation::QorviVersion> Get(engine::CancellationToken token) override;

private:
    engine::Task<> AskStore(engine::CancellationToken token);

    std::optional<foundation::QorviVersion> cache;
};

}  // namespace platform
