/*
 * Keeps a block of 32-bit chunks for each type in one vector, in the order in which the types were
 * created, and finds a type by stepping through that vector a block at a time. Cell 40 is bit 8 of
 * its type's second chunk, since 40 / 32 is 1 and 40 % 32 is 8. A type's block has to be created
 * before its bits can be set.
 */
#include "board/swap/job/bit_board.h"

#include <fstream>
#include <stdexcept>

#include <fmt/format.h>

namespace board {

static void SaveToFile(const std::filesystem::path& file, const std::string& text) {
    if (!(std::ofstream(file, std::ios::app) << text << std::endl))
        throw std::runtime_error(fmt::format("{} cannot be written", file.string()));
}

void BitBoard::CreateField(int type) {
    // 81 cells take 81 / 32 + 1 = 3 chunks, and a board without cells still takes one, which keeps
    // the step of the loops over the field above zero.
    field.insert(field.end(), static_cast<size_t>(ChunksPerType()), BitField{type});
}

int BitBoard::GetOffset(int type) const {
    for (int offset = 0; offset < FieldLength(); offset += ChunksPerType()) {
        if (GetField(offset).type == type) return offset;
    }
    return -1;
}

void BitBoard::ClearAllFields() {
    for (BitField& chunk : field)
        chunk.value = 0;
}

std::optional<int> BitBoard::TypeAt(int index) const {
    for (int offset = 0; offset < FieldLength(); offset += ChunksPerType()) {
        if (IsSetAt(offset, index)) return GetField(offset).type;
    }
    return std::nullopt;
}

void BitBoard::SetBits(int type, int index) {
    if (HasField(type)) ChunkOf(type, index).SetBits(index % CHUNK_SIZE);
}

void BitBoard::UnsetBits(int type, int index) {
    if (HasField(type)) ChunkOf(type, index).UnsetBits(index % CHUNK_SIZE);
}

void BitBoard::Move(int from, int to) {
    for (int offset = 0; offset < FieldLength(); offset += ChunksPerType()) {
        if (!IsSetAt(offset, from)) continue;
        UnsetBits(GetField(offset).type, from);
        SetBits(GetField(offset).type, to);
    }
}

std::string BitBoard::ToString(const std::filesystem::path& file) const {
    std::string text;
    for (int offset = 0; offset < FieldLength(); offset += ChunksPerType()) {
        std::string rows;
        for (int row = height - 1; row >= 0; --row) {
            for (int column = 0; column < width; ++column)
                rows += IsSetAt(offset, ToIndex({column, row})) ? '1' : '0';
            if (row > 0) rows += '\n';
        }
        text += fmt::format("type == {}\n{}\n\n", GetField(offset).type, rows);
    }
    if (!file.empty()) SaveToFile(file, text);
    return text;
}

}  // namespace board
