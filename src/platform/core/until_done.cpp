/*
 * Keeps a retry loop per name. UntilDone either hands the new attempt to the loop that is running
 * or starts a loop with a fresh Thing; Repeat calls the attempt until it is answered and no newer
 * request is waiting. The two meet in isDue and attempt, which is why Repeat reads both anew each
 * round.
 */
#include "platform/core/until_done.h"

#include "engine/core/scope_guards.h"
#include "engine/device/device.h"
#include "foundation/diagnostics/application_scope.h"
#include "foundation/diagnostics/guard_step.h"
#include "foundation/diagnostics/singleton.h"
#include "platform/account/for_this_account.h"
#include "platform/core/growing_pause.h"

#include <map>
#include <memory>

namespace platform {
namespace {

using engine::Task;
using Attempt = std::function<Task<Tried>()>;

struct Thing {
    std::string name;
    engine::CancellationToken life;
    Attempt attempt;
    std::vector<std::string> servers;
    bool isDue = true;
    bool isRunning = false;
};

struct Things : foundation::Singleton<Things> {
    std::map<std::string, std::shared_ptr<Thing>> byName;
};

Task<> Repeat(std::shared_ptr<Thing> thing) {
    // Lowers isRunning however the loop ends, so that a later request starts a new one.
    const engine::RaisedFlag running(thing->isRunning);
    for (GrowingPause pause(thing->servers);;) {
        // Lowered before the try: if it is up afterwards, a request came meanwhile, and even an
        // answered try is followed by another.
        thing->isDue = false;
        // Its own copy: a newer one may take its place meanwhile.
        const Attempt attempt = thing->attempt;
        const Tried tried = co_await foundation::GuardStep<foundation::CodeFamily::Platform>(
            thing->name, attempt(), Tried::Answered);
        if (!thing->isDue && tried == Tried::Answered) co_return;
        if (thing->isDue)
            pause.Reset();
        else
            co_await pause.Take(engine::Device::IsReachable, [&thing] { return thing->isDue; });
    }
}

}  // namespace

void UntilDone(const std::string& name, Attempt attempt, TriedFor whom, std::vector<std::string> servers) {
    std::shared_ptr<Thing>& thing = Things::Instance().byName[name];
    // A loop whose account has gone gets no new work: a new Thing takes its slot, and the old loop
    // holds on to its own.
    if (thing && thing->isRunning && !thing->life.IsCancelled()) {
        thing->attempt = std::move(attempt);
        thing->isDue = true;
        return;
    }
    const bool isAccounts = whom == TriedFor::Account;
    thing = std::make_shared<Thing>(
        Thing{name, isAccounts ? OstraneHelper::AccountToken() : engine::CancellationToken(),
              std::move(attempt), std::move(servers)});
    foundation::ApplicationScope().Run(isAccounts ? ForThisAccount(Repeat(thing)) : Repeat(thing));
}

}  // namespace platform
