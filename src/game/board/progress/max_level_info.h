#pragma once

namespace engine {
class JsonFields;
}

namespace game {

// How many levels there are, and how many there were when the player last had some left.
class MaxLevelInfo {
public:
    explicit MaxLevelInfo(int levelCount = 0) : levelCount(levelCount) {}
    void Fields(engine::JsonFields& fields);

    int RealMaxLevel() const { return levelCount; }
    // As it is stored; the first question stores the real one.
    int MaxLevelOfLastVersion() const;
    void SetMaxLevelToRealLevel() const;

private:
    int levelCount;
};

}  // namespace game
