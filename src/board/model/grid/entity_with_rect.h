/*
 * Lets one entity object stand on a whole rectangle of tiles, with its place and size kept in the
 * level record. Placing sets the pivot and puts a clone on the origin tile;
 * InitializeAfterCreateEntity then adds that same object to the other tiles. The accessors, the
 * rule answers and the editor operations all read the one record, so a change made through any
 * tile holds for the entire entity.
 */
#pragma once

#include "board/model/controller/game_controller.h"
#include "board/model/grid/entity_with_parameter.h"
#include "board/model/grid/rect.h"
#include "board/model/grid/tile.h"

#include <stdexcept>

#include <fmt/format.h>

namespace board {

// Tells TilesInRect whether to keep the origin tile. Apply leaves it out when it looks for
// obstacles, so an entity of the same kind at the origin can be replaced.
enum class RectOrigin { Included, LeftOut };

// An entity that covers a rectangle of tiles: one object, held by each of them on the same layer. Only the
// origin, the lower left tile, saves it and counts it for missions. T derives from AbstractRectParameter.
template <typename T>
class EntityWithRect : public EntityWithParameter<T>, public IRect {
public:
    IRect* AsRect() override { return this; }

    int X() const override { return Record().x; }
    void SetX(int x) override { Record().x = x; }
    int Y() const override { return Record().y; }
    void SetY(int y) override { Record().y = y; }
    // A stored 0 reads as 1 here, while the record keeps the 0 that IsParameterInvalid looks for.
    int Width() const override { return std::max(Record().width, 1); }
    void SetWidth(int width) override { Record().width = width; }
    int Height() const override { return std::max(Record().height, 1); }
    void SetHeight(int height) override { Record().height = height; }

    // The level stored no size: the entity becomes 1 x 1 where it is placed.
    virtual bool IsParameterInvalid() const { return Record().width == 0 || Record().height == 0; }
    virtual void UpdateRectParameter(const Tile& tile);
    // By the size that the level stored, column by column, with none for what lies outside the board.
    std::vector<Tile*> TilesInRect(const GameController& controller, RectOrigin origin) const {
        std::vector<Tile*> tiles = controller.GetRectAreaTiles(X(), Y(), Record().width, Record().height);
        // The origin is the first tile, because the list runs column by column from X and Y.
        if (origin == RectOrigin::LeftOut && !tiles.empty()) tiles.erase(tiles.begin());
        return tiles;
    }
    template <typename Condition>
    bool AnyTilesInRect(const GameController& controller, Condition condition, RectOrigin origin) const {
        return std::ranges::any_of(TilesInRect(controller, origin), condition);
    }
    bool IsRootTile(const Tile& tile) const { return tile.IsRootInRect(*this); }
    // What blocks placing in the editor: a creator, or an entity with the same index. Others on
    // the layer are cleared by Apply.
    virtual bool IsOccupied(const Tile& tile) const {
        return tile.HasCreator() || tile.HasEntity(this->Index());
    }
    // Kinds that answer true call AddResistanceFromAbility when they are hit, so that one ability hits them
    // once and not once for each tile.
    virtual bool PreventMultiHitByAbility(const board::Ability*) const { return false; }
    // Marks each covered tile, so the ability is also known on those it has yet to reach.
    void AddResistanceFromAbility(const GameController& controller, const board::Ability* hitAbility) const;

    bool CanSerialize(const Tile& tile) const override { return IsRootTile(tile); }
    bool IsAchievableMission(const Tile* tile, const Entity* missionEntity) const override {
        return tile && IsRootTile(*tile) && this->IsValidMission(tile, missionEntity);
    }
    void OnCreateInGameOnTile(PlayGameController&, Tile& tile) override { UpdateRectParameter(tile); }
    void OnSwapped(Tile& current) override {
        // A larger entity answers PreventSwap, and its pivot must not jump to whichever of its
        // tiles is reported.
        if (Width() == 1 && Height() == 1) UpdateRectParameter(current);
    }
    void OnMoved(PlayGameController&, Tile&, Tile& toTile) override { UpdateRectParameter(toTile); }
    void OnResize(Tile& previousTile, Tile& tile) override {
        // The entity is shared by its tiles; only the call for the origin may move the pivot, or
        // the other tiles would shift it again.
        if (IsRootTile(previousTile)) RectExtension::SetPivot(*this, tile);
    }
    void InitializeAfterCreateEntity(GameController& controller, Tile& tile) override;
    void Apply(GameController& controller, Tile* tile) override;
    void UndoApply(GameController& controller, Tile* tile) override;
    std::string ToString() const override {
        return fmt::format("({}: [{},{}],[{},{}])", Name(this->Index()), X(), Y(), Width(), Height());
    }

protected:
    explicit EntityWithRect(EntityIndex index, board::Layer layer = board::Layer::NONE, T parameter = {})
        : EntityWithParameter<T>(index, layer, std::move(parameter)) {
        // Takes back the CanBeHidden that Entity grants from the PIECE layer up. A derived kind
        // can still answer differently, as its constructor body runs later.
        this->Answer({Rule::CanMove, Rule::CanMatch, Rule::CanMoveOnConveyor, Rule::CanBeHidden}, false);
        // These depend on the size, which can change after construction, so AnswerNow works them
        // out at each question.
        this->AnswerByState({Rule::PreventBossMove, Rule::PreventSwap, Rule::PreventGrow});
    }

