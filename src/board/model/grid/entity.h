#pragma once

#include "board/model/controller/hit_result.h"
#include "board/model/grid/arena.h"
#include "board/model/grid/capabilities.h"
#include "board/model/grid/entity_index.h"
#include "board/model/grid/layer.h"
#include "board/model/grid/match_state.h"
#include "board/model/grid/rule.h"
#include "board/model/grid/trait.h"

#include <span>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace board {

class Ability;
class BoardCopy;
class FlyAwayAttackData;
class GameController;
class Mission;
class Parameter;

// Whether a creator may make the special entities that the level's spawn settings allow just now, or normal
// pieces only (bonus time).
enum class Spawn { BySettings, NormalPiecesOnly };

struct ScoreColor {
    float red = 1, green = 1, blue = 1, alpha = 1;
};

// Its address stands for the class T and all that derive from it, see entity_kind.h.
template <typename T>
inline constexpr char familyOf = 0;
using FamilyId = const char*;

// The base of everything that stands on a tile: cubes, special pieces, blockers, locks, walls, creators.
//
// Entities live in the arena of their board (templates in the one of the game's initializer) and are copied
// with Clone. A tile holds them; an entity that covers several tiles is held by each of them.
//
// A kind says in its constructor how it answers the rules of rule.h, once for all its life:
//
//     Answer({Rule::PreventMove, Rule::PreventMatch}, true);
//     Answer(Rule::CanMove, false);
//
// Tiles keep the combined answers, so that most questions cost one look at a mask. Where the answer follows
// the entity's state, the kind names the rule with AnswerByState and overrides AnswerNow, which is then asked
// each time. What takes arguments or does something is a virtual operation below.
class Entity {
public:
    virtual ~Entity() = default;
    Entity& operator=(const Entity&) = delete;

    // A copy in that arena, with an ability of its own and no flights heading for it.
    Entity* Clone(Arena& arena) const;

    EntityIndex Index() const { return index; }
    board::Layer Layer() const { return layer; }
    // The variant of the kind, as level files number it.
    int DisplayType() const { return displayType; }
    void SetDisplayType(int type) { displayType = type; }

    bool Answers(Rule rule) const { return byState.Has(rule) ? AnswerNow(rule) : answers.Has(rule); }
    // Says yes now, or might later.
    bool MayAnswer(Rule rule) const { return byState.Has(rule) || answers.Has(rule); }
    bool Has(Trait trait) const { return traits.Has(trait); }
    // The entity as that kind, family or capability, or none. Its index does not tell: a game may have a
    // class of its own under that of another.
    template <typename T>
    T* As() {
        if constexpr (requires { requires std::is_same_v<typename T::Family, T>; }) {
            return BelongsTo(&familyOf<T>) ? static_cast<T*>(this) : nullptr;
        } else {
            return T::From(*this);
        }
    }
    template <typename T>
    const T* As() const {
        return const_cast<Entity*>(this)->As<T>();
    }

    board::MatchState MatchState() const { return matchState; }
    void SetMatchState(board::MatchState state) {
        matchState = state;
        if (Has(Trait::WatchesMatchState)) OnMatchStateSet();
    }
    // Its destroy score was added; that happens once.
    bool DidCalculatedScore() const { return didCalculatedScore; }
    void SetDidCalculatedScore(bool did) { didCalculatedScore = did; }
    // The view shows it on its way: taps and colour groups leave it out.
    bool IsMoving() const { return isMoving; }
    void SetIsMoving(bool moving) { isMoving = moving; }

    // What it fires when it is destroyed, or none.
    board::Ability* Ability() const { return ability; }
    // The flights heading for it. PlayGameController keeps the list (AddComingFlyAway).
    const std::vector<FlyAwayAttackData*>& ComingFlyAways() const { return comingFlyAways; }

    // The first tile in board order that holds it, or none.
    Tile* GetTile(const GameController& controller);

    virtual ColorIndex GetColor() const { return ColorIndex::NONE; }
    virtual int GetScore() const { return 10; }
    virtual ScoreColor GetScoreColor() const { return {}; }

    // Order by kind; 0 means the same kind for missions, creation and counting. Other kinds refine it.
    virtual int CompareTo(const Entity* other) const;
    // "(Entity: kind, match state)"
    virtual std::string ToString() const;

