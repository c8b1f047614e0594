/*
 * Builds statistics events within the header's limits. The builder checks the event name first,
 * then the properties as they are added; the first failure is logged and sets a flag, after which
 * the rest of the chain has no effect and Build returns nothing. Validate is a separate check on a
 * finished event and concerns only the one named progressUpdate.
 */
#include "platform/game_center/game_stats_event.h"

#include "engine/core/encoding/utf8.h"
#include "foundation/diagnostics/qorvi_logger.h"

#include <algorithm>

#include <fmt/format.h>

namespace platform::game_center {
namespace {

using Event = GameStatsEvent;

// Always false.
bool Reject(const std::string& why) {
    foundation::QorviLogger::LogWarning(why);
    return false;
}

// The limit itself is allowed. A character outside the basic plane, such as most emoji, counts as
// two units, so 25 of them fill a limit of 50.
bool IsNameWithin(const std::string& name, size_t limit) {
    return !name.empty() && engine::Utf16Length(name) <= limit;
}

bool ValidateProperty(const std::string& name, const Event::Value& value) {
    if (!IsNameWithin(name, Event::MaxPropertyNameLength))
        return Reject(fmt::format("Property name cannot be empty or exceed {} characters.",
                                  Event::MaxPropertyNameLength));
    // The comparison is exact, so "id" is refused while "Id" passes.
    if (std::ranges::count(Event::ReservedPropertyNames, name) > 0)
        return Reject("Property name is reserved and cannot be used: " + name);
    const auto* const text = std::get_if<std::string>(&value);
    if (text && engine::Utf16Length(*text) > Event::MaxStringValueLength)
        return Reject(
            fmt::format("String property value cannot exceed {} characters", Event::MaxStringValueLength));
    return true;
}

// With 20 properties in place a new name is refused, but a name already there passes, because its
// value is replaced and the count stays at 20.
bool HasRoomFor(const engine::PlayerEvent& event, const std::string& name) {
    if (event.properties.size() < Event::MaxPropertyCount || event.properties.contains(name)) return true;
    return Reject(
        fmt::format("A Game Stats event cannot contain more than {} properties.", Event::MaxPropertyCount));
}

}  // namespace

GameStatsEvent::Builder::Builder(std::string eventName) : event{std::move(eventName)} {
    if (IsNameWithin(event.name, MaxEventNameLength)) return;
    hasValidationError = true;
    Reject(
        fmt::format("Game Stats event builder initialization failed: Event name cannot be empty or exceed {} "
                    "characters. (eventName)",
                    MaxEventNameLength));
}

GameStatsEvent::Builder& GameStatsEvent::Builder::AddProperty(const std::string& name, Value value) {
    // The order matters: once the flag is set neither check runs, so only the first failure is
    // logged. Room is looked at last, for a property that is valid in itself.
    hasValidationError = hasValidationError || !ValidateProperty(name, value) || !HasRoomFor(event, name);
    if (!hasValidationError) event.properties[name] = std::move(value);
    return *this;
}

std::optional<GameStatsEvent> GameStatsEvent::Builder::Build() const {
    if (hasValidationError) return std::nullopt;
    return GameStatsEvent(event);
}

bool GameStatsEvent::Validate() const {
    if (EventName() != ProgressUpdateEventName) return true;
    const auto progress = Properties().find(CurrentProgressPropertyName);
    if (progress == Properties().end())
        return Reject("progressUpdate event must contain a currentProgress property.");
    // Other kinds of value that a property may hold are fine elsewhere but refused for this one.
    // The text of a string isn't looked at here.
    if (std::holds_alternative<int64_t>(progress->second) ||
        std::holds_alternative<std::string>(progress->second))
        return true;
    return Reject("currentProgress must be a long or string value.");
}

}  // namespace platform::game_center
