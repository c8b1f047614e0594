#pragma once

#include "engine/scene/scene_object.h"
#include "resources/pool/pool.h"

#include <string>

namespace game {

// An item of the pool for the length of an effect. It goes back however that ends.
class [[nodiscard]] BorrowedItem {
public:
    BorrowedItem(const std::string& itemName, engine::SceneObject& parent)
        : item(resources::Pool::GetItem(itemName, &parent)) {}
    BorrowedItem(const BorrowedItem&) = delete;
    BorrowedItem& operator=(const BorrowedItem&) = delete;
    ~BorrowedItem() {
        if (item) resources::Pool::Abandon(*item);
    }

    engine::SceneObject& operator*() const { return *item; }
    engine::SceneObject* operator->() const { return item.Get(); }

private:
    engine::Handle<engine::SceneObject> item;
};

}  // namespace game
