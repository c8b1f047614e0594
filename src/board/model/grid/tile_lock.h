#pragma once

#include "board/model/grid/tile.h"

#include <utility>

namespace board {

// Holds one lock of a tile and releases it when it goes, also when what it waited for failed or was
// cancelled. A lock that is forgotten freezes the board for good.
class [[nodiscard]] TileLock {
public:
    enum class Kind : uint8_t { Full, Drop, FlyAway, Rainbow };

    TileLock() = default;
    explicit TileLock(Tile& lockedTile, Kind kind = Kind::Full) : tile(&lockedTile), kind(kind) {
        switch (kind) {
            case Kind::Full:
                tile->Lock();
                break;
            case Kind::Drop:
                tile->LockDrop();
                break;
            case Kind::FlyAway:
                tile->LockFlyAway();
                break;
            case Kind::Rainbow:
                tile->LockRainbow();
                break;
        }
    }
    TileLock(TileLock&& other) noexcept : tile(std::exchange(other.tile, nullptr)), kind(other.kind) {}
    TileLock& operator=(TileLock&& other) noexcept {
        if (this != &other) {
            Release();
            tile = std::exchange(other.tile, nullptr);
            kind = other.kind;
        }
        return *this;
    }
    ~TileLock() { Release(); }

    void Release() {
        Tile* const released = std::exchange(tile, nullptr);
        if (!released) return;
        switch (kind) {
            case Kind::Full:
                released->Unlock();
                break;
            case Kind::Drop:
                released->UnlockDrop();
                break;
            case Kind::FlyAway:
                released->UnlockFlyAway();
                break;
            case Kind::Rainbow:
                released->UnlockRainbow();
                break;
        }
    }

private:
    Tile* tile = nullptr;
    Kind kind = Kind::Full;
};

// Lifts locks that others hold on a tile, for a hit that has to get through them, and takes them again.
class [[nodiscard]] LiftedLocks {
public:
    explicit LiftedLocks(Tile& tile) : LiftedLocks(tile, tile.GetLockCount()) {}
    LiftedLocks(Tile& tile, int count) : tile(tile), count(count) {
        for (int lock = 0; lock < count; ++lock)
            tile.Unlock();
    }
    LiftedLocks(const LiftedLocks&) = delete;
    LiftedLocks& operator=(const LiftedLocks&) = delete;
    ~LiftedLocks() {
        for (int lock = 0; lock < count; ++lock)
            tile.Lock();
    }

private:
    Tile& tile;
    int count;
};

}  // namespace board
