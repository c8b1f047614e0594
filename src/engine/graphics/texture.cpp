/*
 * Keeps a picture in up to three forms, straight pixels, multiplied pixels and a texture of the
 * renderer, and makes each when it is first asked for. Pictures with a file are read late and may
 * drop their pixels, since Read can bring them back; those without a file have to keep them. Write
 * changes the straight pixels, keeps existing multiplied ones in step and marks the part that On
 * must upload. Const methods fill these caches too.
 */
#include "engine/graphics/texture.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/graphics/packed_picture.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <utility>

#include <SDL.h>
#include <SDL_image.h>
#include <fmt/format.h>

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

// It draws on the same pixels.
Surface SurfaceOn(std::uint32_t* pixels, int width, int height) {
    // SDL doesn't take over pixels given this way, so the buffer must outlive the surface and is
    // freed by its owner.
    return {SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32),
            SDL_FreeSurface};
}

PixelMemory StraightPixelsOf(SDL_Surface& read) {
    PixelMemory pixels = NewPixels(static_cast<size_t>(read.w) * read.h);
    // Otherwise the blit would blend the picture with what the new buffer holds, rather than copy
    // its alpha.
    SDL_SetSurfaceBlendMode(&read, SDL_BLENDMODE_NONE);
    SDL_BlitSurface(&read, nullptr, SurfaceOn(pixels.get(), read.w, read.h).get(), nullptr);
    return pixels;
}

// Reads bytes in the order red, green, blue, alpha and writes numbers with alpha in the top byte
// and blue in the lowest. Adding 127 rounds to the nearest: a channel of 200 at alpha 128 becomes
// 25727 / 255 = 100.
void Multiply(const std::uint32_t* straight, size_t count, std::uint32_t* multiplied) {
    const auto* pixel = reinterpret_cast<const std::uint8_t*>(straight);
    for (size_t i = 0; i < count; ++i, pixel += 4) {
        const std::uint32_t alpha = pixel[3];
        const auto multiply = [alpha](std::uint32_t channel) { return (channel * alpha + 127) / 255; };
        multiplied[i] = alpha << 24 | multiply(pixel[0]) << 16 | multiply(pixel[1]) << 8 | multiply(pixel[2]);
    }
}

// The way back loses a little: 100 at alpha 128 becomes (25500 + 64) / 128 = 199, where Multiply
// had started from 200.
void Divide(const std::uint32_t* multiplied, size_t count, std::uint32_t* straight) {
    auto* pixel = reinterpret_cast<std::uint8_t*>(straight);
    for (size_t i = 0; i < count; ++i, pixel += 4) {
        const std::uint32_t color = multiplied[i], alpha = color >> 24;
        const auto divide = [color, alpha](int shift) {
            const std::uint32_t channel = color >> shift & 255;
            // A multiplied channel is no greater than its alpha. Where alpha is 0 the channel is 0
            // too, and this returns before the division.
            if (alpha == 255 || channel == 0) return static_cast<std::uint8_t>(channel);
            return static_cast<std::uint8_t>((channel * 255 + alpha / 2) / alpha);
        };
        pixel[0] = divide(16);
        pixel[1] = divide(8);
        pixel[2] = divide(0);
        pixel[3] = static_cast<std::uint8_t>(alpha);
    }
}

// Only `a` may be empty, as at the first Write; Write itself turns away an empty part.
PixelRect Enclosing(const PixelRect& a, const PixelRect& b) {
    if (a.IsEmpty()) return b;
    const int left = std::min(a.x, b.x), top = std::min(a.y, b.y);
    return {left, top, std::max(a.Right(), b.Right()) - left, std::max(a.Bottom(), b.Bottom()) - top};
}

}  // namespace

Texture::Texture(std::filesystem::path file) : file(std::move(file)) {}

Texture::Texture(int width, int height)
    : width(width), height(height), straight(TransparentPixels(static_cast<size_t>(width) * height)) {}

// Going through Write marks the whole picture as painted and written. `pixels` needs four bytes
// for each pixel.
Texture::Texture(int width, int height, const std::vector<std::uint8_t>& pixels) : Texture(width, height) {
    Write({0, 0, width, height}, pixels);
}

Texture::~Texture() {
    Release();
}

