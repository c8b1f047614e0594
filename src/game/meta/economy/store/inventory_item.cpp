#include "game/meta/economy/store/inventory_item.h"

#include "engine/core/json/json_record.h"
#include "foundation/diagnostics/assertion.h"
#include "game/meta/economy/store/tillward_instance.h"

namespace game {

InventoryItem InventoryItem::FromId(const std::string& id) {
    const TillwardInstance* const catalogue = TillwardInstance::Instance();
    const InventoryItem* const definition = catalogue ? catalogue->GetInventoryItemByID(id) : nullptr;
    if (!foundation::Assertion::Check(definition, "Inventory Item Not Found : " + id))
        return {.id = id, .hidden = false};
    InventoryItem item = *definition;
    if (item.IsInfinite()) item.count = infiniteCount;
    return item;
}

void InventoryItem::Fields(engine::JsonFields& fields) {
    fields.Required("id", id);
    fields("name", name);
    fields("count", count);
    fields("consumable", consumable);
    fields("hidden", hidden);
    fields("unitPrice", unitPrice);
}

}  // namespace game
