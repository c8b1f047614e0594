#pragma once

#include "board/level/convert/level_data.h"
#include "board/level/convert/serializer.h"

namespace board {

class AbstractRectParameter;
class Arena;
class GameController;
class IGameInitializer;

// What to do about an entity of a kind that the game does not have: it breaks the level, or it is only an
// offer that nobody takes up.
enum class UnknownKind { Refuse, Skip };

// Makes the entities, missions and settings that a level names, as copies of the game's templates, and turns
// them back into what the file holds. One of these serves one load or save.
class ContentConverter {
public:
    ContentConverter(GameController& controller, const ISerializer& serializer)
        : controller(controller), serializer(serializer) {}

    const IGameInitializer& Initializer() const;

    // All of these throw LevelFormatError.
    Entity* CreateEntity(const EntityData& data, Arena& arena);
    // An entity that stands on no tile, but in a parameter or a mission. None when the level names none.
    Entity* CreateTemplate(const std::optional<EntityData>& data, UnknownKind unknownKind);
    Mission* CreateMission(const MissionData& data);
    // None for a setting that this game does not have.
    GlobalSetting* CreateGlobalSetting(const GlobalSettingData& data);
    static void CheckRect(const AbstractRectParameter& rect);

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
    int nesting = 0;
};

}  // namespace board