    // -- in play
    virtual HitResult Hit(PlayGameController&, Tile& /*parentTile*/, HitType,
                          board::Ability* /*hitAbility*/) {
        return HitResult::NONE;
    }
    virtual HitResult SplashHit(PlayGameController&, Tile& /*caller*/, HitType, Entity* /*hitEntity*/,
                                Tile& /*parentTile*/, board::Ability* /*hitAbility*/) {
        return HitResult::NONE;
    }
    virtual bool CanSplashHitByHitType(HitType) const { return false; }
    // What leaves parentTile in a drop to dropToTile, or none. Creators make something new here.
    virtual Entity* GetOrCreateCanMoveEntity(PlayGameController&, Tile& /*parentTile*/, Tile& /*dropToTile*/,
                                             Spawn) {
        return Answers(Rule::CanMove) ? this : nullptr;
    }
    // Something was destroyed; true has this entity destroyed as well. Only kinds that answer
    // Rule::ReactsToDestruction are asked.
    virtual bool OnDestroyEntity(PlayGameController&, Tile& /*parentTile*/, Tile& /*destroyedEntityTile*/,
                                 Entity& /*destroyedEntity*/) {
        return false;
    }
    // The last moment to set the ability that the destruction fires.
    virtual void OnBeforeDestroy(PlayGameController&) {}
    virtual void OnAchieveMission(Mission*) {}
    virtual void OnMatchStateSet() {}
    virtual void OnSwapped(Tile& /*current*/) {}
    virtual void OnMoved(PlayGameController&, Tile& /*fromTile*/, Tile& /*toTile*/) {}
    virtual void OnRestore(PlayGameController&, Tile& /*parentTile*/) {}

    // -- creation
    virtual bool CanCreateOnTile(const Tile& tile) const;
    // Draws the colour of an entity whose colour was left open.
    virtual void OnCreateInGame(PlayGameController& controller);
    virtual void OnCreateInGameOnTile(PlayGameController&, Tile&) {}
    virtual void OnCreateAfterLoad(GameController&, Tile&) {}
    virtual void InitializeAfterCreateEntity(GameController&, Tile&) {}
    virtual void InitializeAfterCreateEntityInGame(PlayGameController&, Tile&) {}
    // On the copy of a board, in place of the hooks above: what it points to is still the other board's.
    virtual void MoveToCopy(BoardCopy&) {}

    // -- missions and spawn settings
    virtual bool IsValidMission(const Tile* tile, const Entity* missionEntity) const;
    virtual bool IsValidCreation(const Entity* createdEntity) const { return CompareTo(createdEntity) == 0; }
    virtual bool IsAchievableMission(const Tile* tile, const Entity* missionEntity) const {
        return IsValidMission(tile, missionEntity);
    }
    virtual bool SeparateSpawnSettingByDisplayType() const { return false; }

    // -- the record that level files store
    // A copy of the record, when it is of this kind's type; otherwise the entity is left without one.
    virtual void SetParameter(const Parameter* parameter) = 0;
    virtual Parameter* GetParameter() = 0;
    const Parameter* GetParameter() const { return const_cast<Entity*>(this)->GetParameter(); }
    virtual const std::type_info& GetParameterType() const = 0;
    virtual bool CanSerialize(const Tile&) const { return true; }

    // -- the editor
    virtual bool CanShowTile(DrawMode) const { return true; }
    virtual std::string GetTooltipComment() const { return {}; }
    // Puts a copy of this entity on the tile, or takes what stands on its layer away.
    virtual void Apply(GameController& controller, Tile* tile);
    virtual void UndoApply(GameController& controller, Tile* tile);
    virtual bool OnWheelScrollCombination(GameController&, Tile&, int /*scrollAmount*/, int /*keyCode*/) {
        return false;
    }
    virtual void DragFinished(GameController&, std::span<Tile* const>) {}
    virtual void OnResize(Tile& /*previousTile*/, Tile& /*tile*/) {}

