/*
 * Ties the members of the tutorial records to their JSON keys. The records nest: the storage lists
 * tutorials, a tutorial lists its steps, and a step holds a cell, a list of cells and a list of
 * booster masks, each with a Fields of its own. The strings are the table's format, so renaming
 * one means changing the tables too.
 */
#include "game/play/records/tutorial_data.h"

#include "engine/core/json/json_record.h"

namespace game {

void TutorialCell::Fields(engine::JsonFields& fields) {
    fields("x", x);
    fields("y", y);
}

void TutorialInfoData::BoosterMask::Fields(engine::JsonFields& fields) {
    fields("maskType", maskType);
    fields("boosterType", boosterType);
}

void TutorialInfoData::Fields(engine::JsonFields& fields) {
    fields("description", description);
    fields("textPos", textPos);
    fields("continueTrigger", continueTrigger);
    fields("animType", animType);
    fields("animPosition", animPosition);
    fields("animBoosterType", animBoosterType);
    fields("boardMaskType", boardMaskType);
    fields("boardMaskCoordinates", boardMaskCoordinates);
    fields("boosterMasks", boosterMasks);
    fields("isOnMissionMask", isOnMissionMask);
}

void TutorialData::Fields(engine::JsonFields& fields) {
    fields("levelIndex", levelIndex);
    fields("type", type);
    fields("infoList", infoList);
}

void TutorialDataStorage::Fields(engine::JsonFields& fields) {
    fields("boosterNames", boosterNames);
    fields("tutorialDataList", tutorialDataList);
}

}  // namespace game
