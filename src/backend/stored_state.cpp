#include "backend/stored_state.h"

#include "engine/core/files.h"

#include <stdexcept>

#include <nlohmann/json.hpp>

namespace backend {

StoredState::StoredState(std::filesystem::path file)
    : file(std::move(file)), value(std::make_unique<Json>(Json::object())) {}

StoredState::~StoredState() = default;

void StoredState::SetInitial(const Json& initial) {
    *value = initial;
}

Json& StoredState::Get() {
    if (!isInUse && !file.empty() && std::filesystem::exists(file)) Load();
    isInUse = true;
    return *value;
}

void StoredState::Load() {
    std::optional<std::string> text = engine::ReadFile(file);
    if (!text) throw std::runtime_error(file.string() + " can't be read");
    if (!text->empty() && *text == savedText) return;
    try {
        Json loaded = Json::parse(*text);
        if (!loaded.is_object()) throw std::runtime_error(file.string() + " holds no JSON object");
        *value = std::move(loaded);
    } catch (const Json::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
    savedText = std::move(*text);
}

void StoredState::Save() {
    if (!std::exchange(isInUse, false) || file.empty()) return;
    std::string text = value->dump(2, ' ', false, Json::error_handler_t::replace) + "\n";
    if (text == savedText) return;
    if (const std::error_code error = engine::ReplaceFile(file, text))
        throw std::runtime_error(file.string() + ": " + error.message());
    savedText = std::move(text);
}

}  // namespace backend
