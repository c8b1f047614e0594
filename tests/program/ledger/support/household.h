#pragma once

#include "engine/core/random.h"
#include "support/time_book.h"

#include <array>
#include <deque>
#include <fstream>

namespace program::ledger {

// Two people with two phones, who play at random by turns: on the same and on two accounts, on bad lines,
// with kills at any write. After each step the book is audited against all copies of their games. The same
// seed gives the same run.
//
// With clocks, they mostly gain, lose and wait for what lasts for a time, while their phones' clocks, zones
// and networks change; then a phone that knows the time must show each minute that was promised, and none
// more.
class Household {
public:
    enum class Clocks { Right, Random };

    Household(int seed, std::filesystem::path folder, Clocks clocks = Clocks::Right);

    // False once there is nothing left to write into the book.
    bool Step();
    // The weather clears, and both phones come to rest. Then nothing may be under way any more.
    void ComeToRest();

    // Each with the steps before it.
    const std::vector<std::string>& Faults() const { return faults; }

private:
    struct Question {
        Copy onPhone, inCloud;
    };
    struct Seat {
        Seat(std::string name, const std::filesystem::path& folder, int cleared)
            : phone(name, folder / name, folder / "servers"), cleared(cleared) {}

        Phone phone;
        int cleared;
        std::optional<Copy> copy{};  // none: it died in the middle of something
        std::optional<Question> question{};
        std::string popup{};
        bool isSignedIn = false, isInLevel = false, isLineBad = false;

        // With clocks: how the phone is set, what its next start finds, and the markers that it has.
        std::string clock = "+0h", zone = "UTC";
        std::vector<std::string> weather{};
        std::deque<Json> markers{};
        std::optional<double> guess{};  // its error while it doesn't know the time
    };

    bool OneIn(int chance) { return random.Next(0, chance) == 0; }
    void Act(Seat& seat);
    void SignIn(Seat& seat);
    void EndLevel(Seat& seat);
    void SendGift(Seat& seat);
    void ChangeTheWeather(Seat& seat);
    void Answer(Seat& seat);
    void Decide(const Seat& seat, bool takesCloud);
    void SwitchOn(Seat& seat);
    void Do(Seat& seat, const std::string& note, Json order);
    void Follow(Seat& seat, const Json& sight);
    void Ask(Seat& seat, const Json& sight);
    void Audit();

    void ActByTime(Seat& seat);
    void SetClock(Seat& seat);
    void ChangeTimeService(Seat& seat);
    std::vector<std::string> Settings(const Seat& seat) const;
    // New ones, up to the usual stock.
    Json Markers(Seat& seat);
    void AuditTime(Seat& seat, const Json& sight);
    void FollowGuess(Seat& seat, const Json& lasting);

    void Note(std::string step);
    void Report(const std::string& fault);

    Json Servers(const std::string& service) const;
    std::map<std::string, std::string> Links() const;
    std::optional<Copy> InCloud(const std::string& account) const;

    std::filesystem::path folder;
    std::ofstream diary;  // all steps
    engine::Random random;
    std::array<Seat, 2> seats;
    engine::Moment now;
    Book book;
    Clocks clocks;
    TimeBook times;
    std::deque<std::string> lastSteps;
    std::vector<std::string> faults;
    bool isUsedUp = false;
    int steps = 0;
};

}  // namespace program::ledger
