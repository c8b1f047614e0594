#pragma once

#include "engine/core/date_time.h"
#include "platform/analytics/action_events/action_event_config.h"
#include "platform/analytics/analytics_constants.h"

#include <optional>
#include <string>
#include <vector>

namespace platform {

// How long an event counts: INST for its TimeLimit from the install, D7 and D10 for that many days from the
// midnight before it, the others for ever. A DAILY one begins at 0 each day.
enum class ActionEventType { INST, DAILY, D7, D10, LT };
// Whose code is meant to feed it.
enum class CallResponsibility { PLATFORM, STUDIO };

// What a rise of the value sends to all senders. With a threshold, the name is the key, "_" and that.
enum class SendRule {
    Plain,                // the bare key
    Interpolation,        // each threshold that it has passed
    FitToAllowedPostfix,  // the highest of them
    Exact,                // the one that it has hit
};

struct ActionEventRules {
    std::string key;
    ActionEventType type = ActionEventType::LT;
    CallResponsibility responsibility = CallResponsibility::PLATFORM;
    SendRule sendRule = SendRule::Interpolation;
    // Each rise also sends the bare key with the new value, though not to the attribution.
    bool useSendWithOnChangeValue = true;
    std::vector<int> allowedPostfixes = {};  // ascending
    std::string description = {};
    engine::TimeSpan timeLimit = std::chrono::days(1);
};

// A stored count that only grows, and is reported when it reaches thresholds, each once per install. Main
// thread only.
class ActionEventBase {
public:
    static constexpr ANALYTICS_TYPE AnalyticsType = ANALYTICS_TYPE::ALL;
    static constexpr ANALYTICS_TYPE AnalyticsTypeWithOnChange = AnalyticsConstants::DEFAULT_ANALYTICS_TYPE;
    using ValueHandlers = Handlers<void(const std::string& key, int value)>;

    explicit ActionEventBase(ActionEventRules rules) : rules(std::move(rules)) {}
    virtual ~ActionEventBase() = default;

    const ActionEventRules& Rules() const { return rules; }
    const std::string& Key() const { return rules.key; }
    bool UsePostfix() const { return rules.sendRule != SendRule::Plain; }
    int FirstPostfixValue() const {
        return rules.allowedPostfixes.empty() ? 0 : rules.allowedPostfixes.front();
    }
    const std::optional<ActionEventConfig>& Config() const { return config; }
    void SetConfig(ActionEventConfig newConfig) { config = std::move(newConfig); }

    // Once a run, when all events are registered.
    virtual void Start() {}
    int Value() const;
    // Unless it is no higher. All that it stores is one write.
    void SetValue(int value);
    // To 0. What was sent stays sent.
    void Reset();

    // The last threshold that was sent, and its place among them: -1 before the first.
    int SendValue() const;
    int SentIndex() const;
    std::string CurrentEventName() const;
    bool IsTimeout() const;
    bool IsSendable() const;

    static engine::TimeSpan SinceInstallTime();
    static engine::TimeSpan SinceInstallDate();

    ValueHandlers OnChangeValue, OnResetValue, OnSendEvent;

protected:
    void SetSentIndex(int index);
    // How many thresholds are at or below the value.
    int CountReached(int value) const;

private:
    void CheckAndSend();
    void SendWithAllowedPostfix(int index);
    void Send(const std::string& logHeading);

    ActionEventRules rules;
    std::optional<ActionEventConfig> config;
};

// Is sent once, if the event that it watches reaches a boundary within a day of the install. The boundary is
// that of its configuration, or else the other's first threshold.
class ActionEventCV30Base : public ActionEventBase {
public:
    ActionEventCV30Base(std::string key, std::string relatedEventKey);

    const std::string& RelatedEventKey() const { return relatedEventKey; }
    void Start() override;

private:
    void SetRelatedEvent();
    void OnChangeRelatedEvent(int value);
    int BoundaryForSend() const;

    std::string relatedEventKey;
    ActionEventBase* relatedEvent = nullptr;
    engine::Subscription watching;
};

// The local midnight that began the day of the install.
engine::DateTime InstallDate();

}  // namespace platform