void Texture::Load() const {
    if (!IsLoaded()) Read();
}

void Texture::Unload() const {
    // Without a file the pixels could not be had again.
    if (file.empty()) return;
    Release();
    straight.reset();
    multiplied.reset();
    copies.reset();
}

ScaledCopies& Texture::Copies() const {
    if (!copies) copies = std::make_unique<ScaledCopies>();
    return *copies;
}

void Texture::Release() const {
    // SDL destroys a renderer's textures along with it, so the texture is freed here only while
    // its renderer lives.
    if (texture && owner.lock()) SDL_DestroyTexture(texture);
    texture = nullptr;
}

SDL_Texture* Texture::On(const std::shared_ptr<SDL_Renderer>& renderer) const {
    if (texture && owner.lock() == renderer && written.IsEmpty()) return texture;
    // This may read the file, and so has to come before width and height are used below.
    const std::uint32_t* const pixels = StraightPixels();
    if (!pixels) return nullptr;
    if (!texture || owner.lock() != renderer) {
        Release();
        texture = SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width,
                                    height);
        if (!texture) return nullptr;
        owner = renderer;
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        // A new texture is empty, so all of it is uploaded, not just what was written last.
        written = {0, 0, width, height};
    }
    const SDL_Rect part{written.x, written.y, written.width, written.height};
    // The source begins at the part's first pixel, but its rows are as long as the whole
    // picture's: at a width of 100, a part at (10, 3) begins at pixel 310.
    SDL_UpdateTexture(texture, &part, pixels + part.y * width + part.x, width * 4);
    written = {};
    // A file can be read again should the renderer change.
    if (!file.empty()) {
        straight.reset();
        multiplied.reset();
    }
    return texture;
}

const std::uint32_t* Texture::MultipliedPixels() const {
    if (multiplied || (!straight && !Read())) return multiplied.get();
    // Read fills one of the two forms, depending on the kind of file, so this has to be asked
    // again after it.
    if (multiplied) return multiplied.get();
    multiplied = TransparentPixels(static_cast<size_t>(width) * height);
    // Outside the painted part a picture without a file is transparent, as the new buffer already
    // is.
    const PixelRect part = file.empty() ? painted : PixelRect{0, 0, width, height};
    for (int y = part.y; y < part.Bottom(); ++y) {
        const int first = y * width + part.x;
        Multiply(&straight[first], part.width, &multiplied[first]);
    }
    if (!file.empty()) straight.reset();
    return multiplied.get();
}

const std::uint32_t* Texture::StraightPixels() const {
    if (straight || (!multiplied && !Read())) return straight.get();
    if (straight) return straight.get();
    const size_t count = static_cast<size_t>(width) * height;
    // Reached when only multiplied pixels exist, as after a packed file or FromMultiplied.
    straight = NewPixels(count);
    Divide(multiplied.get(), count, straight.get());
    return straight.get();
}

std::shared_ptr<Texture> Texture::FromAlpha(int width, int height, const std::vector<std::uint8_t>& alpha) {
    std::vector<std::uint8_t> pixels(alpha.size() * 4, 255);
    for (size_t i = 0; i < alpha.size(); ++i)
        pixels[i * 4 + 3] = alpha[i];
    return std::make_shared<Texture>(width, height, pixels);
}

std::shared_ptr<Texture> Texture::FromPng(std::string_view bytes) {
    // Width and height stand at fixed places. A few bytes may claim gigabytes, so they are looked at first.
    constexpr Uint32 longestSide = 4096;
    using Stream = std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)>;
    const Stream stream(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
    if (!stream || !IMG_isPNG(stream.get())) throw std::runtime_error("this is no PNG");
    // A PNG has 8 bytes of signature, then the length and the name of its first chunk, 4 bytes
    // each; width and height follow, highest byte first.
    SDL_RWseek(stream.get(), 16, RW_SEEK_SET);
    if (SDL_ReadBE32(stream.get()) > longestSide || SDL_ReadBE32(stream.get()) > longestSide)
        throw std::runtime_error("the PNG is too large");
    // The loader reads from where the stream stands.
    SDL_RWseek(stream.get(), 0, RW_SEEK_SET);

    const Surface read(IMG_LoadPNG_RW(stream.get()), SDL_FreeSurface);
    if (!read) throw std::runtime_error(fmt::format("the PNG is damaged: {}", SDL_GetError()));
    auto made = std::make_shared<Texture>(std::filesystem::path());
    made->width = read->w;
    made->height = read->h;
    made->straight = StraightPixelsOf(*read);
    // Without this MultipliedPixels would take the picture for an unpainted one and leave it
    // transparent.
    made->painted = {0, 0, read->w, read->h};
    return made;
}

