#pragma once

#include "engine/core/json/json_record.h"
#include "platform/analytics/event_value.h"

#include <optional>
#include <string>

namespace platform {

class IAnalyticsSender;

// What travels with an event: named values in the order in which they came, and unnamed ones that each sender
// names in its own way.
class EventParameters {
public:
    struct Data {
        ValueMap dict;
        std::optional<EventValues> array = EventValues();

        void Fields(engine::JsonFields& fields);
    };

    EventParameters() = default;
    explicit EventParameters(Data data) : data(std::move(data)) {}

    // "v1", "v2" ... with the values' texts, which are the same on every device.
    static EventParameters CreateDictFromValues(const EventValues& values);
    static EventParameters CreateFromStringDict(const TextMap& paramDict);
    // A flat object, or the JSON of Data. Anything else is logged and gives nothing.
    static std::optional<EventParameters> FromJson(std::string_view json);

    const Data& GetData() const { return data; }
    const ValueMap& GetDict() const { return data.dict; }
    // In the device's culture; empty when there is none.
    std::string GetString(std::string_view key) const;
    TextMap ToStringDictionary() const;

    // A key that is there already is an error: its value stays, and AddDict ends at it.
    EventParameters& Add(const std::string& key, EventValue value);
    EventParameters& AddDict(const ValueMap& dict);
    EventParameters& AddDict(const TextMap& dict);
    EventParameters& Remove(std::string_view key);
    EventParameters& SetValues(std::optional<EventValues> values);
    // The event's own values win.
    void AddUserProperties(const TextMap& userPropertyDict);
    // Also makes an empty text of a value that is none. Of two keys that come out the same, the one that was
    // clean, or else the first, stays.
    void SafeDictToAlphaNumericOrUnderscore();

    EventParameters Clone() const { return *this; }
    // A copy in which the sender has named the unnamed values.
    EventParameters Build(const IAnalyticsSender& sender) const;

    // Of the named values.
    std::string ToJson() const;
    // The named values as the members of a record. Nothing when they don't fit, which is logged.
    template <typename T>
    std::optional<T> DeserializeFromDict() const {
        try {
            return engine::FromJson<T>(engine::ToJson(data.dict));
        } catch (const engine::JsonError& error) {
            LogUnfit(error);
            return std::nullopt;
        }
    }

private:
    bool TryAdd(const std::string& key, EventValue value);
    static void LogUnfit(const engine::JsonError& error);

    Data data;
};

}  // namespace platform
