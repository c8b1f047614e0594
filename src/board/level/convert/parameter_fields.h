/*
 * Describes the stored fields of the parameters once for both reading and writing. A Fields
 * overload hands names and members to an archive, which fills or stores them, and the archive's
 * isReading and isBinary flags pick the few steps that differ. Entities and missions inside a
 * parameter go through the archive's Converter, which turns stored data into objects and back and
 * notes what it leaves out. Since the order of the calls is the binary layout, moving, adding or
 * removing one changes how existing binary levels are read.
 */
#pragma once

#include "board/level/convert/content_converter.h"
#include "board/level/convert/level_format_error.h"
#include "board/level/model/camera_parameter.h"
#include "board/level/model/creator_parameter.h"
#include "board/level/model/entity_parameters.h"
#include "board/level/model/setting_parameters.h"
#include "board/model/controller/game_initializer.h"
#include "foundation/diagnostics/debugger.h"

#include <array>
#include <string_view>
#include <utility>

// What each parameter stores, in the order of the binary form and under the names of the JSON form
// (record.h). For the serializers of the two forms.

namespace board {

// Real colours, the special values, and the few that games add for pieces that match everything.
enum class StoredColor : int32_t {};
// NONE is tested apart from the range, which runs from ALL up to and including 999.
constexpr bool IsStorable(StoredColor color) {
    const ColorIndex index(static_cast<int32_t>(color));
    return index == ColorIndex::NONE || (index >= ColorIndex::ALL && index.Value() < 1000);
}
// Both ends belong to the range, here and in the checks below. They rely on the order of the
// enumerators: a value added after the upper bound is refused until the bound is moved.
constexpr bool IsStorable(LineDirection direction) {
    return direction >= LineDirection::ALL && direction <= LineDirection::END;
}
constexpr bool IsStorable(PathType type) {
    return type >= PathType::NONE && type <= PathType::SINGLE;
}
constexpr bool IsStorable(CameraType type) {
    return type >= CameraType::STATIC && type <= CameraType::CHASE_MISSION;
}
constexpr bool IsStorable(SearchDirection direction) {
    return direction >= SearchDirection::DOWN_TO_TOP && direction <= SearchDirection::RIGHT_TO_LEFT;
}
constexpr bool IsStorable(NormalPieceColorPriority priority) {
    return priority >= NormalPieceColorPriority::NONE && priority <= NormalPieceColorPriority::HIGH;
}

// A record without it holds the first colour.
template <typename Archive>
void ColorField(Archive& archive, std::string_view name, ColorIndex& color) {
    // Reading starts from 0 and not from the colour that the parameter had, so an archive that
    // finds no field leaves 0. Writing assigns the same value back at the end, which changes
    // nothing.
    auto stored = static_cast<StoredColor>(Archive::isReading ? 0 : color.Value());
    archive(name, stored);
    color = ColorIndex(static_cast<int32_t>(stored));
}

// The form of a colour as an object with one field. ColorField stores a bare number instead.
void Fields(auto& archive, ColorIndex& color) {
    ColorField(archive, "Value", color);
}

// A number that means nothing, and may therefore be any.
enum class AnyNumber : int32_t {};

// A field of the binary records that nothing uses any more.
template <typename Unused, typename Archive>
void ReservedField(Archive& archive, std::string_view name) {
    // Keeps the place of the field, so that those after it are still found. Reading drops the
    // value, writing stores an empty one: zero, false or none. The JSON form has no such field at
    // all.
    if constexpr (Archive::isBinary) {
        Unused unused{};
        archive(name, unused);
    }
}

// A template of an entity that the parameter names.
template <typename Archive>
void EntityField(Archive& archive, std::string_view name, const Entity*& entity, UnknownKind unknownKind) {
    // An entity is stored as its EntityData, and as none when the pointer is null. Reading
    // overwrites the pointer in any case, so after an entity that was left out it is null and not
    // what it was before.
    std::optional<EntityData> data;
    if constexpr (Archive::isReading) {
        archive(name, data);
        entity = archive.Converter().ReadPart(
            name, [&] { return archive.Converter().CreateTemplate(data, unknownKind); });
    } else {
        if (entity) data = archive.Converter().Serialize(*entity);
        archive(name, data);
    }
}

// Entities that are left out leave no gap: A, unknown, B is read as A, B. Their reports name the
// list but not the index in it.
template <typename Archive>
void EntityListField(Archive& archive, std::string_view name, std::vector<const Entity*>& entities) {
    std::vector<std::optional<EntityData>> list;
    if constexpr (Archive::isReading) {
        archive(name, list);
        entities.clear();
        for (const auto& data : list) {
            const Entity* const entity = archive.Converter().ReadPart(
                name, [&] { return archive.Converter().CreateTemplate(data, UnknownKind::Missed); });
            if (entity) entities.push_back(entity);
        }
    } else {
        // Each pointer is dereferenced, so the list must hold no null. Reading keeps to that by
        // adding only what was made.
        for (const Entity* entity : entities)
            list.push_back(archive.Converter().Serialize(*entity));
        archive(name, list);
    }
}

// The names are taken by position, so a caller's own four must stand in the order x, y, width,
// height.
template <typename Archive>
void RectFields(Archive& archive, AbstractRectParameter& rect,
                const std::array<std::string_view, 4>& names = {"x", "y", "width", "height"}) {
    archive(names[0], rect.x);
    archive(names[1], rect.y);
    archive(names[2], rect.width);
    archive(names[3], rect.height);
    // Needs all four values, and throws before the caller reads its further fields. For a
    // rectangle on a tile, LevelConverter::CheckSize later replaces x and y by the tile's
    // position.
    if constexpr (Archive::isReading) ContentConverter::CheckRect(rect);
}

// -- entities

void Fields(auto& archive, ZeroParameter&) {
    // Holds no value, yet its binary record has one number, written as zero and ignored when read.
    ReservedField<AnyNumber>(archive, "");
}

// The spelling belongs to the JSON form and differs between parameters: "Durability" here,
// "durability" in most of those with a rectangle. Keep each as it is.
void Fields(auto& archive, DurabilityParameter& parameter) {
    archive("Durability", parameter.durability);
}

void Fields(auto& archive, CountAndDurabilityParameter& parameter) {
    archive("Durability", parameter.durability);
    archive("count", parameter.count);
}

void Fields(auto& archive, CoverParameter& parameter) {
    archive("Durability", parameter.durability);
    archive("isFixed", parameter.isFixed);
}

void Fields(auto& archive, DurabilityAndActiveParameter& parameter) {
    archive("Durability", parameter.durability);
    archive("IsActive", parameter.isActive);
}

void Fields(auto& archive, DurabilityAndColorParameter& parameter) {
    archive("Durability", parameter.durability);
    ColorField(archive, "Color", parameter.color);
}

void Fields(auto& archive, DurabilityAndGroupParameter& parameter) {
    archive("Durability", parameter.durability);
    archive("Group", parameter.group);
}

void Fields(auto& archive, DurabilityAndMoveParameter& parameter) {
    archive("Durability", parameter.durability);
    archive("Move", parameter.move);
}

void Fields(auto& archive, ColorParameter& parameter) {
    ColorField(archive, "Color", parameter.color);
}

template <typename Archive>
void Fields(Archive& archive, TimeBombParameter& parameter) {
    // The two forms disagree on the order.
    if constexpr (!Archive::isBinary) archive("timeCount", parameter.timeCount);
    // An archive compiles just one of the two timeCount lines: JSON gets timeCount, Color and
    // binary gets Color, timeCount.
    ColorField(archive, "Color", parameter.color);
    if constexpr (Archive::isBinary) archive("timeCount", parameter.timeCount);
}

void Fields(auto& archive, ColorAndLineDirectionParameter& parameter) {
    ColorField(archive, "Color", parameter.color);
    archive("LineDirection", parameter.lineDirection);
}

void Fields(auto& archive, LineDirectionParameter& parameter) {
    archive("LineDirection", parameter.lineDirection);
}

// The common start of the path records. Parameters with more fields call this first and append
// their own, so a field added here would shift theirs in the binary form.
void PathFields(auto& archive, AbstractPathParameter& path) {
    archive("type", path.type);
    archive("input", path.input);
    archive("output", path.output);
}

void Fields(auto& archive, PathParameter& parameter) {
    PathFields(archive, parameter);
}

void Fields(auto& archive, ConveyorParameter& parameter) {
    PathFields(archive, parameter);
    archive("targetIndex", parameter.targetIndex);
}

void Fields(auto& archive, RollUpParameter& parameter) {
    PathFields(archive, parameter);
    archive("isBegin", parameter.isBegin);
}

void Fields(auto& archive, DirectionParameter& parameter) {
    archive("direction", parameter.direction);
}

void Fields(auto& archive, PortalParameter& parameter) {
    archive("direction", parameter.direction);
    archive("targetIndex", parameter.targetIndex);
}

void Fields(auto& archive, RectParameter& parameter) {
    RectFields(archive, parameter);
}

void Fields(auto& archive, RectAndActiveParameter& parameter) {
    RectFields(archive, parameter);
    archive("IsActive", parameter.isActive);
}

void Fields(auto& archive, DurabilityAndRectParameter& parameter) {
    RectFields(archive, parameter);
    archive("durability", parameter.durability);
}

void Fields(auto& archive, ColorAndRectAndDurabilityParameter& parameter) {
    RectFields(archive, parameter);
    ColorField(archive, "color", parameter.color);
    archive("durability", parameter.durability);
}

void Fields(auto& archive, RechargeableDurabilityAndRectParameter& parameter) {
    RectFields(archive, parameter);
    archive("durability", parameter.durability);
    archive("rechargeCount", parameter.rechargeCount);
}

template <typename Archive>
void Fields(Archive& archive, ColorAndRectParameter& parameter) {
    RectFields(archive, parameter);
    // The only colour that JSON levels store as an object.
    if constexpr (Archive::isBinary) {
        ColorField(archive, "color", parameter.color);
    } else {
        // Goes to the Fields overload for ColorIndex: colour 3 becomes an object whose Value is 3,
        // where the binary form has the bare number 3.
        archive("color", parameter.color);
    }
}

template <typename Archive>
void ColorListFields(Archive& archive, ColorListAndRectParameter& parameter) {
    RectFields(archive, parameter);
    if constexpr (!Archive::isBinary) {
        archive("colors", parameter.colors);
        archive("colorIndices", parameter.colorIndices);
    } else {
        // Only levels from before the colour numbers hold flags.
        std::optional<std::vector<bool>> colors;
        // The flags pass through a local, which is still none when writing, so binary levels are
        // saved without them. When reading, parameter.colors is replaced only if the record has
        // flags.
        archive("colors", colors);
        archive("colorIndices", parameter.colorIndices);
        if (colors) parameter.colors = std::move(*colors);
        if constexpr (Archive::isReading) {
            if (!parameter.colorIndices) {
                // Logged without a throw, so the reading goes on. The message asks to open the
                // level in the editor, save it once and run PrepareBuild.
                foundation::Debugger::Error(
                    "CollectColorPiece의 colorIndices가 null입니다. 레벨을 에디터로 열어서 저장을 한 번 하고 "
                    "PrepareBuild를 돌려주세요!");
            }
        }
    }
    // Comes after both lists are read, but before a longer record reads its durability.
    if constexpr (Archive::isReading) parameter.OnDeserialize();
}

void Fields(auto& archive, ColorListAndRectParameter& parameter) {
    ColorListFields(archive, parameter);
}

template <typename Archive>
void Fields(Archive& archive, ColorListAndRectAndDurabilityParameter& parameter) {
    ColorListFields(archive, parameter);
    archive("durability", parameter.durability);
    if constexpr (Archive::isReading && Archive::isBinary)
        parameter.colors.assign(parameter.colorIndices->size(), true);
}

// For the two parameters below, whose JSON names start with capitals.
inline constexpr std::array<std::string_view, 4> capitalRect{"X", "Y", "Width", "Height"};

void Fields(auto& archive, CollectColorLockParameter& parameter) {
    RectFields(archive, parameter, capitalRect);
    // Colour comes before durability here and after it in DirectionClearParameter. Both are plain
    // numbers in the record, so a swap could go unnoticed and read one as the other.
    ColorField(archive, "Color", parameter.color);
    archive("Durability", parameter.durability);
    archive("Order", parameter.order);
}

void Fields(auto& archive, DirectionClearParameter& parameter) {
    RectFields(archive, parameter, capitalRect);
    archive("Durability", parameter.durability);
    ColorField(archive, "Color", parameter.color);
    archive("Direction", parameter.direction);
    archive("Order", parameter.order);
}

void Fields(auto& archive, BossParameter& parameter) {
    RectFields(archive, parameter);
    ColorField(archive, "color", parameter.color);
    archive("durability", parameter.durability);
    archive("direction", parameter.direction);
}

void Fields(auto& archive, GroupParameter& parameter) {
    archive("Group", parameter.group);
}

void Fields(auto& archive, OrderParameter& parameter) {
    archive("Order", parameter.order);
}

void Fields(auto& archive, GroupAndOrderParameter& parameter) {
    archive("Group", parameter.group);
    archive("Order", parameter.order);
}

void Fields(auto& archive, PhaseAndHpAndAttackParameter& parameter) {
    archive("phase", parameter.phase);
    archive("hp", parameter.hp);
    archive("attack", parameter.attack);
}

void Fields(auto& archive, EntityParameter& parameter) {
    EntityField(archive, "entity", parameter.entity, UnknownKind::Missed);
}

void Fields(auto& archive, EntityListParameter& parameter) {
    EntityListField(archive, "Entities", parameter.entities);
}

// Weights are stored by position: the mystery setting knows which entity stands where.
void Fields(auto& archive, MysteryProbability& outcome) {
    archive("probability", outcome.probability);
}

// Every entry must keep its position: dropping the second of three would hand the third weight to
// the second entity.
void Fields(auto& archive, MysteryParameter& parameter) {
    archive("generatableEntities", parameter.generatableEntities);
}

void Fields(auto& archive, CreatorSelectionParameter& selection) {
    ReservedField<AnyNumber>(archive, "index");
    // Must be read before createdEntity, because the choice between Missed and Skipped looks at
    // the value that has just arrived.
    archive("selected", selection.selected);
    // A level may offer a choice that the game no longer has, as long as it does not make it.
    EntityField(archive, "createdEntity", selection.createdEntity,
                selection.selected ? UnknownKind::Missed : UnknownKind::Skipped);
}

template <typename Archive>
void Fields(Archive& archive, CreatorParameter& parameter) {
    archive("creatorSelections", parameter.creatorSelections);
    // Waits until the whole list of selections is there.
    if constexpr (Archive::isReading) parameter.OnDeserialize();
}

// -- missions

void Fields(auto& archive, GoalParameter& parameter) {
    // The archive needs a variable to work on, while the parameter offers getters and setters, so
    // both values pass through locals. They start from the present values, and writing sets the
    // same ones again.
    bool isAutoCalculated = parameter.AutoCalculated();
    archive("AutoCalculated", isAutoCalculated);
    parameter.SetAutoCalculated(isAutoCalculated);
    int32_t goal = parameter.Goal();
    archive("Goal", goal);
    parameter.SetGoal(goal);
}

void Fields(auto& archive, ColorAndGoalParameter& parameter) {
    ColorField(archive, "Color", parameter.color);
    // The cast picks the overload for GoalParameter. Without it the call would choose this very
    // function and never end.
    Fields(archive, static_cast<GoalParameter&>(parameter));
}

void Fields(auto& archive, EntityAndGoalParameter& parameter) {
    EntityField(archive, "Entity", parameter.entity, UnknownKind::Missed);
    // Only the goal is stored here; unlike a GoalParameter record, this one has no AutoCalculated
    // before it.
    int32_t goal = parameter.Goal();
    archive("Goal", goal);
    parameter.SetGoal(goal);
}

// -- global settings

void Fields(auto& archive, NormalPieceGlobalSettingParameter& parameter) {
    // Binary records carry three unused fields before the priorities; a JSON level has the
    // priorities alone.
    ReservedField<AnyNumber>(archive, "Type");
    ReservedField<std::optional<std::vector<AnyNumber>>>(archive, "Probabilities");
    ReservedField<bool>(archive, "IsAuto");
    archive("ColorPriorities", parameter.colorPriorities);
}

// A creator that is left out leaves creatorEntity null while the other fields are still read, so a
// parameter with limits and rates but no creator is a normal result.
void Fields(auto& archive, SpawnConditionParameter& parameter) {
    ReservedField<AnyNumber>(archive, "creatorIndex");
    archive("minCount", parameter.minCount);
    archive("maxCount", parameter.maxCount);
    archive("generateInterval", parameter.generateInterval);
    archive("spawnCountPerTurn", parameter.spawnCountPerTurn);
    // Goes with a creator option, and falls away with it.
    EntityField(archive, "creatorEntity", parameter.creatorEntity, UnknownKind::Skipped);
    archive("maxRate", parameter.maxRate);
    archive("spawnProbability", parameter.spawnProbability);
}

void Fields(auto& archive, ScoreParameter& parameter) {
    archive("scores", parameter.scores);
    archive("isAuto", parameter.isAuto);
}

void Fields(auto& archive, DifficultyParameter& parameter) {
    archive("Hard", parameter.hard);
    archive("VeryHard", parameter.veryHard);
    archive("ExpectedFailCount", parameter.expectedFailCount);
    archive("IsTutorial", parameter.isTutorial);
}

void Fields(auto& archive, CascadingOptionParameter::CascadingOption& option) {
    archive("startMove", option.startMove);
    archive("endMove", option.endMove);
    archive("rate", option.rate);
}

void Fields(auto& archive, CascadingOptionParameter& parameter) {
    archive("options", parameter.options);
}

void Fields(auto& archive, TimeBombGlobalSettingParameter& parameter) {
    archive("creationTimeCount", parameter.creationTimeCount);
}

// The archive call stands first in the condition so that it runs for both forms. With isBinary in
// front, JSON levels would neither read nor write the field. A binary record that lacks it gets 0
// in place of the parameter's present value.
template <typename Archive>
void Fields(Archive& archive, ReverseGravityGlobalSettingParameter& parameter) {
    // Only JSON levels keep the default when they do not name it.
    if (!archive("fillLength", parameter.fillLength) && Archive::isBinary) parameter.fillLength = 0;
}

void Fields(auto& archive, BossGlobalSettingParameter& parameter) {
    archive("health", parameter.health);
    archive("spawnEvenIfNotInMission", parameter.spawnEvenIfNotInMission);
    archive("spawnDirection", parameter.spawnDirection);
    archive("abilityInterval", parameter.abilityInterval);
    archive("abilityTargetTileCount", parameter.abilityTargetTileCount);
    // Stored as a bare index and not through EntityField, so no template is looked up here and
    // nothing is reported as left out.
    archive("attackEntityIndex", parameter.attackEntityIndex);
    archive("maxAttackEntityOnScreen", parameter.maxAttackEntityOnScreen);
    archive("moveTiles", parameter.moveTiles);
    archive("moveInterval", parameter.moveInterval);
    archive("directionChangeProbability", parameter.directionChangeProbability);
}

template <typename Archive>
void Fields(Archive& archive, BoosterGlobalSettingParameter& parameter) {
    archive("boosterIndex", parameter.index);
    archive("useCustomSetting", parameter.useCustomSetting);
    // Without a mission the level still stores an empty one.
    std::optional<MissionData> mission(std::in_place);
    if constexpr (Archive::isReading) {
        archive("missionData", mission);
        // NONE marks the empty mission that writing stores when there is none. It must not reach
        // CreateMission, and boosterMission then stays as it was.
        if (mission && mission->missionIndex != MissionIndex::NONE) {
            parameter.boosterMission = archive.Converter().ReadPart(
                "missionData", [&] { return archive.Converter().CreateMission(*mission); });
        }
    } else {
        if (parameter.boosterMission) mission = archive.Converter().Serialize(*parameter.boosterMission);
        archive("missionData", mission);
    }
    EntityListField(archive, "createEntities", parameter.createBoosters);
}

void Fields(auto& archive, MinMax& range) {
    archive("min", range.min);
    archive("max", range.max);
}

template <typename Archive>
void Fields(Archive& archive, CameraDetailParameter& section) {
    archive("x", section.x);
    archive("y", section.y);
    archive("cameraType", section.cameraType);
    archive("searchDirection", section.searchDirection);
    archive("offset", section.offset);
    std::vector<MissionData> missions;
    if constexpr (Archive::isReading) {
        // Without the field the section keeps the missions that it has, and the filling up below
        // is passed over too.
        if (!archive("missionDatas", missions)) return;
        section.missions.clear();
        for (const MissionData& mission : missions)
            section.missions.push_back(archive.Converter().ReadPart(
                "missionDatas", [&] { return archive.Converter().CreateMission(mission); }));
        // A mission that was left out stays in the list as null, unlike in EntityListField, so the
        // others keep their slots. Short lists are filled up with nulls: two missions and four
        // slots give two nulls at the end. Longer ones are not cut.
        const auto slots = static_cast<size_t>(archive.Converter().Initializer().MissionCount());
        if (section.missions.size() < slots) section.missions.resize(slots);
    } else {
        // Nulls are not written, so a gap closes on saving: A, none, B is stored as A, B, and the
        // next load puts B in the second slot.
        for (Mission* mission : section.missions) {
            if (mission) missions.push_back(archive.Converter().Serialize(*mission));
        }
        archive("missionDatas", missions);
    }
}

void Fields(auto& archive, CameraParameter& parameter) {
    archive("cameraDetailDatas", parameter.cameraDetails);
}

// Every parameter that a level can store.
template <typename... Parameters>
struct ParameterList {};
using StoredParameters = ParameterList<
    BoosterGlobalSettingParameter, BossGlobalSettingParameter, BossParameter, CameraDetailParameter,
    CameraParameter, CascadingOptionParameter, CollectColorLockParameter, ColorAndGoalParameter,
    ColorAndLineDirectionParameter, ColorAndRectAndDurabilityParameter, ColorAndRectParameter,
    ColorListAndRectAndDurabilityParameter, ColorListAndRectParameter, ColorParameter, ConveyorParameter,
    CountAndDurabilityParameter, CoverParameter, CreatorParameter, DifficultyParameter,
    DirectionClearParameter, DirectionParameter, DurabilityAndActiveParameter, DurabilityAndColorParameter,
    DurabilityAndGroupParameter, DurabilityAndMoveParameter, DurabilityAndRectParameter, DurabilityParameter,
    EntityAndGoalParameter, EntityListParameter, EntityParameter, GoalParameter, GroupAndOrderParameter,
    GroupParameter, LineDirectionParameter, MysteryParameter, NormalPieceGlobalSettingParameter,
    OrderParameter, PathParameter, PhaseAndHpAndAttackParameter, PortalParameter,
    RechargeableDurabilityAndRectParameter, RectAndActiveParameter, RectParameter,
    ReverseGravityGlobalSettingParameter, RollUpParameter, ScoreParameter, SpawnConditionParameter,
    TimeBombGlobalSettingParameter, TimeBombParameter, ZeroParameter>;

}  // namespace board
