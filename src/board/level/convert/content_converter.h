#pragma once

#include "board/level/convert/level_data.h"
#include "board/level/convert/level_format_error.h"
#include "board/level/convert/serializer.h"
#include "engine/core/scope_guards.h"

namespace board {

class AbstractRectParameter;
class Arena;
class GameController;
class IGameInitializer;

// An entity of a kind that the game does not have: the level misses it, or it is only an offer that nobody
// takes up.
enum class UnknownKind { Missed, Skipped };

// Makes the entities, missions and settings that a level names, as copies of the game's templates, and turns
// them back into what the file holds. One of these serves one load or save.
//
// One bad item does not cost the level: what this game does not know or cannot read is left out, and told to
// whoever loads the level.
class ContentConverter {
public:
    ContentConverter(GameController& controller, const ISerializer& serializer)
        : controller(controller), serializer(serializer) {}

    const IGameInitializer& Initializer() const;

    // Each of these gives none for what is left out. A parameter that cannot be read leaves the template's.
    Entity* CreateEntity(const EntityData& data, Arena& arena);
    // An entity that stands on no tile, but in a parameter or a mission. Also none when the level names none.
    Entity* CreateTemplate(const std::optional<EntityData>& data, UnknownKind unknownKind);
    // A mission is whole or left out: without its goal or what it counts it would be done before the first
    // move, or never.
    Mission* CreateMission(const MissionData& data);
    GlobalSetting* CreateGlobalSetting(const GlobalSettingData& data);
    // Throws LevelFormatError.
    static void CheckRect(const AbstractRectParameter& rect);

    // What was left out so far, with its place.
    const std::vector<LevelFormatError>& LeftOut() const { return leftOut; }
    // Runs the reading of something that the level can do without. False when that is left out.
    template <typename Read>
    bool TryRead(Read read) {
        try {
            read();
            return true;
        } catch (const LevelFormatError& error) {
            leftOut.push_back(error);
            return false;
        }
    }
    // As ReadAt, also for what is left out on the way.
    template <typename Place, typename Read>
    auto ReadPart(Place place, Read read) {
        const engine::ScopeExit addPlace([&, known = leftOut.size()] {
            for (size_t i = known; i < leftOut.size(); ++i)
                leftOut[i].AddPlace(place);
        });
        return ReadAt(place, read);
    }

    EntityData Serialize(const Entity& entity);
    MissionData Serialize(Mission& mission);
    GlobalSettingData Serialize(GlobalSetting& setting);

private:
    // None, and a warning, for a kind that the game does not have.
    const Entity* FindTemplate(EntityIndex index) const;
    template <typename Owner>
    void ReadParameter(const StoredParameter& stored, Owner& owner);
    StoredParameter WriteParameter(const Parameter* parameter, std::string_view owner);

    GameController& controller;
    const ISerializer& serializer;
    std::vector<LevelFormatError> leftOut;
    int nesting = 0;
};

}  // namespace board
