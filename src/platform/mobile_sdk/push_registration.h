#pragma once

#include "foundation/diagnostics/singleton.h"
#include "platform/mobile_sdk/firebase_initializer.h"

namespace platform {

// FirebaseInitializer's share of push messages: the permission, the token and the messages themselves.
class PushRegistration : public foundation::Singleton<PushRegistration> {
public:
    // At the end of a successful start, unless the game wants to choose the moment of the question.
    void RegisterFirebaseMessagingTokenReceive();
    // False for a store that has no push messages.
    bool Register();
    // Hands the token out, unless that was done today.
    void SendDeviceTokenDaily();
    void StopHearingTokens() { tokens.Cancel(); }

    const std::string& DeviceToken() const { return firebaseDeviceToken; }

    Handlers<void(const std::string& token)> onTokenReceived;
    Handlers<void(const FirebaseMessageArgs&)> onMessageReceived;

private:
    void Subscribe();
    void OnFIRTokenReceived(const std::string& token);
    void OnFIRMessageReceived(const engine::PushMessage& message);
    engine::Task<> HandOutWhenReceived(engine::Task<std::string> request);
    void HandOut(const std::string& token);

    std::string firebaseDeviceToken;
    engine::Subscription tokens, messages;
};

}  // namespace platform
