#pragma once

#include "engine/core/random.h"
#include "support/servers.h"
#include "support/time_book.h"

#include <array>
#include <deque>
#include <fstream>

namespace program::ledger {

// Two people with two phones, who play at random by turns: on the same and on two accounts, on bad lines,
// with kills at any write. After each step the book is audited against all copies of their games, and what a
// phone says against what is true. The same seed gives the same run.
//
// With clocks, they mostly gain, lose and wait for what lasts for a time, while their phones' clocks, zones
// and networks change; then a phone that knows the time must show each minute that was promised, and none
// more.
class Household {
public:
    enum class Clocks { Right, Random };

    Household(int seed, std::filesystem::path folder, Clocks clocks = Clocks::Right);

    void Step();
    // The weather clears, and both phones come to rest. Then nothing may be under way any more.
    void ComeToRest();

    // Each with the steps before it.
    const std::vector<std::string>& Faults() const { return faults; }

private:
    struct Question {
        Copy onPhone, inCloud;
        bool isCloudSure = false;          // or it may have been an earlier one with the same numbers
        std::optional<bool> takesCloud{};  // picked, but not yet confirmed
    };
    struct Seat {
        Seat(std::string name, const std::filesystem::path& folder, int cleared)
            : phone(name, folder / name, folder / "servers"), cleared(cleared) {}

        Phone phone;
        int cleared;
        std::optional<Copy> copy{};  // none: it died in the middle of something
        std::optional<Question> question{};
        std::optional<Copy> keptOver{};  // the cloud's, which he has given up, while it is there
        std::string popup{};
        engine::Moment seenAt;
        std::string weather = "none";
        bool isSignedIn = false, isInLevel = false;

        // How the phone is set, for its next start.
        std::string clock = "+0h", zone = "UTC";
        bool isOffline = false;
        // With clocks: the markers that it has, what it last showed, and the error of its guess while it
        // doesn't know the time.
        std::deque<Json> markers{};
        Json lasting{};
        std::optional<double> guess{};
    };
    struct PastCopy {
        engine::Moment since, until;
        Copy copy;
    };

    bool OneIn(int chance) { return random.Next(0, chance) == 0; }
    template <size_t count>
    auto AnyOf(const auto(&list)[count]) {
        return list[random.Next(0, count)];
    }

    void Act(Seat& seat);
    void Gain(Seat& seat, const char* what, const char* deed);
    void BuyPass(Seat& seat);
    void WinRace(Seat& seat);
    void SignIn(Seat& seat);
    void EndLevel(Seat& seat);
    void SendGift(Seat& seat);
    void LeaveMessage(Seat& seat);
    void ChangeTheWeather(Seat& seat);
    void SetWeather(Seat& seat, const std::string& fault);
    void DieSoon(Seat& seat);
    void SwitchOn(Seat& seat);
    void Do(Seat& seat, const std::string& note, Json order);
    void Do(Seat& seat, const char* deed) { Do(seat, deed, {{"do", deed}}); }

    // -- the question
    void Answer(Seat& seat);
    void Decide(Seat& seat);
    void Ask(Seat& seat, const Json& sight);
    std::optional<Copy> CloudAsShown(const Seat& seat, const std::string& account,
                                     const std::vector<std::string>& texts) const;

    // -- what is seen
    void Follow(Seat& seat, const Json& sight);
    void CheckSentences(const Seat& seat, const std::vector<std::string>& texts);
    void RememberClouds();
    // None while a phone may hold anything.
    std::optional<std::vector<Copy>> AllCopies() const;
    void Audit();

    void ActByTime(Seat& seat);
    void SetClock(Seat& seat);
    void ChangeTimeService(Seat& seat);
    std::vector<std::string> Settings(const Seat& seat) const;
    // New ones, up to the usual stock.
    Json Markers(Seat& seat);
    void AuditTime(Seat& seat, const Json& sight);
    void FollowGuess(Seat& seat, const Json& lasting);
    // Each day brings a daily gift.
    void AuditGiftAtRest(Seat& seat);

    void Note(std::string step);
    void Report(const std::string& fault);

    std::filesystem::path folder;
    std::ofstream diary;  // all steps
    engine::Random random;
    Servers servers;
    std::array<Seat, 2> seats;
    engine::Moment now;
    Book book;
    std::map<std::string, std::string> prizes;  // each account's latest entry
    std::map<std::string, std::deque<PastCopy>> pastClouds;
    Clocks clocks;
    TimeBook times;
    bool hasMarkers = true;
    std::deque<std::string> lastSteps;
    std::vector<std::string> faults;
    int steps = 0;
};

}  // namespace program::ledger
