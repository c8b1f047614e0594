/*
 * Builds tutorial tables in code, one entry for a level and a type. Small helpers join a text with
 * its position, a hand or an arrow, and the masks. None of them names a trigger: the TutorialInfo
 * constructor derives it from the first mask, so the kind of that mask and its number of cells
 * decide how a step ends. Both tables are built on their first use and kept; the second is the
 * first without the carpet's level.
 */
#include "game/meta/tutorials/level/built_in_tutorials.h"

namespace game {
namespace {

using Cells = std::vector<TutorialCell>;

// Shared by the table and by the filter in TutorialDataB, so that the two can't drift apart.
constexpr int carpetLevel = 221;

// Lists the cells row by row from the bottom left: Block(3, 3, 2, 2) gives {3, 3}, {4, 3}, {3, 4}
// and {4, 4}. A width of 0 gives an empty list without dividing by it, since the loop doesn't run.
Cells Block(int left, int bottom, int width, int height) {
    Cells cells;
    for (int index = 0; index < width * height; ++index)
        cells.push_back({left + index % width, bottom + index / width});
    return cells;
}

// The hand begins on the first cell.
TutorialInfo SwapStep(std::string text, TutoAnimType way, Cells cells) {
    // The first cell is copied before the list is moved into the mask below. The list can't be
    // empty, and its order matters: the cell to be dragged goes first.
    const TutorialAnimInfo hand{.animType = way, .cell = cells.front()};
    return {std::move(text),
            TutorialTextPos::BOTTOM_MIDDLE,
            hand,
            {TileMaskInteractableInfo{{std::move(cells)}}}};
}

// Brings a third jewel to two others.
TutorialInfo MatchStep(std::string text) {
    // The hand goes up from {2, 4} to {2, 5}, which completes the row of {2, 5}, {3, 5} and {4,
    // 5}. Four cells make the trigger MATCH.
    return SwapStep(std::move(text), TutoAnimType::HandMoveUp, {{2, 4}, {2, 5}, {3, 5}, {4, 5}});
}

TutorialInfo PairStep(std::string text) {
    // The cells are {3, 4} and {4, 4}, and the hand drags the first onto the second.
    return SwapStep(std::move(text), TutoAnimType::HandMoveRight, Block(3, 4, 2, 1));
}

// The mask's type is a parameter so that a step can show its cells without letting them be tapped;
// tappable is the default.
template <typename Mask = TileMaskInteractableInfo>
TutorialInfo AreaStep(std::string text, Cells cells) {
    // There is no hand here, so a list of exactly one cell would make the step wait for
    // CLICK_CONTINUE instead of MATCH.
    return {std::move(text), TutorialTextPos::TOP_FAR, std::nullopt, {Mask{{std::move(cells)}}}};
}

TutorialInfo GoalStep(std::string text) {
    // The goal panel as first mask makes the trigger CLICK_CONTINUE.
    return {std::move(text), TutorialTextPos::TOP_MIDDLE, std::nullopt, {MissionMaskInfo{}}};
}

// Gives two steps that belong together. The first masks the booster's button, which makes its
// trigger CLICK_BOOSTER; the second has a hand and a single cell, which makes it USE_BOOSTER. A
// second cell in the aim step would turn that into MATCH.
std::vector<TutorialInfo> BoosterSteps(BoosterType booster, std::string choose, std::string aim,
                                       TutorialCell cell,
                                       TutorialTextPos aimPos = TutorialTextPos::TOP_MIDDLE) {
    const TutorialAnimInfo arrow{.animType = TutoAnimType::ArrowMoveDown, .boosterType = booster};
    const TutorialAnimInfo hand{.animType = TutoAnimType::HandClick, .cell = cell};
    return {{std::move(choose), TutorialTextPos::BOTTOM_MIDDLE, arrow, {BoosterActiveMaskInfo{{booster}}}},
            {std::move(aim), aimPos, hand, {TileMaskInteractableInfo{{Cells{cell}}}}}};
}

// Lifts four buttons at once, and the step ends with CLICK_BOOSTER because the first mask is a
// booster's. The order counts: TutorialManager judges a tutorial by its first booster mask, here
// ROCKET.
TutorialInfo StartBoosterStep(std::string text) {
    using enum BoosterType;
    std::vector<MaskInfo> buttons;
    for (const BoosterType booster : {ROCKET, FIRECRACKER, BOMB, RAINBOW})
        buttons.push_back(BoosterActiveMaskInfo{{booster}});
    return {std::move(text), TutorialTextPos::BOTTOM_FAR, std::nullopt, std::move(buttons)};
}

// The levels count from 1 and needn't be sorted, since TutorialManager searches by level and type.
// It takes the first entry that fits, so a pair may stand here once: level 7 appears twice, but as
// PLAY and as READY.
std::vector<Tutorial> MakeMasterTable() {
    using enum BoosterType;
    using enum TutoAnimType;
    using enum Tutorial::Type;
    const std::string keepMatching = "Great job!\nKeep matching to clear the level.";
    const std::string touchLine = "Touch the line you want to remove.";
    // In each swap the first cell is where the hand starts. In the second step of level 1 it goes
    // down from {3, 4} to {3, 3} and completes the row from {1, 3} to {4, 3}.
    return {
        {1,
         PLAY,
         {MatchStep("Match 3 Jewels of the same color."),
          SwapStep("Match 4 of the same Jewels\nand see what happens!", HandMoveDown,
                   {{3, 4}, {1, 3}, {2, 3}, {3, 3}, {4, 3}}),
          MatchStep("Match again\nand watch what it does!"), GoalStep(keepMatching)}},
        {2,
         PLAY,
         {SwapStep("Now, let's make an L shape!", HandMoveRight,
                   {{1, 3}, {2, 3}, {3, 3}, {4, 3}, {2, 4}, {2, 5}}),
          MatchStep("Great! Now use it to see something amazing."),
          SwapStep("Let's make a T shape!", HandMoveDown, {{4, 6}, {3, 5}, {4, 5}, {5, 5}, {4, 4}, {4, 3}}),
          MatchStep("Excellent!\nLet’s Match once more")}},
        {3,
         PLAY,
         {SwapStep("If you match five Jewels,\na Rainbow Jewel will appear.", HandMoveUp,
                   {{3, 3}, {1, 4}, {2, 4}, {3, 4}, {4, 4}, {5, 4}}),
          PairStep("Swapping the Rainbow Jewel \nand the colored Jewel.")}},
        {4, PLAY, {PairStep("Swap Line and Rainbow Jewel\nto make a powerful explosion!")}},
        {5, PLAY, {MatchStep("Match 3 blocks of the same color \non the Tile."), GoalStep(keepMatching)}},
        {6,
         PLAY,
         {SwapStep("Match 4 Jewels in a square shape to \nget a Rocket!", HandMoveLeft,
                   {{5, 4}, {3, 4}, {4, 4}, {3, 5}, {4, 5}}),
          MatchStep("Match again and use a Flying Rocket!")}},
        {7, PLAY,
         BoosterSteps(HAMMER, "Click a Jewel on the board\nafter you click the Hammer.",
                      "You can use \nHammer to smash it!", {4, 3})},
        {8, PLAY, {MatchStep("Make a match next to a Compass \nto break it and clear the way")}},
        {11, PLAY,
         BoosterSteps(HORIZONTAL, "You can remove a horizontal line\nwith the Row Arrow!", touchLine,
                      {0, 4})},
        {12, PLAY, {MatchStep("Make a match next to the Books \nto remove them.")}},
        {14, PLAY,
         BoosterSteps(VERTICAL, "You can remove a vertical line\nwith the Column Arrow! ", touchLine, {4, 0},
                      TutorialTextPos::TOP_FAR)},
        {19, PLAY,
         BoosterSteps(SHUFFLE, "Now Click the Magic Wand.", "Touch the color of jewel \nyou want to remove.",
                      {3, 3})},
        {22, PLAY, {MatchStep("Make a match next to the \nIce block to remove it.")}},
        {10,
         PLAY,
         {PairStep("Well done, now Swap the Rainbow."), PairStep("Look! Let's Combine Special Jewels!")}},
        {31, PLAY, {AreaStep("Bring the Treasure \nto the bottom of the board!", Block(4, 0, 1, 7))}},
        {61,
         PLAY,
         {MatchStep("Match same colored jewels \nwith the Ladybugs to remove it!"),
          GoalStep("Collect Ladybugs \nto clear the level!")}},
        {71, PLAY, {AreaStep("Portals connect to different places on the game board.", Block(0, 3, 9, 2))}},
        {81,
         PLAY,
         {AreaStep("Jewels on the Conveyor Belt move in a set direction with each move.",
                   Block(0, 4, 9, 1))}},
        {101,
         PLAY,
         {AreaStep("Remove the Smoke by matching \nnext to it and don't let it spread!", Block(2, 0, 5, 2))}},
        {121, PLAY, {MatchStep("Make a color match next to the Cage\nand unlock it")}},
        {141, PLAY, {MatchStep("Magic Jewel changes color by \nitself every turn!")}},
        {161, PLAY, {MatchStep("Remove Moving Bomb to stop it before the Jewels burn!")}},
        {201, PLAY, {AreaStep("Match the same color next to \nthe Mystery Pot!", Block(3, 3, 2, 2))}},
        {carpetLevel,
         PLAY,
         {AreaStep("Carpet shrinks if you match around it. Roll it up all the way to remove it!",
                   Block(1, 2, 7, 1))}},
        {241,
         PLAY,
         {AreaStep<TileMaskNotInteractableInfo>(
             "There’s no Smoke on the board.\nBut the Smoke Pot will create Smoke!",
             {{4, 0}, {1, 2}, {1, 4}, {7, 2}, {7, 4}})}},
        {261, PLAY, {AreaStep("Make a match with same color next to\nit to remove it!", Block(3, 2, 3, 2))}},
        {51,
         PLAY,
         {AreaStep("Get perfume and empty the box! \nBy matching Jewels around it.", Block(3, 1, 2, 2))}},
        {41, PLAY, {AreaStep("Match twice next to \nthe Pearl Shell to remove it!", Block(2, 1, 5, 1))}},
        {7, READY, {StartBoosterStep("The booster is unlocked.\nNow try the booster at level start!")}},
    };
}

}  // namespace

const std::vector<Tutorial>& TutorialDataMaster::TutorialsData() {
    // Built on the first call and kept until the program ends, so callers may hold on to the
    // reference.
    static const std::vector<Tutorial> tutorialsData = MakeMasterTable();
    return tutorialsData;
}

const std::vector<Tutorial>& TutorialDataB::TutorialsData() {
    // The lambda lets the entry be removed before the table becomes const.
    static const std::vector<Tutorial> tutorialsData = [] {
        std::vector<Tutorial> table = MakeMasterTable();
        // Removes whatever stands at that level, of either type.
        std::erase_if(table, [](const Tutorial& tutorial) { return tutorial.levelIndex == carpetLevel; });
        return table;
    }();
    return tutorialsData;
}

}  // namespace game
