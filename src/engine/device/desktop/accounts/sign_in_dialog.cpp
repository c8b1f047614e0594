/*
 * Shows a sheet of people and mishaps and turns the pressed item into an Answer. Each item
 * completes the source that Ask waits for; Ask then stores the chosen person's id in the
 * preferences, where SignedIn looks it up anew at each call.
 */
#include "engine/device/desktop/accounts/sign_in_dialog.h"

#include "engine/core/frame_loop.h"
#include "engine/core/preferences.h"
#include "engine/core/tasks/completion_source.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/device/device.h"

#include <algorithm>

#include <fmt/format.h>

namespace engine {

Task<SignInDialog::Answer> SignInDialog::Ask() {
    struct Choice {
        Answer answer;
        const MadeUpPerson* person = nullptr;
        double delay = 0;
    };
    const CompletionSource<Choice> chosen;
    const auto choosing = [&](Choice choice) {
        return [source = chosen, choice]() mutable { source.SetResult(choice); };
    };

    SystemScreen screen{.name = ScreenName(),
                        .look = SystemLook::Sheet,
                        .title = "Sign in with " + network,
                        .message = fmt::format("{} will see your name, picture and e-mail address.",
                                               Device::Facts().productName),
                        .buttons = {{"Cancel", choosing({Answer::Cancel})}},
                        .onBack = choosing({Answer::Cancel})};
    for (const MadeUpPerson& person : madeUpPeople)
        screen.rows.push_back({{SystemItemLook::Choice, person.name, choosing({Answer::Yes, &person})}});
    screen.rows.push_back(
        {{SystemItemLook::Choice, "No answer", choosing({Answer::None})},
         {SystemItemLook::Choice, "Late answer", choosing({Answer::Yes, &madeUpPeople[0], lateSeconds})}});
    screens.Show(std::move(screen));

    // The id is stored after the delay, so with lateSeconds at 5 SignedIn keeps its former result
    // for five seconds after the tap. Cancel and None carry no person and leave the stored id
    // alone.
    const Choice choice = co_await chosen.Completion();
    co_await Delay(choice.delay);
    if (choice.person) {
        storage.SetString(StorageKey(), choice.person->id);
        storage.Save();
    }
    co_return choice.answer;
}

bool SignInDialog::ChooseFirstPerson() {
    // Presses by label, so the rows in Ask must go on showing the bare name.
    return screens.Top() && screens.Top()->name == ScreenName() && screens.Press(madeUpPeople[0].name);
}

const MadeUpPerson* SignInDialog::SignedIn() const {
    // An id that is in no entry counts as nobody. The pointer leads into a constant array and
    // stays valid after SignOut.
    const auto found = std::ranges::find(madeUpPeople, storage.GetString(StorageKey()), &MadeUpPerson::id);
    return found == madeUpPeople.end() ? nullptr : &*found;
}

void SignInDialog::SignOut() {
    storage.DeleteKey(StorageKey());
    storage.Save();
}

}  // namespace engine
