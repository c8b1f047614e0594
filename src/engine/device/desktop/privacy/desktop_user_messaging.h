#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/user_messaging.h"

namespace engine {

class DesktopSharedPreferences;
class SystemScreens;

// Asks for consent in Europe, offers privacy options in the United States, and neither to a child. Whatever
// needs no screen it answers inside the call.
class DesktopUserMessaging final : public UserMessaging, public StandIn {
public:
    DesktopUserMessaging(SystemScreens& screens, DesktopSharedPreferences& shared)
        : screens(screens), shared(shared) {}

    void Update(ConsentRequestParameters parameters, FormCallback updated) override;
    UserConsentStatus Status() const override;
    PrivacyOptionsRequirement PrivacyOptions() const override;
    bool CanRequestAds() const override;
    void LoadForm(LoadCallback loaded) override;
    void ShowPrivacyOptionsForm(FormCallback dismissed) override;

private:
    class Form;
    enum class Region { Unknown, Europe, UnitedStates, Elsewhere };

    // False when the call has met a fault, which the callback has heard of unless it is silence.
    bool Passes(const std::string& call, const FormCallback& callback);
    void ShowForm(const FormCallback& dismissed);
    void StoreAnswer(char bit);

    SystemScreens& screens;
    DesktopSharedPreferences& shared;
    Region region = Region::Unknown;
};

}  // namespace engine
