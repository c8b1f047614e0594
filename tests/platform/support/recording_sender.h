/*
 * Stands in for an analytics service and records what the hub passes on. AddToHub registers a
 * sender and returns it, so the test and the hub share one object. Events pile up in order until
 * Take empties them, while properties keep the last value for each key and are not cleared.
 */
#pragma once

#include "platform/analytics/analytics_helper.h"

#include <memory>
#include <string>
#include <vector>

namespace platform {

// A sender that keeps what the hub gives it.
class RecordingSender : public IAnalyticsSender, public IUserPropertyListener {
public:
    struct Event {
        std::string name;
        EventParameters parameters;
    };

    static std::shared_ptr<RecordingSender> AddToHub(ANALYTICS_TYPE type = ANALYTICS_TYPE::QUIVEL) {
        auto sender = std::make_shared<RecordingSender>(type);
        AnalyticsHelper::AddSender(sender);
        return sender;
    }
    explicit RecordingSender(ANALYTICS_TYPE type) : type(type) {}

    ANALYTICS_TYPE AnalyticsType() const override { return type; }
    // The type passed with the event is ignored; the sender reports the one it was made with.
    int SendLog(const std::string& name, EventParameters parameters, ANALYTICS_TYPE) override {
        events.push_back({name, std::move(parameters)});
        return 0;
    }
    void OnSetUserProperty(const std::string& key, const std::string& value) override {
        properties[key] = value;
    }

    // Each event as its name and values, "Tillward_Buy|bomb|2"; and forgets them.
    std::vector<std::string> Take() {
        std::vector<std::string> lines;
        // The exchange leaves the list empty at once, and the old events live until the loop ends.
        for (const Event& event : std::exchange(events, {})) {
            std::string& line = lines.emplace_back(event.name);
            for (const auto& [key, value] : event.parameters.GetDict())
                line += "|" + value.ToString();
        }
        return lines;
    }

    std::vector<Event> events;
    TextMap properties;

private:
    ANALYTICS_TYPE type;
};

}  // namespace platform
