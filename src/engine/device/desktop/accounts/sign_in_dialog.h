#pragma once

#include "engine/core/tasks/task.h"

#include <array>
#include <string>

namespace engine {

class Preferences;
class SystemScreens;

struct MadeUpPerson {
    std::string PictureUrl() const { return "https://pictures.example.com/" + std::string(id) + ".png"; }

    const char *id, *name, *email;
};

// Each is a friend of the others, and the same on every phone.
inline constexpr std::array<MadeUpPerson, 3> madeUpPeople{{{"1001", "Anna Baker", "anna@example.com"},
                                                           {"1002", "Ben Miller", "ben@example.com"},
                                                           {"1003", "Chloe Sweet", "chloe@example.com"}}};

// Where a tester chooses who signs in to a network, or how that goes wrong. It remembers who is signed in.
class SignInDialog {
public:
    enum class Answer { Yes, Cancel, None };

    SignInDialog(SystemScreens& screens, Preferences& storage, std::string network)
        : screens(screens), storage(storage), network(std::move(network)) {}

    Task<Answer> Ask();
    // As a tap on the first person. False unless the dialog is in front.
    bool ChooseFirstPerson();
    // None while nobody is.
    const MadeUpPerson* SignedIn() const;
    void SignOut();

    // From the return to the game until a late answer, which is the first person's.
    double lateSeconds = 5;

private:
    std::string ScreenName() const { return network + "SignIn"; }
    std::string StorageKey() const { return "signed in to " + network; }

    SystemScreens& screens;
    Preferences& storage;
    std::string network;
};

}  // namespace engine
