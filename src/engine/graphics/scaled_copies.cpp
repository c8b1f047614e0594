/*
 * Makes smaller copies of a texture by averaging its texels, and keeps them for the next frames.
 * StandsStill counts how long a shape has been seen without a break, which lets a caller wait
 * before it asks Fitting for a copy. Fitting keeps several copies and drops the one unused for
 * longest; Usual keeps a single one. Once a copy is made, its source is unloaded, unless it is the
 * texture these copies belong to.
 */
#include "engine/graphics/scaled_copies.h"

#include "engine/graphics/texture.h"

#include <algorithm>
#include <cstdint>

namespace engine {
namespace {

// More than a screen shows of one picture, unless they are particles.
constexpr size_t mostShapes = 12;
constexpr long framesToStandStill = 8;

// Two channels of a pixel in each half, with room to be multiplied by 256ths.
std::uint64_t Spread(std::uint32_t pixel) {
    // 0xAABBCCDD becomes 0x00AA00CC00BB00DD. Each channel has 16 bits, enough for 255 * 256 =
    // 65280.
    return (pixel | std::uint64_t{pixel} << 24) & 0x00ff00ff00ff00ff;
}

std::uint32_t Gather(std::uint64_t sum) {
    // The added 0x80 rounds to the nearest value. 65280 + 128 still fits in 16 bits, so no channel
    // spills into its neighbour.
    const std::uint64_t channels = (sum + 0x0080008000800080) >> 8 & 0x00ff00ff00ff00ff;
    return static_cast<std::uint32_t>(channels | channels >> 24);
}

// The texels of a row or column that one pixel of the copy covers, and by how many 256ths of it each.
struct Footprint {
    int first;
    std::vector<int> shares;
};

// From 5 texels to 2 pixels, the first pixel starts at texel 0 and gets the shares 102, 102 and
// 52: two whole texels and half of the third.
std::vector<Footprint> Footprints(std::int64_t from, std::int64_t to) {
    std::vector<Footprint> footprints(to);
    for (std::int64_t pixel = 0; pixel < to; ++pixel) {
        Footprint& footprint = footprints[pixel];
        footprint.first = static_cast<int>(pixel * from / to);
        int given = 0;
        for (std::int64_t texel = footprint.first; given < 256; ++texel) {
            // Counts all that is covered up to this texel, and the share is what has been added.
            // What rounding cuts from one goes to a later one, so the shares add up to exactly 256
            // and an even colour stays as it is.
            const auto covered =
                static_cast<int>(std::min((texel + 1) * to - pixel * from, from) * 256 / from);
            footprint.shares.push_back(covered - given);
            given = covered;
        }
    }
    return footprints;
}

// Each pixel is the mean of what it covers.
std::unique_ptr<Texture> Shrink(const Texture& source, const ScaledCopies::Shape& shape) {
    const int sourceWidth = source.Width();
    // A copy is not larger than its source either way: 100 by 50 asked for as 200 by 25 becomes
    // 100 by 25. If nothing shrinks, there is no copy.
    const int width = std::min(shape.width, sourceWidth), height = std::min(shape.height, source.Height());
    if (width <= 0 || height <= 0 || (width == sourceWidth && height == source.Height())) return nullptr;
    const std::uint32_t* const texels = source.MultipliedPixels();
    if (!texels) return nullptr;

    const std::vector<Footprint> columns = Footprints(sourceWidth, width);
    PixelMemory pixels = NewPixels(static_cast<size_t>(width) * height);
    std::uint32_t* next = pixels.get();
    // One sum for each column of the source. The rows that a line of the copy covers are added up
    // here first, then the columns of each pixel, so a texel counts by its row's share times its
    // column's.
    std::vector<std::uint64_t> line(sourceWidth);
    for (const Footprint& row : Footprints(source.Height(), height)) {
        std::ranges::fill(line, 0);
        // Runs on from row to row without being set again, as the rows lie in memory without gaps.
        const std::uint32_t* texel = texels + static_cast<size_t>(row.first) * sourceWidth;
        for (const int share : row.shares) {
            for (std::uint64_t& sum : line)
                sum += Spread(*texel++) * share;
        }
        for (const Footprint& column : columns) {
            std::uint64_t sum = 0;
            for (size_t i = 0; i < column.shares.size(); ++i)
                sum += Spread(Gather(line[column.first + i])) * column.shares[i];
            *next++ = Gather(sum);
        }
    }
    return Texture::FromMultiplied(width, height, std::move(pixels));
}

// The finer picture of a sprite is large, and can be read again. The one that has these copies stays.
void Forget(const Texture& source, const ScaledCopies& copies) {
    if (&source.Copies() != &copies) source.Unload();
}

}  // namespace

ScaledCopies::ScaledCopies() = default;
ScaledCopies::~ScaledCopies() = default;

// A shape first seen in frame 10 and in each one since stands still from frame 18 on. A frame left
// out starts the count anew; being asked twice in one frame does no harm.
bool ScaledCopies::StandsStill(const Shape& shape, long frame) {
    if (HasFitting(shape)) return true;
    const auto seen = std::ranges::find(sightings, shape, &Sighting::shape);
    if (seen != sightings.end() && seen->lastFrame >= frame - 1) {
        seen->lastFrame = frame;
        return frame - seen->firstFrame >= framesToStandStill;
    }
    // Shapes seen in the last frame stay, since they may still come in this one. If the list is
    // full even so, the new shape isn't noted and tries again later.
    std::erase_if(sightings, [frame](const Sighting& old) { return old.lastFrame < frame - 1; });
    if (sightings.size() < mostShapes) sightings.push_back({shape, frame, frame});
    return false;
}

bool ScaledCopies::HasFitting(const Shape& shape) const {
    return std::ranges::find(fitting, shape, &Copy::shape) != fitting.end();
}

const Texture& ScaledCopies::Fitting(const Texture& source, const Shape& shape) {
    const auto known = std::ranges::find(fitting, shape, &Copy::shape);
    if (known != fitting.end()) {
        // The copy just used moves to the end, so the first is the one unused for longest and goes
        // when room is needed.
        std::rotate(known, known + 1, fitting.end());
    } else {
        if (fitting.size() == mostShapes) fitting.erase(fitting.begin());
        // Kept even if Shrink gives null, so that it isn't tried again for this shape while the
        // entry lasts.
        fitting.push_back({shape, Shrink(source, shape)});
        if (fitting.back().texture) Forget(source, *this);
    }
    return fitting.back().Or(source);
}

const Texture& ScaledCopies::Usual(const Texture& source, const Shape& shape) {
    // A new shape replaces the only copy, as when the screen's pixels per unit change.
    if (usual.shape != shape) {
        usual = {shape, Shrink(source, shape)};
        if (usual.texture) Forget(source, *this);
    }
    return usual.Or(source);
}

}  // namespace engine
