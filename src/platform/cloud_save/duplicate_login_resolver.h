#pragma once

#include "platform/account/duplicate_login.h"

namespace platform::imprinta {

// Chooses between two accounts by their cloud copies, and sees that the one that stays has the right copy.
class DuplicateLoginResolver final : public IDuplicateLoginResolver {
public:
    int ExecuteOrder() const override { return 100; }
    bool IsReadyToResolve() const override;
    engine::Task<ResolveDuplicateLoginResult> Execute(std::string clientUserId,
                                                      engine::Secret clientAccessToken,
                                                      std::string serverUserId,
                                                      engine::Secret serverAccessToken) override;
    engine::Task<bool> ProcessAfterResolve(ResolveDuplicateLoginResult choice) override;
};

}  // namespace platform::imprinta
