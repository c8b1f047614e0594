#pragma once

#include "engine/scene/component.h"

#include <string>

namespace tools {

// Shows how a game uses the notice of a changed privacy policy: it comes at each start until it is accepted.
class PrivacyPolicyPopupSample final : public engine::Component {
public:
    static constexpr const char* AgreedKey = "PrivacyPolicyAgreed";

    void ShowPopup() const;
    static void HidePopup();

    void WhenStarted() override;
    void Describe(engine::Fields& fields) override;

private:
    std::string policyUrl = "https://example.com/privacy";
    bool showOnStart = true;
};

}  // namespace tools
