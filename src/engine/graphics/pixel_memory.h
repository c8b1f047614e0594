#pragma once

#include <cstdint>
#include <cstdlib>
#include <memory>

namespace engine {

struct FreeMemory {
    void operator()(void* memory) const { std::free(memory); }
};

// Room for the pixels of a picture, which may be millions: whoever asks for it is the only one to write them.
using PixelMemory = std::unique_ptr<std::uint32_t[], FreeMemory>;

// They hold anything.
PixelMemory NewPixels(size_t count);
// They are 0, and take up no memory until they are written.
PixelMemory TransparentPixels(size_t count);

}  // namespace engine
