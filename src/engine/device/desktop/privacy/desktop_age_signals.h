#pragma once

#include "engine/core/tasks/task_scope.h"
#include "engine/device/age_signals.h"
#include "engine/device/desktop/stand_in.h"

#include <functional>

namespace engine {

class SystemScreens;

// What the store knows of the player, or what it does in place of telling.
enum class AgeAnswer {
    Adult,
    Minor,
    Pending,     // a minor whose parent has not yet approved a change of the game
    Denied,      // or has refused it
    NotGranted,  // or never agreed to the game
    Unshared,
    Error,
    Crash,
    Asks,  // a minor, if he lets the game know
    Held,  // an access request that never ends
    Late,  // a minor, after ten seconds
};
constexpr std::string_view EnumNames(AgeAnswer) {
    return "Adult, Minor, Pending, Denied, NotGranted, Unshared, Error, Crash, Asks, Held, Late";
}

// The age services of both kinds of phone.
class DesktopAgeSignals final : public AgeSignalsPlugin, public AgeRangePlugin, public StandIn {
public:
    explicit DesktopAgeSignals(SystemScreens& screens) : screens(screens) {}

    bool HasMethod(std::string_view) override { return hasMethods; }
    void checkAgeSignalsAndroid(std::shared_ptr<AgeSignalsCallBack> callback) override;
    void checkAgeSignalsAmazon(std::shared_ptr<AgeSignalsCallBack> callback, const std::string& path,
                               const std::string& authority) override;

    void RequestAgeRange(int threshold) override;
    void RequestSignificantChangeConsent(const std::string& updateDescription) override;

    // A message to the game, as an iPhone sends it.
    static void Send(std::string_view message, std::string_view json);

    AgeAnswer answer = AgeAnswer::Adult;
    bool hasMethods = true;
    // So many requests of an iPhone find its view not ready.
    int busyRequests = 0;

private:
    using Telling = std::function<void(AgeAnswer)>;

    void Check(const std::shared_ptr<AgeSignalsCallBack>& callback);
    void FindOut(const Telling& tell);

    SystemScreens& screens;
    TaskScope answering{"age signals"};
};

}  // namespace engine
