#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class JsonFields;
}

// The records of a tutorial table. In its JSON the enumerations are numbers, and a cell is {"x": 3, "y": 4}.

namespace game {

enum class TutorialTextPos {
    MIDDLE,
    TOP_FAR,
    TOP_MIDDLE,
    TOP_CLOSE,
    BOTTOM_FAR,
    BOTTOM_MIDDLE,
    BOTTOM_CLOSE
};
// What ends a step.
enum class TutorialTrigger {
    CLICK_CONTINUE,
    SWAP,
    MATCH = SWAP,  // a move, of whatever kind the game's are
    USE_BOOSTER,
    CLICK_BOOSTER,
    SWITCH_READY,
    CLICK_SKIP
};
enum class TutoAnimType {
    HandMoveUp,
    HandMoveDown,
    HandMoveLeft,
    HandMoveRight,
    HandClick,
    ArrowMoveUp,
    ArrowMoveDown,
    None
};
constexpr std::string_view EnumNames(TutoAnimType) {
    return "HandMoveUp, HandMoveDown, HandMoveLeft, HandMoveRight, HandClick, ArrowMoveUp, ArrowMoveDown, "
           "None";
}
// What a mask lifts above the dimming may be tapped, or only seen.
enum class MaskType { None, Interactable, NotInteractable };

struct TutorialCell {
    void Fields(engine::JsonFields& fields);
    bool operator==(const TutorialCell&) const = default;

    int x = 0, y = 0;
};

// One step.
struct TutorialInfoData {
    struct BoosterMask {
        void Fields(engine::JsonFields& fields);

        MaskType maskType = MaskType::None;
        int boosterType = 0;
    };

    void Fields(engine::JsonFields& fields);

    std::string description;
    TutorialTextPos textPos = TutorialTextPos::MIDDLE;
    TutorialTrigger continueTrigger = TutorialTrigger::CLICK_CONTINUE;
    TutoAnimType animType = TutoAnimType::HandMoveUp;
    TutorialCell animPosition;
    int animBoosterType = 0;  // unless 0, the animation plays on that booster's button and not on the cell
    MaskType boardMaskType = MaskType::None;
    std::vector<TutorialCell> boardMaskCoordinates;  // none stands for the cells of the special pieces
    std::vector<BoosterMask> boosterMasks;
    bool isOnMissionMask = false;
};

struct TutorialData {
    enum class Type { READY, PLAY };

    void Fields(engine::JsonFields& fields);

    int levelIndex = 0;
    Type type = Type::READY;
    std::vector<TutorialInfoData> infoList;
};

// A whole table: one tutorial at most for each level and type.
struct TutorialDataStorage {
    void Fields(engine::JsonFields& fields);

    std::vector<std::string> boosterNames;  // for the tutorial editor
    std::vector<TutorialData> tutorialDataList;
};

}  // namespace game
