#pragma once

#include "engine/core/random.h"
#include "support/point_book.h"
#include "support/time_book.h"

#include <array>
#include <deque>
#include <fstream>

namespace program::ledger {

// What an evening has beyond the usual.
struct Evening {
    // They mostly gain, lose and wait for what lasts for a time, while their phones' clocks, zones and
    // networks change; then a phone that knows the time must show each minute that was promised, and none
    // more.
    bool hasClocks = false;
    // On slow lines they press what they see the moment they see it. Nobody may have to choose between two
    // games because of that.
    bool isHurried = false;
    // A phone gets the backup of the other, or its own.
    bool hasBackups = false;
    // The servers forget an hour or more.
    bool hasSetBacks = false;
};

// Two people with two phones, who play at random by turns: on the same and on two accounts, on bad lines,
// with kills at any write. After each step the books are audited against all copies of their games, and what
// a phone says against what is true. The same seed gives the same run.
class Household {
public:
    Household(int seed, std::filesystem::path folder, Evening evening = {});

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
        std::optional<Copy> lastCopy{};
        std::optional<Question> question{};
        // Of two accounts' games, until that one is here.
        bool takesOtherAccounts = false;
        std::optional<Copy> keptOver{};  // the cloud's, which he has given up, while it is there
        std::string popup{};
        engine::Moment seenAt;
        std::string deviceId{};
        int waitingWins = 0;
        // Of a backup without keys, until its game is back in its account.
        WaitingWins broughtWins{};
        // The cloud's copy when he took up a phone that had nothing new.
        std::optional<Copy> takenUpWith{};
        std::string weather = "none";
        bool isSignedIn = false, isInLevel = false, hasServices = false;
        bool isLinked = false;  // as far as the phone knows; also after a sign-out
        bool awaitsAccount = false;
        bool isSettled = false;  // its copy and the cloud's are known to be one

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
    using PastClouds = std::map<std::string, std::deque<PastCopy>>;  // by account
    struct Backup {
        std::filesystem::path folder;
        Copy copy;
        std::string phone;
        WaitingWins waitingWins;
    };
    struct FormerServers {
        std::filesystem::path folder;
        engine::Moment time;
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
    void GainMinutes(Seat& seat);
    void LeaveMessage(Seat& seat);
    void ChangeTheWeather(Seat& seat);
    void SetWeather(Seat& seat, const std::string& fault);
    void DieSoon(Seat& seat);
    void SwitchOn(Seat& seat);
    void Start(Seat& seat);
    void Do(Seat& seat, const std::string& note, Json order);
    // As many as it may bring: nobody hears of them if the phone dies.
    static int MostWins(const Json& order);
    void Do(Seat& seat, const char* deed) { Do(seat, deed, {{"do", deed}}); }

    // -- the question
    void Answer(Seat& seat);
    void Decide(Seat& seat);
    void Ask(Seat& seat, const Json& sight);
    std::optional<Copy> CloudAsShown(const Seat& seat, const std::string& account,
                                     const std::vector<std::string>& texts) const;

    // -- what is seen
    void Follow(Seat& seat, const Json& sight);
    void NoteGifts(const Json& sight);
    void CheckSentences(const Seat& seat, const std::vector<std::string>& texts, engine::Moment lastSeenAt);
    void RememberClouds();
    // None while a phone may hold anything.
    std::optional<std::vector<Copy>> AllCopies() const;
    void Audit();

    // -- a hurried evening
    void Hurry(Seat& seat);
    // The phone has nothing that the cloud lacks or has given up, and may get a newer game.
    bool WaitsForNewest(const Seat& seat);
    void CheckHaste(const Seat& seat);

    // -- backups, and servers that are set back
    void UseBackup(Seat& seat);
    void KeepBackup(Seat& seat);
    void RestoreBackup(Seat& seat);
    // Where its own is unknown to it or to the service, its game goes on in a new one.
    void FollowNewAccount(Seat& seat, const Copy& former);
    bool IsLinked(const std::string& account) const;
    // A sign-in may lead back to the account that the game has come from, or that has all of it.
    void FollowLink(Seat& seat, const Copy& former);
    void KeepServers();
    void SetServersBack(Seat& seat);
    // Whoever first writes to a copy that was set back, decides for the other phone too.
    void FollowFirstWriters();

    // -- an evening with clocks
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
    PastClouds pastClouds, forgottenClouds;     // since the servers were set back, and before
    std::optional<Backup> backup;
    std::deque<FormerServers> formerServers;
    // By an account that was made for a game without one: all in which that has been before.
    std::map<std::string, std::set<std::string>> formerAccounts;
    std::map<std::string, std::string> setBackClouds;  // by account, with their times
    Evening evening;
    PointBook points;
    TimeBook times;
    bool hasMarkers = true;
    std::deque<std::string> lastSteps;
    std::vector<std::string> faults;
    int steps = 0;
};

}  // namespace program::ledger
