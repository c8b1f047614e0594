#include "engine/graphics/pixel_memory.h"

#include <new>

#include <sys/mman.h>

namespace engine {
namespace {

constexpr size_t memoryPage = 4096;

// The system would hand it out page by page as it is written, which takes longer than drawing a frame.
void TakeNow(void* memory, size_t size) {
#ifdef MADV_POPULATE_WRITE
    const auto begin = (reinterpret_cast<std::uintptr_t>(memory) + memoryPage - 1) / memoryPage * memoryPage;
    const auto end = (reinterpret_cast<std::uintptr_t>(memory) + size) / memoryPage * memoryPage;
    // Older systems refuse, and lose nothing.
    if (begin < end) madvise(reinterpret_cast<void*>(begin), end - begin, MADV_POPULATE_WRITE);
#endif
}

}  // namespace

PixelMemory NewPixels(size_t count) {
    const size_t size = count * sizeof(std::uint32_t);
    PixelMemory pixels(static_cast<std::uint32_t*>(std::malloc(size)));
    if (!pixels) throw std::bad_alloc();
    if (size >= 16 * memoryPage) TakeNow(pixels.get(), size);
    return pixels;
}

PixelMemory TransparentPixels(size_t count) {
    PixelMemory pixels(static_cast<std::uint32_t*>(std::calloc(count, sizeof(std::uint32_t))));
    if (!pixels) throw std::bad_alloc();
    return pixels;
}

}  // namespace engine
