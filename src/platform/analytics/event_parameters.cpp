/*
 * Keeps an event's parameters, the named in dict and the unnamed in array, and merges, cleans and
 * converts them. Add, both forms of AddDict and the cleaning of keys go through TryAdd, which
 * keeps the value that came first, so the order of calls decides which one wins. Build works on a
 * copy in which a sender names the unnamed values, and the original can be built again for another
 * sender.
 */
#include "platform/analytics/event_parameters.h"

#include "foundation/diagnostics/assertion.h"
#include "foundation/diagnostics/qorvi_logger.h"
#include "foundation/extensions/format.h"
#include "platform/analytics/analytics_sender.h"
#include "platform/analytics/analytics_utils.h"
#include "platform/http/json_validator.h"

namespace platform {

using foundation::Format;
using foundation::QorviLogger;

// FromJson tells the two forms of JSON apart by the name "dict", so it has to stay the same in
// both places.
void EventParameters::Data::Fields(engine::JsonFields& fields) {
    fields("dict", dict);
    fields("array", array);
}

EventParameters EventParameters::CreateDictFromValues(const EventValues& values) {
    EventParameters named;
    for (size_t i = 0; i < values.size(); ++i)
        named.data.dict[Format("v{0}", i + 1)] = values[i].ToString();
    return named;
}

EventParameters EventParameters::CreateFromStringDict(const TextMap& paramDict) {
    return EventParameters().AddDict(paramDict);
}

std::optional<EventParameters> EventParameters::FromJson(std::string_view json) {
    if (!JsonValidator::Validate(json)) {
        // Only the size is logged, not the text that was refused.
        QorviLogger::LogWarning(
            Format("EventParameters FromJson JSON validation Failed ({0} bytes)", json.size()));
        return std::nullopt;
    }
    try {
        const auto object = engine::JsonValue::Parse(json);
        // {"dict":{"a":1}} is read as Data, while {"a":1} is taken whole as the named values. A
        // flat object therefore can't have a parameter called "dict".
        if (object.Find("dict")) return EventParameters(engine::FromJson<Data>(object));
        // The array isn't named here and so keeps its default, an empty list rather than none.
        return EventParameters(Data{.dict = engine::FromJson<ValueMap>(object)});
    } catch (const engine::JsonError& error) {
        QorviLogger::LogWarning(std::string("EventParameters FromJson Failed ") + error.what());
        return std::nullopt;
    }
}

// A missing key and an empty value give the same text, so this can't tell whether a parameter
// exists.
std::string EventParameters::GetString(std::string_view key) const {
    const auto found = data.dict.find(key);
    return found == data.dict.end() ? "" : found->second.ToString(Culture::Device);
}

TextMap EventParameters::ToStringDictionary() const {
    TextMap texts;
    for (const auto& [key, value] : data.dict) {
        // The result isn't used: a null value is reported and still gets its entry.
        foundation::Assertion::Check(!value.IsNull(),
                                     "EventParameters.ToStringDictionary param.Value is null");
        texts[key] = value.ToString(Culture::Device);
    }
    return texts;
}

bool EventParameters::TryAdd(const std::string& key, EventValue value) {
    if (data.dict.contains(key)) {
        QorviLogger::LogError("EventParameters.Add: there is a parameter " + key + " already");
        return false;
    }
    data.dict[key] = std::move(value);
    return true;
}

EventParameters& EventParameters::Add(const std::string& key, EventValue value) {
    TryAdd(key, std::move(value));
    return *this;
}

EventParameters& EventParameters::AddDict(const ValueMap& dict) {
    for (const auto& [key, value] : dict) {
        // What was added before the clash stays. If "b" exists already, adding "a", "b" and "c"
        // leaves the new "a" in, but neither the new "b" nor "c".
        if (!TryAdd(key, value)) break;
    }
    return *this;
}

EventParameters& EventParameters::AddDict(const TextMap& dict) {
    ValueMap values;
    for (const auto& [key, text] : dict)
        values[key] = text;
    return AddDict(values);
}

EventParameters& EventParameters::Remove(std::string_view key) {
    data.dict.erase(key);
    return *this;
}

// None and an empty list differ: with none, Build doesn't ask the sender for names at all.
EventParameters& EventParameters::SetValues(std::optional<EventValues> values) {
    data.array = std::move(values);
    return *this;
}

void EventParameters::AddUserProperties(const TextMap& userPropertyDict) {
    // Unlike AddDict, this goes on after a key that exists, so one clash doesn't cost the
    // remaining properties.
    for (const auto& [key, value] : userPropertyDict) {
        if (data.dict.contains(key)) {
            QorviLogger::LogWarning("UserProperty Key " + key +
                                    "가 이미 존재합니다. 기존에 값을 유지합니다.");
        } else {
            data.dict[key] = value;
        }
    }
}

void EventParameters::SafeDictToAlphaNumericOrUnderscore() {
    // The old entries are set aside whole, so the lookup below sees all original keys while the
    // dict is filled anew in the same order.
    const ValueMap entries = std::exchange(data.dict, {});
    for (const auto& [key, value] : entries) {
        const std::string clean = AnalyticsUtils::Convert2AlphanumericOrUnderscore(key);
        // If "a-b" comes out as "a_b" and there is an "a_b" too, "a-b" is left out even when it
        // came first. Without this check TryAdd would keep whichever came first.
        if (clean != key && entries.contains(clean)) {
            QorviLogger::LogError("EventParameters: " + key + " is left out, for there is a parameter " +
                                  clean);
            continue;
        }
        // When neither of two clashing keys was clean, TryAdd keeps the first and logs the second.
        // Null becomes an empty text, so ToStringDictionary finds no null afterwards.
        TryAdd(clean, value.IsNull() ? EventValue("") : value);
    }
}

EventParameters EventParameters::Build(const IAnalyticsSender& sender) const {
    EventParameters built = Clone();
    // The event's named values are in already, so a name from the sender that clashes loses and
    // ends the merge. The list is emptied afterwards, or building the result again would name the
    // same values twice.
    if (data.array)
        built.AddDict(sender.MakeParamsFromValues(*data.array).GetDict()).SetValues(EventValues());
    QorviLogger::Log(Format("EventParameters Build. sender: {0}, value:{1}",
                            engine::EnumName(sender.AnalyticsType()),
                            AnalyticsUtils::KeysOf(built.data.dict)));
    return built;
}

// Writes the flat form, which FromJson reads as named values; the unnamed ones are not in it.
std::string EventParameters::ToJson() const {
    return engine::ToJsonText(data.dict);
}

// Stands here and not in the template that calls it, so the header needs no logger.
void EventParameters::LogUnfit(const engine::JsonError& error) {
    QorviLogger::Log(Format("EventParameters DeserializeFromDict Failed {0}", error.what()));
}

}  // namespace platform
