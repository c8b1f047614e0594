#pragma once

#include <string>

namespace engine {
class JsonFields;
}

namespace game {

// What the device remembers of one level.
struct UserLevelData {
    static std::string GetKey(int level);
    // A new record when there is none. A damaged one is reported and set aside under another key, and the
    // level begins anew.
    static UserLevelData Load(int level);
    // On the disk too.
    static void Save(const UserLevelData& data);

    void Fields(engine::JsonFields& fields);

    // Despite its stored name, the game passes the index that counts from 0.
    int levelOneBasedIndex = 0;
    int starCount = 0;
    int failCount = 0;  // before the first clear
    int straightFailCount = 0;
    bool dirty = true;  // not stored
};

// One record for each level that was asked for in this run.
class UserLevelDataContainer {
public:
    // Lives until ClearPool.
    static UserLevelData& Get(int level);
    // For whoever changed the store by another way.
    static void ClearPool();
};

}  // namespace game