    // The accessors behind As<IColor>() and the like.
    virtual IColor* AsColor() { return nullptr; }
    virtual IRect* AsRect() { return nullptr; }
    virtual IGroup* AsGroup() { return nullptr; }
    virtual IDurability* AsDurability() { return nullptr; }
    virtual IPath* AsPath() { return nullptr; }
    virtual IConveyor* AsConveyor() { return nullptr; }
    virtual IPortal* AsPortal() { return nullptr; }
    virtual ITimeBomb* AsTimeBomb() { return nullptr; }
    virtual ITurnInvincible* AsTurnInvincible() { return nullptr; }
    virtual IRollUp* AsRollUp() { return nullptr; }
    virtual IPermanentSpreader* AsPermanentSpreader() { return nullptr; }
    virtual IValidateEntity* AsValidator() { return nullptr; }
    virtual IChangeEveryTurnEntity* AsChangeEveryTurn() { return nullptr; }

protected:
    explicit Entity(EntityIndex index, board::Layer layer = board::Layer::NONE);
    // For Clone: copies everything but the flights heading for the other.
    Entity(const Entity& other);

    // For constructors.
    void Answer(Rules rules, bool answer);
    void AnswerByState(Rules rules) { byState = byState | rules; }
    void SetTraits(Traits more) { traits = traits | more; }

    virtual bool AnswerNow(Rule) const { return false; }
    // EntityKind writes these two.
    virtual bool BelongsTo(FamilyId) const { return false; }
    virtual Entity* CopyTo(Arena& arena) const = 0;

    void SetAbility(board::Ability* newAbility) { ability = newAbility; }

    // a - b for CompareTo, also between the values that stand for none.
    static int Difference(int64_t a, int64_t b) {
        return static_cast<int>(
            std::clamp<int64_t>(a - b, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
    }

private:
    friend class EntityListWithCache;
    friend class PlayGameController;

    EntityIndex index;
    board::Layer layer;
    Rules answers{Rule::CanMove, Rule::CanMoveOnConveyor, Rule::PreventSendSplashHit, Rule::CanPlacePiece,
                  Rule::CanDestroy};
    Rules byState;
    Traits traits;
    int displayType = 0;
    board::MatchState matchState = board::MatchState::READY;
    bool didCalculatedScore = false;
    bool isMoving = false;
    board::Ability* ability = nullptr;
    std::vector<FlyAwayAttackData*> comingFlyAways;
};

inline IColor* IColor::From(Entity& entity) {
    return entity.Has(Trait::Color) ? entity.AsColor() : nullptr;
}
inline IRect* IRect::From(Entity& entity) {
    return entity.Has(Trait::Rect) ? entity.AsRect() : nullptr;
}
inline IGroup* IGroup::From(Entity& entity) {
    return entity.Has(Trait::Group) ? entity.AsGroup() : nullptr;
}
inline IDurability* IDurability::From(Entity& entity) {
    return entity.Has(Trait::Durability) ? entity.AsDurability() : nullptr;
}
inline IPath* IPath::From(Entity& entity) {
    return entity.Has(Trait::Path) ? entity.AsPath() : nullptr;
}
inline IConveyor* IConveyor::From(Entity& entity) {
    return entity.Has(Trait::Conveyor) ? entity.AsConveyor() : nullptr;
}
inline IPortal* IPortal::From(Entity& entity) {
    return entity.Has(Trait::Portal) ? entity.AsPortal() : nullptr;
}
inline ITimeBomb* ITimeBomb::From(Entity& entity) {
    return entity.Has(Trait::TimeBomb) ? entity.AsTimeBomb() : nullptr;
}
inline ITurnInvincible* ITurnInvincible::From(Entity& entity) {
    return entity.Has(Trait::TurnInvincible) ? entity.AsTurnInvincible() : nullptr;
}
inline IRollUp* IRollUp::From(Entity& entity) {
    return entity.Has(Trait::RollUp) ? entity.AsRollUp() : nullptr;
}
inline IPermanentSpreader* IPermanentSpreader::From(Entity& entity) {
    return entity.Has(Trait::PermanentSpreader) ? entity.AsPermanentSpreader() : nullptr;
}
inline IValidateEntity* IValidateEntity::From(Entity& entity) {
    return entity.Has(Trait::Validator) ? entity.AsValidator() : nullptr;
}
inline IChangeEveryTurnEntity* IChangeEveryTurnEntity::From(Entity& entity) {
    return entity.Has(Trait::ChangeEveryTurn) ? entity.AsChangeEveryTurn() : nullptr;
}

}  // namespace board
