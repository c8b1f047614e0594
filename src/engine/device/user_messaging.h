#pragma once

#include "engine/device/phone_service.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

enum class UserConsentStatus { Unknown, NotRequired, Required, Obtained };
constexpr std::string_view EnumNames(UserConsentStatus) {
    return "Unknown, NotRequired, Required, Obtained";
}

enum class PrivacyOptionsRequirement { Unknown, NotRequired, Required };

// The message of what went wrong, or none.
using FormError = std::optional<std::string>;
using FormCallback = std::function<void(const FormError&)>;

class ConsentForm {
public:
    virtual ~ConsentForm() = default;
    virtual void Show(FormCallback dismissed) = 0;
};

struct ConsentRequestParameters {
    bool tagForUnderAgeOfConsent = false;
};

// The ad network's consent platform. It knows where the law asks for consent, and keeps the answers in the
// SharedPreferences. Each call answers once, maybe before it returns; its forms pause the application.
class UserMessaging : public PhoneService<UserMessaging> {
public:
    using LoadCallback = std::function<void(std::shared_ptr<ConsentForm>, const FormError&)>;

    virtual void Update(ConsentRequestParameters parameters, FormCallback updated) = 0;
    // As of the last update.
    virtual UserConsentStatus Status() const = 0;
    virtual PrivacyOptionsRequirement PrivacyOptions() const = 0;
    virtual bool CanRequestAds() const = 0;

    virtual void LoadForm(LoadCallback loaded) = 0;
    virtual void ShowPrivacyOptionsForm(FormCallback dismissed) = 0;
};

}  // namespace engine
