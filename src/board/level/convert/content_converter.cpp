/*
 * Converts entities, missions and global settings between their stored data and live objects.
 * Reading clones the template that the game's initializer has for the kind, then lays the stored
 * parameter over it; a parameter that holds entities leads back into the same methods, with
 * nesting as the shared depth count. Items that cannot be used come back as null, and leftOut
 * collects the lines that tell why, except for global settings and skipped kinds, which only give
 * a warning. Writing goes the other way and throws when something has no parameter.
 */
#include "board/level/convert/content_converter.h"

#include "board/level/convert/level_limits.h"
#include "board/level/model/setting_parameters.h"
#include "board/model/controller/game_controller.h"
#include "engine/core/console.h"
#include "engine/core/enum_names.h"
#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/debugger.h"

#include <fmt/format.h>

namespace board {

namespace {

// Entities inside parameters of entities: a level needs two, and a file that goes on for ever must not use up
// the stack.
constexpr int deepestNesting = 8;

void LogError(const std::string& text) {
    engine::Console::Write(engine::ConsoleEntry::Error, fmt::format("<color=red>{}</color>", text));
}

// A binary parameter begins with its length, and so with zeros.
std::string Show(const std::string& parameter) {
    return parameter.find('\0') == std::string::npos ? parameter.substr(0, 200)
                                                     : fmt::format("{} bytes", parameter.size());
}

// Name gives an unnamed index the text of NONE. That text under any other index means there is no
// name, and the number is shown instead.
std::string KindOf(EntityIndex index) {
    const std::string name = Name(index);
    const bool isNamed = index == EntityIndex::NONE || name != Name(EntityIndex::NONE);
    return isNamed ? name : std::to_string(static_cast<int>(index));
}

bool IsNone(EntityIndex index) {
    return index == EntityIndex{} || index == EntityIndex::NONE;
}

// The cast gives null for other parameter types and for a missing parameter; the mission's own
// entity is then enough.
bool HasItsEntities(Mission& mission) {
    const auto* const merge = dynamic_cast<const EntityAndGoalParameter*>(mission.GetParameter());
    return mission.MissionEntity() && (!merge || merge->entity);
}

// Both limits themselves still pass, and so does an entity without durability.
void CheckDurability(const Entity& entity) {
    const IDurability* const durable = entity.As<IDurability>();
    if (durable && (durable->Durability() > maxDurability || durable->Durability() < -maxDurability))
        throw LevelFormatError(fmt::format("{} takes {} hits", Name(entity.Index()), durable->Durability()));
}

}  // namespace

const IGameInitializer& ContentConverter::Initializer() const {
    return controller.Initializer();
}

const Entity* ContentConverter::FindTemplate(EntityIndex index) const {
    const auto& templates = Initializer().EntityTemplates();
    if (const auto found = templates.find(index); found != templates.end()) return found->second;
    // Only a warning, since the caller decides whether the lack counts as something left out.
    foundation::Debugger::Warning(fmt::format("Initializer.EntityTemplates Not Contain {}", KindOf(index)));
    return nullptr;
}

Entity* ContentConverter::CreateEntity(const EntityData& data, Arena& arena) {
    const Entity* const found = FindTemplate(data.index);
    if (!found) {
        leftOut.emplace_back(fmt::format("this game has no entity of the kind {}", KindOf(data.index)));
        return nullptr;
    }
    Entity* const entity = found->Clone(arena);
    entity->SetDisplayType(data.displayType);
    ReadParameter(data.extraParameter, *entity);
    // Checked after the parameter has been read, because that may have brought the durability. An
    // entity out of range is given up and null returned.
    return TryRead([&] { CheckDurability(*entity); }) ? entity : nullptr;
}

Entity* ContentConverter::CreateTemplate(const std::optional<EntityData>& data, UnknownKind unknownKind) {
    if (!data || IsNone(data->index)) return nullptr;
    // Skipped drops an unknown kind without a line in leftOut. Missed goes on to CreateEntity,
    // which adds one.
    if (unknownKind == UnknownKind::Skipped && !FindTemplate(data->index)) return nullptr;
    return CreateEntity(*data, controller.Templates());
}

Mission* ContentConverter::CreateMission(const MissionData& data) {
    const auto& templates = Initializer().MissionTemplates();
    const auto found = templates.find(data.missionIndex);
    if (found == templates.end()) {
        const std::string kind = engine::EnumName(data.missionIndex);
        LogError("CreateMission Failed: " + kind);
        leftOut.emplace_back("this game has no mission of the kind " + kind);
        return nullptr;
    }
    // The length of leftOut serves as the error flag: any line added from here on drops the
    // mission. With 2 lines before and an unknown entity there are 3 at the end, and the result is
    // null.
    const size_t leftOutBefore = leftOut.size();
    Mission* const mission = found->second->Clone(controller.Arena());
    mission->SetMissionEntity(
        ReadPart("entityData", [&] { return CreateTemplate(data.entityData, UnknownKind::Missed); }));
    // A mission whose parameter type is not ZeroParameter cannot live on the template's values: it
    // must bring its own.
    if (!data.extraParameter && mission->GetParameterType() != typeid(ZeroParameter))
        leftOut.emplace_back("extraParameter: a goal expected");
    ReadParameter(data.extraParameter, *mission);
    // Looked at only when nothing has been reported yet, so that one missing entity does not give
    // two lines.
    if (leftOut.size() == leftOutBefore && !HasItsEntities(*mission))
        leftOut.emplace_back("an entity expected");
    return leftOut.size() == leftOutBefore ? mission : nullptr;
}

GlobalSetting* ContentConverter::CreateGlobalSetting(const GlobalSettingData& data) {
    for (const GlobalSetting* setting : Initializer().GlobalSettings()) {
        if (setting->Index() != data.index) continue;
        GlobalSetting* const created = setting->Clone(controller.Arena());
        ReadParameter(data.extraParameter, *created);
        return created;
    }
    // Levels are saved with all settings of the game that saved them, needed or not.
    foundation::Debugger::Warning(fmt::format(
        "<color=red>Initializer.CreateGlobalSetting Not Contain {}</color>", engine::EnumName(data.index)));
    return nullptr;
}

// Throws unless all four numbers lie between -maxBoardSide and maxBoardSide, both included. Each
// is tested on its own.
void ContentConverter::CheckRect(const AbstractRectParameter& rect) {
    const auto isInside = [](int value) { return value >= -maxBoardSide && value <= maxBoardSide; };
    if (!isInside(rect.x) || !isInside(rect.y) || !isInside(rect.width) || !isInside(rect.height)) {
        throw LevelFormatError(
            fmt::format("no rectangle of tiles: {}, {}, {} x {}", rect.x, rect.y, rect.width, rect.height));
    }
}

template <typename Owner>
void ContentConverter::ReadParameter(const StoredParameter& stored, Owner& owner) {
    // Keeps the template's.
    if (!stored) return;
    // Counts this level of nesting for as long as the call lasts, including the entities that are
    // read inside it.
    const engine::RaisedCount inside(nesting);
    const auto read = [&] {
        // Eight levels pass and the ninth throws. Thrown inside read, so that TryRead handles it
        // like other format errors.
        if (nesting > deepestNesting) throw LevelFormatError("entities inside entities without end");
        try {
            // The new parameter is destroyed at the end of this statement, so SetParameter must
            // not keep the bare pointer.
            owner.SetParameter(serializer.Deserialize(*stored, owner.GetParameterType(), *this).get());
        } catch (const LevelFormatError& error) {
            LogError(fmt::format("Deserialize Failed: {}", error.what()));
            LogError("data.extraParameter: " + Show(*stored));
            // Passed on to TryRead after logging; the stored data is known here and would be lost
            // further out.
            throw;
        }
    };
    ReadPart("extraParameter", [&] { TryRead(read); });
}

StoredParameter ContentConverter::WriteParameter(const Parameter* parameter, std::string_view owner) {
    if (!parameter) {
        throw std::logic_error(fmt::format("{}: Value Must Exist!!! {} has no parameter to save",
                                           engine::NameOf(typeid(serializer)), owner));
    }
    // OnSerialize may change what it is called on, so it gets a copy and the parameter in play
    // stays as it is.
    const std::unique_ptr<Parameter> written = parameter->Clone();
    written->OnSerialize();
    return serializer.Serialize(*written, *this);
}

EntityData ContentConverter::Serialize(const Entity& entity) {
    return {entity.Index(), entity.DisplayType(), WriteParameter(entity.GetParameter(), entity.ToString())};
}

MissionData ContentConverter::Serialize(Mission& mission) {
    // Tested before the entity is dereferenced below.
    if (!mission.MissionEntity()) throw std::logic_error(fmt::format("{} has no entity", mission.ToString()));
    return {mission.Index(), Serialize(*mission.MissionEntity()),
            WriteParameter(mission.GetParameter(), mission.ToString())};
}

GlobalSettingData ContentConverter::Serialize(GlobalSetting& setting) {
    return {setting.Index(), WriteParameter(setting.GetParameter(), engine::EnumName(setting.Index()))};
}

}  // namespace board
