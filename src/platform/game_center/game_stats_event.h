#pragma once

#include "engine/device/game_services.h"

#include <array>
#include <optional>

namespace platform::game_center {

// Something that the player did, for the store's statistics. Lengths count UTF-16 units.
//
//     Client::RecordGameStatsEvent(GameStatsEvent::Builder("levelWon").AddProperty("moves", 12).Build());
class GameStatsEvent {
public:
    using Value = engine::PlayerEvent::Value;

    static constexpr size_t MaxEventNameLength = 50, MaxPropertyNameLength = 50;
    static constexpr size_t MaxPropertyCount = 20, MaxStringValueLength = 1024;
    static constexpr const char* ProgressUpdateEventName = "progressUpdate";
    static constexpr const char* CurrentProgressPropertyName = "currentProgress";
    static constexpr std::array<std::string_view, 10> ReservedPropertyNames{
        "id", "count", "key", "value", "where", "from", "and", "or", "true", "false"};

    // Warns of the first thing that breaks a limit, and builds nothing then.
    class Builder {
    public:
        explicit Builder(std::string eventName);

        // In place of the value that the name had.
        Builder& AddProperty(const std::string& name, Value value);
        std::optional<GameStatsEvent> Build() const;

    private:
        engine::PlayerEvent event;
        bool hasValidationError = false;
    };

    const std::string& EventName() const { return event.name; }
    const std::map<std::string, Value>& Properties() const { return event.properties; }
    const engine::PlayerEvent& ToPlayerEvent() const { return event; }
    // The limits hold since it was built; this is about what a progress update must carry. Warns why not.
    bool Validate() const;

private:
    explicit GameStatsEvent(engine::PlayerEvent event) : event(std::move(event)) {}

    engine::PlayerEvent event;
};

}  // namespace platform::game_center
