/*
 * Keeps the entities of a tile in two orders, by arrival and by layer, together with the masks
 * that sum up their rules and traits. Add extends the masks by one entity, while Remove builds
 * them anew from those that are left.
 */
#include "board/model/grid/entity_list.h"

#include <stdexcept>

namespace board {

void EntityListWithCache::Add(Entity* entity) {
    if (!entity) return;
    // Checked before anything changes, so a throw leaves the list as it was.
    if (Find(entity->Layer())) throw std::logic_error("Layer entity already have");
    // A capability is claimed by its trait and reached by its accessor; one without the other is a slip.
    assert(entity->Has(Trait::Color) == (entity->AsColor() != nullptr));
    assert(entity->Has(Trait::Rect) == (entity->AsRect() != nullptr));
    assert(entity->Has(Trait::Durability) == (entity->AsDurability() != nullptr));
    assert(entity->Has(Trait::Group) == (entity->AsGroup() != nullptr));
    assert(entity->Has(Trait::ChangeEveryTurn) == (entity->AsChangeEveryTurn() != nullptr));
    assert(entity->Has(Trait::Validator) == (entity->AsValidator() != nullptr));

    // Finds the first entity on a lower layer: with layers 5, 3 and 1 present, a new 4 goes to
    // place 1.
    const auto lower = std::find_if(sorted.begin(), sorted.end(),
                                    [&](const Entity* other) { return other->Layer() < entity->Layer(); });
    sorted.Insert(static_cast<int>(lower - sorted.begin()), entity);
    list.Add(entity);
    if (entity->Layer() == Layer::PIECE) piece = entity;
    Combine(*entity);
}

bool EntityListWithCache::Remove(Layer layer) {
    Entity* const entity = Find(layer);
    if (!entity) return false;
    list.Remove(entity);
    sorted.Remove(entity);
    if (entity == piece) piece = nullptr;

    // The bits of one entity can't be subtracted, since another may have set the same ones.
    anyAnswers = byState = {};
    // Starting from every rule makes an empty tile answer yes to All and no to Any.
    allAnswers = Rules::All();
    traits = {};
    for (const Entity* other : list)
        Combine(*other);
    return true;
}

void EntityListWithCache::Clear() {
    while (!empty())
        Remove(list.front()->Layer());
}

void EntityListWithCache::Combine(const Entity& entity) {
    // Answers by state stay out of this mask, so that Any goes on to ask AnyNow.
    anyAnswers = anyAnswers | entity.answers.Without(entity.byState);
    // Here they count as a possible yes: a fixed no from one entity settles All without asking the
    // others.
    allAnswers = allAnswers & (entity.answers | entity.byState);
    byState = byState | entity.byState;
    traits = traits | entity.traits;
}

bool EntityListWithCache::AnyNow(Rule rule) const {
    return std::any_of(begin(), end(), [&](const Entity* entity) { return entity->Answers(rule); });
}

bool EntityListWithCache::AllNow(Rule rule) const {
    return std::all_of(begin(), end(), [&](const Entity* entity) { return entity->Answers(rule); });
}

}  // namespace board