// Takes the buffer over. It must hold width * height pixels, laid out as Multiply writes them.
std::unique_ptr<Texture> Texture::FromMultiplied(int width, int height, PixelMemory pixels) {
    auto made = std::make_unique<Texture>(std::filesystem::path());
    made->width = width;
    made->height = height;
    made->multiplied = std::move(pixels);
    return made;
}

bool Texture::Read() const {
    // A failure is remembered, so a broken file is reported once and not tried again at each
    // drawing.
    if (unreadable || file.empty()) return false;
    try {
        if (file.extension() == PackedPicture::extension) {
            PackedPicture picture = PackedPicture::Unpack(ReadFile(file).value_or(""));
            width = picture.width;
            height = picture.height;
            multiplied = std::move(picture.pixels);
        } else {
            const Surface read(IMG_Load(file.c_str()), SDL_FreeSurface);
            if (!read) throw std::runtime_error(SDL_GetError());
            width = read->w;
            height = read->h;
            straight = StraightPixelsOf(*read);
        }
    } catch (const std::runtime_error& error) {
        unreadable = true;
        Console::Write(ConsoleEntry::Error, fmt::format("Can't read {}: {}", file.string(), error.what()));
    }
    return !unreadable;
}

int Texture::Width() const {
    // A width of 0 means that the file hasn't been read yet. If it can't be read, the size stays
    // 0.
    if (width == 0) Read();
    return width;
}

int Texture::Height() const {
    if (width == 0) Read();
    return height;
}

std::vector<std::uint8_t> Texture::Pixels() const {
    const std::uint32_t* const pixels = StraightPixels();
    if (!pixels) return {};
    const auto* const first = reinterpret_cast<const std::uint8_t*>(pixels);
    return {first, first + static_cast<size_t>(width) * height * 4};
}

std::string Texture::ToPng() const {
    const std::uint32_t* const pixels = StraightPixels();
    // Without pixels the source is null and the buffer empty; SDL then makes no stream, and this
    // ends in the exception below.
    const Surface source =
        pixels ? SurfaceOn(straight.get(), width, height) : Surface(nullptr, SDL_FreeSurface);
    // Room for a picture that can't be packed at all.
    std::string bytes(source ? static_cast<size_t>(source->pitch + 1) * height * 9 / 8 + 1024 : 0, '\0');
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> memory(
        SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
    if (!memory || IMG_SavePNG_RW(source.get(), memory.get(), 0) != 0)
        throw std::runtime_error(fmt::format("Can't make a PNG: {}", SDL_GetError()));
    // The stream's position tells how much of the reserved room the PNG took.
    bytes.resize(static_cast<size_t>(SDL_RWtell(memory.get())));
    return bytes;
}

// `part` must lie within the picture, and `pixels` holds its rows without gaps, four bytes for
// each pixel. The file is read first, so that what lies around the part is kept; only then may its
// path be cleared.
void Texture::Write(const PixelRect& part, const std::vector<std::uint8_t>& pixels) {
    if (part.IsEmpty() || !StraightPixels()) return;
    // It is no longer what its file holds.
    if (!std::exchange(file, {}).empty()) painted = {0, 0, width, height};
    for (int y = 0; y < part.height; ++y) {
        const int first = (part.y + y) * width + part.x;
        std::memcpy(&straight[first], &pixels[static_cast<size_t>(y) * part.width * 4],
                    static_cast<size_t>(part.width) * 4);
        // Only the changed stretch of the row is multiplied again.
        if (multiplied) Multiply(&straight[first], part.width, &multiplied[first]);
    }
    // The scaled copies were made from the old pixels.
    copies.reset();
    painted = Enclosing(painted, part);
    written = Enclosing(written, part);
}

}  // namespace engine
