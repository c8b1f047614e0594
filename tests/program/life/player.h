#pragma once

#include "engine/core/date_time.h"
#include "life/diary.h"
#include "program/program.h"

#include <deque>
#include <optional>

namespace program::life {

// Somebody with the player's program in his hand. He answers whatever it shows by habit, unless he has made
// up his mind otherwise. A screen on which he gets no further is a DriveError.
class Player {
public:
    static constexpr const char* name = "Marta";
    // As an answer: a tap where no button is.
    static constexpr const char* anywhere = "(anywhere)";
    // In coins: of a refill of lives, and of the first five moves.
    static constexpr int SmallPrice = 900;

    enum class Effort {
        Goals,     // what the solver finds best for the goals at hand
        Merges,    // what the game would hint at
        Careless,  // what the solver finds worst
        Average,   // mostly what the solver finds best, after a moment's thought; plays on when nearly won
    };

    explicit Player(Diary& diary) : diary(diary) {}

    void SwitchOn(const Options& options);
    void SwitchOff();
    bool IsOn() const { return program.has_value(); }
    Driver& Hand() { return *hand; }
    Program& Running() { return *program; }

    // The next time that the screen offers this button, he presses it.
    void Intend(const std::string& screen, std::string button);
    void SetEffort(Effort next) { effort = next; }

    // Answers and plays until that page, popup or screen of the phone waits for him.
    void Reach(std::string_view screen);
    // The same until the home has nothing more to show, and he has done all that he intended.
    void GoHome();
    // As soon as it is there; he then waits for what it brings.
    void Press(std::string_view button);
    void Write(std::string_view field, std::string_view text);
    bool Sees(std::string_view button);
    void Expect(bool holds, std::string_view what) { diary.Expect(holds, what); }
    void Note(const std::string& screen) { diary.See(*hand, screen, hand->Look()); }

private:
    Sight Glance();
    void GoOnUntil(const std::function<bool(const Sight&)>& isThere, std::string_view goal);
    void Answer(const std::string& screen, const Sight& sight);
    bool Try(const std::string& screen, const Sight& sight, std::string_view button);
    void Play(const Sight& sight);

    Diary& diary;
    std::optional<Program> program;
    std::optional<Driver> hand;
    std::map<std::string, std::deque<std::string>> intentions;
    Effort effort = Effort::Merges;
};

}  // namespace program::life
