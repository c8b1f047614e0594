/*
 * Turns bytes into a level on the controller and back. LevelData is the stage between: the record
 * codec handles the level as a whole, while LevelConverter uses the RecordSerializer for the
 * parameters inside it.
 */
#include "board/level/binary/record_serialization_manager.h"

#include "board/level/binary/record_serializer.h"
#include "board/level/convert/level_converter.h"
#include "board/level/recordcodec/record_reader.h"
#include "board/level/recordcodec/record_writer.h"
#include "board/model/controller/game_controller.h"

namespace board::RecordSerializationManager {

foundation::QorviResult<> Load(GameController& controller, std::string_view bytes) {
    const RecordSerializer serializer;
    LevelConverter converter(controller, serializer);
    try {
        // Runs before the bytes are decoded, so even bytes that cannot be read leave the
        // controller changed.
        controller.InitializeBeforeLoad();
        converter.LoadLevel(DecodeRecord<LevelData>(bytes));
        controller.InitializeAfterLoad();
    } catch (const std::exception& error) {
        // Also what a kind says that cannot live with its surroundings.
        return foundation::QorviResult<>::Failure(error.what());
    }
    return {foundation::QorviResultType::Success, converter.LeftOut()};
}

std::string Save(GameController& controller) {
    const RecordSerializer serializer;
    // Nothing is caught here, unlike in Load: exceptions reach the caller.
    LevelData level = LevelConverter(controller, serializer).Save();
    return EncodeRecord(level);
}

}  // namespace board::RecordSerializationManager
