/*
 * Loads a board from JSON text and saves it back, with LevelData as the step between the text and
 * the controller. The level record is read and written here without a converter, while
 * LevelConverter gets a JsonSerializer for the parameters. Load turns exceptions from loading into
 * a failed result; Save lets them pass.
 */
#include "board/level/json/json_serialization_manager.h"

#include "board/level/convert/level_converter.h"
#include "board/level/json/json_archive.h"
#include "board/level/json/json_serializer.h"
#include "board/model/controller/game_controller.h"

namespace board::JsonSerializationManager {

foundation::QorviResult<std::string> Load(GameController& controller, std::string_view text) {
    std::string description;
    const JsonSerializer serializer;
    LevelConverter converter(controller, serializer);
    try {
        // Runs before the text is parsed, so malformed text fails after this call and without
        // InitializeAfterLoad.
        controller.InitializeBeforeLoad();
        const LevelData level = ReadJson<LevelData>(text);
        converter.LoadLevel(level);
        description = level.description.value_or("");
        controller.InitializeAfterLoad();
    } catch (const std::exception& error) {
        // Also what a kind says that cannot live with its surroundings.
        return foundation::QorviResult<>::Failure(error.what());
    }
    return {foundation::QorviResultType::Success, converter.LeftOut(), std::move(description)};
}

std::string Save(GameController& controller, std::optional<std::string> description) {
    const JsonSerializer serializer;
    LevelData level = LevelConverter(controller, serializer).Save();
    level.description = std::move(description);
    return WriteJson(level);
}

}  // namespace board::JsonSerializationManager
