#pragma once

#include "engine/core/date_time.h"
#include "engine/core/listeners.h"

#include <string>
#include <vector>

namespace game {

class IEventView {
public:
    virtual ~IEventView() = default;
    virtual void Redraw() = 0;
};

// A timed event that opens at a level and on certain days. Its days are those of the server's clock in the
// device's zone.
class EventController {
public:
    EventController(const EventController&) = delete;
    EventController& operator=(const EventController&) = delete;
    virtual ~EventController() = default;

    // Every event listens. The home finds a new day by itself, and raises nothing.
    static engine::Listeners<>& CallbackWhenDayCheck();

    // The best time known. What begins or ends something waits for a trusted one.
    virtual engine::DateTime Now() const;
    static bool IsTimeTrusted();
    engine::DateTime Today() const { return Now().Midnight(); }

    // The index of the level that must have been cleared.
    virtual int UnlockLevel() const = 0;
    virtual int ShowLevel() const { return 0; }
    virtual bool IsAvailableLevel() const;
    virtual bool IsPlayingLevelNowAvailable(int oneBasedLevelIndex) const {
        return oneBasedLevelIndex >= UnlockLevel();
    }
    virtual bool IsAvailableDay() const = 0;
    virtual bool IsAvailable() const { return IsAvailableLevel() && IsAvailableDay(); }
    virtual void OnDayChanged() { SendRedraw(); }
    virtual std::string RelatedPopupName() const = 0;

    const std::string& TypeName() const { return typeName; }
    std::string DateCheckKey() const { return typeName + "_DATE_CHECK_KEY"; }
    // The zero date when there was none.
    engine::DateTime LastResetDate() const;
    void SetLastResetDate(engine::DateTime date);

    // A view removes itself before it ends. It may do either while it is redrawn.
    void AddView(IEventView& view) { views.push_back(&view); }
    void RemoveView(IEventView& view);
    void SendRedraw();

    // A number out of range is reported, and replaced by the nearest one within.
    static int GetIntInRange(const std::string& key, int least, int most, int defaultValue = 0);

protected:
    // The name begins every key on the players' phones: it stays when the class is renamed.
    explicit EventController(std::string typeName);

private:
    const std::string typeName;
    std::vector<IEventView*> views;
    engine::Subscription dayChecks;
};

}  // namespace game
