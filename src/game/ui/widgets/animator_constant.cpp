/*
 * Fills the tables that lead from a number or a key to the name of an animator state. Two helpers
 * build most of them while the program's statics are set up, so the static initializer of another
 * source file must not read them: the order between files isn't fixed.
 */
#include "game/ui/widgets/animator_constant.h"

#include <fmt/format.h>

namespace game {

namespace {

// `last` is included, and numbers are padded to two digits: StatesUpTo(10, "hit") makes 11
// entries, with 7 giving "07hit" and 10 giving "10hit".
AnimatorConstant::NumberedStates StatesUpTo(int last, std::string_view ending) {
    AnimatorConstant::NumberedStates states;
    for (int number = 0; number <= last; ++number)
        states[number] = fmt::format("{:02}{}", number, ending);
    return states;
}

// Key and state are the same text, so a misspelt name is wrong in both.
AnimatorConstant::NamedStates StatesByOwnName(std::initializer_list<const char*> names) {
    AnimatorConstant::NamedStates states;
    for (const char* name : names)
        states[name] = name;
    return states;
}

}  // namespace

const AnimatorConstant::NumberedStates AnimatorConstant::NumDict = StatesUpTo(10, "");
const AnimatorConstant::NumberedStates AnimatorConstant::NumIdleDict = StatesUpTo(9, "_idle");
const AnimatorConstant::NumberedStates AnimatorConstant::NumOnDict = StatesUpTo(9, "_on");
const AnimatorConstant::NumberedStates AnimatorConstant::NumHitDict = StatesUpTo(10, "hit");

const AnimatorConstant::NamedStates AnimatorConstant::TutorialDict =
    StatesByOwnName({"ArrowMoveDown", "ArrowMoveUp", "ArrowMoveLeft", "ArrowMoveRight", "HandClick",
                     "HandMoveUp", "HandMoveDown", "HandMoveLeft", "HandMoveRight", "StopAnimation"});
// Written out by hand, since the keys lack the leading zero of the states: "1-2" gives "01-2".
const AnimatorConstant::NamedStates AnimatorConstant::ContinueDepth{
    {"1-1", "01-1"}, {"1-2", "01-2"}, {"2", "02"}, {"3", "03"}};
const AnimatorConstant::NamedStates AnimatorConstant::PicnicBasketDict =
    StatesByOwnName({"00to01", "01to02", "02to03", "01to00", "02to00", "03to00"});
const AnimatorConstant::NamedStates AnimatorConstant::ZedoZarizDict =
    StatesByOwnName({"00_cake", "00_idle_cake", "01_cake", "01_idle_cake", "02_cake", "02_idle_cake",
                     "03_cake", "03_idle_cake"});

}  // namespace game
