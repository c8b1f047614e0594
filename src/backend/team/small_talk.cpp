/*
 * Holds the fixed lines that made-up teammates can say, in three lists: greetings, replies and
 * talk of no occasion. Each function gives out a view of its own constant table and does nothing
 * else. Which line is said, when and by whom is left to the caller, and no line has a gap to be
 * filled in.
 */
#include "backend/team/small_talk.h"

namespace backend {

// The table is static, so the span and the text it leads to stay valid as long as the program
// runs. As a plain local array it would be gone on return.
std::span<const std::string_view> Greetings() {
    static constexpr std::string_view lines[] = {"Welcome!",
                                                 "Hello and welcome to the team!",
                                                 "Hi there, glad to have you.",
                                                 "A new face! Make yourself at home.",
                                                 "Welcome! Just ask when you need lives.",
                                                 "Yay, one more!",
                                                 "반가워요!",
                                                 "¡Hola! Welcome aboard.",
                                                 "Привет!",
                                                 "Good to see you here."};
    return lines;
}

// The span takes its length from the table, so a line can be added or removed without changing a
// number. A caller should go by size() and not count on ten.
std::span<const std::string_view> Replies() {
    static constexpr std::string_view lines[] = {"Haha, same here.",
                                                 "So true.",
                                                 "Good luck!",
                                                 "You can do it!",
                                                 "Nice!",
                                                 "I was just thinking that.",
                                                 "Tell me about it...",
                                                 "Agreed.",
                                                 "ㅋㅋㅋ",
                                                 "Keep going, it gets better."};
    return lines;
}

// Lines are parted by commas alone. The long one about the coins is written as two literals
// without a comma between them, which the compiler joins into one entry; a comma there would make
// two broken lines of it, and a missing one elsewhere would glue two lines together. In UTF-8 the
// lines in other scripts take more bytes than letters, so the size() of a line is no count of its
// characters.
std::span<const std::string_view> SmallTalk() {
    static constexpr std::string_view lines[] = {
        "Good morning, team!",
        "Thanks for the lives, everyone!",
        "One move short. Again.",
        "Finally beat that level!",
        "Who else is stuck?",
        "Tip: start at the bottom, the rest falls into place.",
        "Two rainbows side by side, what a sight!",
        "Save your boosters for the hard ones.",
        "Three in a row without losing a life!",
        "Off to work, see you tonight.",
        "Just one more level, then bed.",
        "That was five levels ago.",
        "These pastries make me hungry.",
        "Coffee break, so here I am.",
        "A rocket next to a bomb clears half the board.",
        "Anyone in the rush this week?",
        "I won with my very last move!",
        "Out of lives and out of patience.",
        "My daughter beat it for me on her first try.",
        "Happy weekend, all!",
        "Don't forget to send lives!",
        "What a lovely team this is.",
        "Back from holiday. What did I miss?",
        "Playing on the train, sorry if I vanish.",
        "Look for the big groups before you tap.",
        "Hello?",
        "Wow",
        "Good night!",
        "I keep telling myself that I won't spend my coins on five more moves, and then there is one single "
        "cube left and I do it anyway.",
        "It's raining here, perfect for a few levels.",
        "The cat walked over my phone and set off my bomb.",
        "Almost at the next chest.",
        "That streak is gone now. Oh well.",
        "오늘도 화이팅!",
        "하트 고마워요~",
        "おはようございます！",
        "Всем удачи сегодня!",
        "Schönen Abend euch allen!",
        "Bom dia, pessoal!",
        "Merci pour les vies !"};
    return lines;
}

}  // namespace backend