    bool AnswerNow(Rule rule) const override {
        // Uses the adjusted size: a stored 0 x 0 counts as 1 x 1 and is not large, while 2 x 1 is.
        // A kind that overrides this for rules of its own must pass these three on.
        const bool isLarge = Width() != 1 || Height() != 1;
        return isLarge &&
               (rule == Rule::PreventBossMove || rule == Rule::PreventSwap || rule == Rule::PreventGrow);
    }

    T& Record() {
        // The record can be missing, since SetParameter leaves the entity without one when the
        // type does not fit.
        if (!this->parameter) throw std::logic_error("Parameter is null");
        return *this->parameter;
    }
    const T& Record() const { return const_cast<EntityWithRect*>(this)->Record(); }
};

template <typename T>
void EntityWithRect<T>::UpdateRectParameter(const Tile& tile) {
    // The size is written to the record here, because TilesInRect reads the stored numbers and not
    // the adjusted ones.
    if (IsParameterInvalid()) {
        SetHeight(1);
        SetWidth(1);
    }
    RectExtension::SetPivot(*this, tile);
}

template <typename T>
void EntityWithRect<T>::AddResistanceFromAbility(const GameController& controller,
                                                 const board::Ability* hitAbility) const {
    for (Tile* tile : RectExtension::GetTiles(*this, controller))
        tile->AddResistanceFromAbility(hitAbility);
}

template <typename T>
void EntityWithRect<T>::InitializeAfterCreateEntity(GameController& controller, Tile& tile) {
    // Comes before the root check: an entity without a size takes this tile as its pivot first.
    if (IsParameterInvalid()) UpdateRectParameter(tile);
    // Spreading starts from the origin alone, so a call for another covered tile does nothing.
    if (!IsRootTile(tile)) return;
    const RectExtension::RectInfo info = RectExtension::GetRectInfoFromPosition(*this, controller, X(), Y());
    // A 3 x 2 entity needs 6 tiles; with its origin in the last column but one it finds 4 and is
    // taken off again.
    if (info.tiles.size() < static_cast<size_t>(Width() * Height())) {
        // The rectangle runs off the board.
        tile.DestroyEntity(this);
        return;
    }
    for (Tile* extra : info.tiles) {
        if (extra == &tile) continue;
        // Adds the same object, not a clone, so that durability and other state are common to the
        // whole rectangle.
        extra->AddOrUpdateEntity(*this);
        controller.OnAddEntity(tile, *extra, *this);
    }
}

template <typename T>
void EntityWithRect<T>::Apply(GameController& controller, Tile* tile) {
    if (!tile) return;
    // With a board width of 9, an entity 3 wide fits at X 6 (6 + 3 = 9) but not at 7.
    if (tile->X() + Width() > controller.Width() || tile->Y() + Height() > controller.Height()) return;
    // Needed before the search for obstacles, which starts from the record's X and Y; the clone
    // below takes them along too.
    RectExtension::SetPivot(*this, *tile);
    const auto isOccupied = [this](const Tile* covered) { return IsOccupied(*covered); };
    if (AnyTilesInRect(controller, isOccupied, RectOrigin::LeftOut)) return;
    // Clears this layer on the origin as well as on the rest, since a tile holds at most one
    // entity on each layer.
    for (Tile* covered : RectExtension::GetTiles(*this, controller))
        covered->DestroyEntityForce(this->Layer());
    tile->SetEntity(*this->Clone(controller.Arena()));
}

template <typename T>
void EntityWithRect<T>::UndoApply(GameController& controller, Tile* tile) {
    Entity* const entity = tile ? tile->GetEntity(this->Index()) : nullptr;
    // With no entity of this kind here, the base version takes off whatever stands on the layer.
    if (!entity) {
        Entity::UndoApply(controller, tile);
        return;
    }
    // The rectangle comes from the entity found on the tile, not from this template, whose place
    // and size may differ. Any covered tile will therefore do to remove the whole entity.
    for (Tile* covered : RectExtension::GetTiles(*entity->As<IRect>(), controller)) {
        if (!covered->HasLayer(entity->Layer())) {
            throw std::out_of_range(fmt::format("Tile NOT have entity :: tile: {}, entity: {}",
                                                tile->ToString(), entity->ToString()));
        }
        covered->RemoveEntity(entity->Layer());
        // The view is optional; without one the entity is removed all the same.
        if (IGameView* const view = controller.GameView()) {
            controller.Start(view->OnDestroyEntity(*covered, *entity, Ignore::Effect));
        }
    }
}

}  // namespace board
