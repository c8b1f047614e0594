#pragma once

#include "engine/core/listeners.h"
#include "engine/core/tasks/task.h"
#include "engine/device/phone_service.h"
#include "engine/device/push_message.h"

#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// The mobile back-end SDK, a service for each of its parts. They fail by throwing.

namespace engine {

enum class DependencyStatus { Available, Disabled, UpdateRequired, Unavailable };
constexpr std::string_view EnumNames(DependencyStatus) {
    return "Available, Disabled, UpdateRequired, Unavailable";
}

// The SDK was asked what it can't do on this phone, or not now.
class SdkInvalidOperation : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

struct SdkApp {
    std::string storageBucket;
};

class MobileSdk : public PhoneService<MobileSdk> {
public:
    // Whether the system's services that the SDK needs are there, or could be fetched.
    virtual Task<DependencyStatus> CheckAndFixDependencies() = 0;
    // Made by the first call.
    virtual const SdkApp& DefaultApp() = 0;
    virtual void DisposeDefaultApp() = 0;
};

enum class ConsentType { AdStorage, AdUserData, AdPersonalization, AnalyticsStorage };
enum class ConsentStatus { Granted, Denied };
constexpr std::string_view EnumNames(ConsentStatus) {
    return "Granted, Denied";
}

using SdkParameter = std::pair<std::string, std::variant<std::string, double>>;
using SdkParameters = std::vector<SdkParameter>;

class SdkAnalytics : public PhoneService<SdkAnalytics> {
public:
    virtual void SetCollectionEnabled(bool enabled) = 0;
    // Types that it doesn't name stay as they are.
    virtual void SetConsent(const std::map<ConsentType, ConsentStatus>& modes) = 0;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetUserProperty(const std::string& key, const std::string& value) = 0;
    virtual void LogEvent(const std::string& name, const SdkParameters& parameters) = 0;
    virtual Task<std::string> GetInstanceId() = 0;
};

// Unlike other services it may call its listeners on any thread.
class SdkMessaging : public PhoneService<SdkMessaging> {
public:
    virtual Subscription OnToken(std::function<void(const std::string&)> listener) = 0;
    // Messages wait for the first listener, so also the one that opened the game reaches it.
    virtual Subscription OnMessage(std::function<void(const PushMessage&)> listener) = 0;
    // While it is on, which the SDK remembers, each run gets its token without asking.
    virtual void SetTokenRegistrationOnInit(bool enabled) = 0;
    virtual Task<std::string> GetToken() = 0;
};

class SdkAuth : public PhoneService<SdkAuth> {
public:
    // The id of who is signed in, also from an earlier run.
    virtual std::optional<std::string> CurrentUser() = 0;
    virtual Task<> SignInAnonymously() = 0;
};

}  // namespace engine
