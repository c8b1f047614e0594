#pragma once

namespace engine {
class JsonValue;
}

namespace foundation {

// The place for a listener that follows the program from outside. None belongs to this game.
class TraceListener {
public:
    // With what the platform knows of the program: "app_id", "app_ver", "device_model" and "store_type".
    static void Init(const engine::JsonValue& /*settings*/) {}
};

}  // namespace foundation
