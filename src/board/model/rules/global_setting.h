#pragma once

#include "board/model/grid/arena.h"
#include "board/model/rules/parameter.h"

#include <cstdint>
#include <limits>
#include <span>
#include <string_view>

namespace board {

class GameController;
class PlayGameController;
class Tile;

enum class GlobalSettingIndex : int32_t {
    NONE = std::numeric_limits<int32_t>::min(),
    NORMAL_PIECE = 1,
    SPAWN_PIECE = 2,
    SCORE = 3,
    CAMERA = 4,
    CASCADING = 5,
    MYSTERY = 6,
    TIME_BOMB = 7,
    DIFFICULTY = 8,
    PIECE_SPREADER = 9,
    BOSS = 10,
    REVERSE_GRAVITY = 11,
    BOOSTER = 12,
};
constexpr std::string_view EnumNames(GlobalSettingIndex) {
    return "NORMAL_PIECE = 1, SPAWN_PIECE, SCORE, CAMERA, CASCADING, MYSTERY, TIME_BOMB, DIFFICULTY, "
           "PIECE_SPREADER, BOSS, REVERSE_GRAVITY, BOOSTER";
}

// An option of a whole level. Each controller has copies of its own, in its arena, made from those of the
// game's initializer.
class GlobalSetting {
public:
    virtual ~GlobalSetting() = default;
    GlobalSetting& operator=(const GlobalSetting&) = delete;
    virtual GlobalSetting* Clone(Arena& arena) const = 0;
    // After Clone into a copy of the board: its tiles take the place of those that the setting knows.
    virtual void MoveToCopy(std::span<Tile* const> /*copiedTiles*/) {}

    GlobalSettingIndex Index() const { return index; }
    // A level holds at most one setting of this kind.
    virtual bool Exclusive() const = 0;
    // The setting that a loaded one replaces.
    virtual bool IsEqual(const GlobalSetting* other) const { return other && other->index == index; }
    virtual void OnStartGame(PlayGameController&) {}
    virtual void InitializeAfterLoad(GameController&) {}
    virtual void AfterInitialize(GameController&) {}

    virtual void SetParameter(const Parameter* parameter) = 0;
    virtual Parameter* GetParameter() = 0;
    virtual const std::type_info& GetParameterType() const = 0;

protected:
    explicit GlobalSetting(GlobalSettingIndex index) : index(index) {}
    GlobalSetting(const GlobalSetting&) = default;

private:
    GlobalSettingIndex index;
};

template <typename T>
class GlobalSettingWithParameter : public WithParameter<T, GlobalSetting> {
protected:
    explicit GlobalSettingWithParameter(GlobalSettingIndex index, T parameter = {})
        : WithParameter<T, GlobalSetting>(std::move(parameter), index) {}
};

}  // namespace board
