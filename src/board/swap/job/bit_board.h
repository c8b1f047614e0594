#pragma once

#include "board/model/grid/direction.h"

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace board {

// One chunk of one type's cells.
struct BitField {
    void SetBits(int bit) { value |= 1u << bit; }
    void UnsetBits(int bit) { value &= ~(1u << bit); }
    bool IsSet(int bit) const { return (value >> bit & 1) != 0; }

    int type = 0;
    uint32_t value = 0;
};

// A bit for each cell and each type (a colour), in flat memory: any number of threads may read it. A type
// without a field has no cell set, and setting one does nothing.
class BitBoard {
public:
    static constexpr int CHUNK_SIZE = 32;

    BitBoard(int width, int height) : width(width), height(height) {}

    int Width() const { return width; }
    int Height() const { return height; }
    int Length() const { return width * height; }
    Coordinate ToCoordinate(int index) const { return {index % width, index / width}; }
    int ToIndex(Coordinate cell) const { return cell.Column + cell.Row * width; }

    // -- the chunks, type after type
    void CreateField(int type);
    bool HasField(int type) const { return GetOffset(type) >= 0; }
    // Of the type's first chunk; -1 for none.
    int GetOffset(int type) const;
    int FieldLength() const { return static_cast<int>(field.size()); }
    const BitField& GetField(int position) const { return field[static_cast<size_t>(position)]; }
    void SetField(int position, BitField chunk) { field[static_cast<size_t>(position)] = chunk; }
    void ClearAllFields();

    // -- the cells
    bool IsSet(int type, int index) const { return HasField(type) && IsSetAt(GetOffset(type), index); }
    // The same for who knows the offset.
    bool IsSetAt(int offset, int index) const {
        return GetField(offset + index / CHUNK_SIZE).IsSet(index % CHUNK_SIZE);
    }
    // The first that has the cell.
    std::optional<int> TypeAt(int index) const;
    void SetBits(int type, int index);
    void UnsetBits(int type, int index);
    // For every type.
    void Move(int from, int to);

    // Each type's rows from the top. Also added to the file, if one is named.
    std::string ToString(const std::filesystem::path& file = {}) const;

private:
    int ChunksPerType() const { return Length() / CHUNK_SIZE + 1; }
    BitField& ChunkOf(int type, int index) {
        return field[static_cast<size_t>(GetOffset(type) + index / CHUNK_SIZE)];
    }

    int width, height;
    std::vector<BitField> field;
};

}  // namespace board
