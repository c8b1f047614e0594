#include "engine/graphics/texture.h"

#include "engine/core/console.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <utility>

#include <SDL.h>
#include <SDL_image.h>
#include <fmt/format.h>

namespace engine {
namespace {

SDL_Surface* NewSurface(int width, int height) {
    return SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32);
}

void Multiply(const std::uint8_t* pixel, size_t count, std::uint32_t* multiplied) {
    for (size_t i = 0; i < count; ++i, pixel += 4) {
        const std::uint32_t alpha = pixel[3];
        const auto multiply = [alpha](std::uint32_t channel) { return (channel * alpha + 127) / 255; };
        multiplied[i] = alpha << 24 | multiply(pixel[0]) << 16 | multiply(pixel[1]) << 8 | multiply(pixel[2]);
    }
}

}  // namespace

Texture::Texture(std::filesystem::path file) : file(std::move(file)) {}

Texture::Texture(int width, int height) : surface(NewSurface(width, height)), width(width), height(height) {}

Texture::Texture(int width, int height, const std::vector<std::uint8_t>& pixels) : Texture(width, height) {
    Write({0, 0, width, height}, pixels);
}

Texture::~Texture() {
    Release();
    SDL_FreeSurface(surface);
}

void Texture::Load() const {
    if (!IsLoaded()) Surface();
}

void Texture::Unload() const {
    if (file.empty()) return;
    Release();
    SDL_FreeSurface(std::exchange(surface, nullptr));
    multiplied = std::vector<std::uint32_t>();
    copies.reset();
}

ScaledCopies& Texture::Copies() const {
    if (!copies) copies = std::make_unique<ScaledCopies>();
    return *copies;
}

void Texture::Release() const {
    if (texture && owner.lock()) SDL_DestroyTexture(texture);
    texture = nullptr;
}

SDL_Texture* Texture::On(const std::shared_ptr<SDL_Renderer>& renderer) const {
    if (texture && owner.lock() == renderer && written.IsEmpty()) return texture;
    const SDL_Surface* source = Surface();
    if (!source) return nullptr;
    if (!texture || owner.lock() != renderer) {
        Release();
        texture = SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width,
                                    height);
        if (!texture) return nullptr;
        owner = renderer;
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        written = {0, 0, width, height};
    }
    const SDL_Rect part{written.x, written.y, written.width, written.height};
    const auto* first =
        static_cast<const std::uint8_t*>(source->pixels) + part.y * source->pitch + part.x * 4;
    SDL_UpdateTexture(texture, &part, first, source->pitch);
    written = {};
    // A file can be read again should the renderer change.
    if (!file.empty()) SDL_FreeSurface(std::exchange(surface, nullptr));
    return texture;
}

const std::uint32_t* Texture::MultipliedPixels() const {
    if (!multiplied.empty()) return multiplied.data();
    const std::vector<std::uint8_t> pixels = Pixels();
    if (pixels.empty()) return nullptr;
    multiplied.resize(pixels.size() / 4);
    Multiply(pixels.data(), multiplied.size(), multiplied.data());
    if (!file.empty()) SDL_FreeSurface(std::exchange(surface, nullptr));
    return multiplied.data();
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
    using Picture = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    const Stream stream(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
    if (!stream || !IMG_isPNG(stream.get())) throw std::runtime_error("this is no PNG");
    SDL_RWseek(stream.get(), 16, RW_SEEK_SET);
    if (SDL_ReadBE32(stream.get()) > longestSide || SDL_ReadBE32(stream.get()) > longestSide)
        throw std::runtime_error("the PNG is too large");
    SDL_RWseek(stream.get(), 0, RW_SEEK_SET);

    const Picture read(IMG_LoadPNG_RW(stream.get()), SDL_FreeSurface);
    if (!read) throw std::runtime_error(fmt::format("the PNG is damaged: {}", SDL_GetError()));
    auto made = std::make_shared<Texture>(read->w, read->h);
    SDL_SetSurfaceBlendMode(read.get(), SDL_BLENDMODE_NONE);
    SDL_BlitSurface(read.get(), nullptr, made->surface, nullptr);
    return made;
}

std::unique_ptr<Texture> Texture::FromMultiplied(int width, int height, std::vector<std::uint32_t> pixels) {
    auto made = std::make_unique<Texture>(std::filesystem::path());
    made->width = width;
    made->height = height;
    made->multiplied = std::move(pixels);
    return made;
}

SDL_Surface* Texture::Surface() const {
    if (surface || unreadable) return surface;
    SDL_Surface* read = IMG_Load(file.c_str());
    if (read) {
        surface = SDL_ConvertSurfaceFormat(read, SDL_PIXELFORMAT_RGBA32, 0);
        SDL_FreeSurface(read);
    }
    unreadable = !surface;
    if (unreadable) {
        Console::Write(ConsoleEntry::Error, fmt::format("Can't read {}: {}", file.string(), SDL_GetError()));
        return nullptr;
    }
    width = surface->w;
    height = surface->h;
    return surface;
}

int Texture::Width() const {
    if (width == 0) Surface();
    return width;
}

int Texture::Height() const {
    if (width == 0) Surface();
    return height;
}

std::vector<std::uint8_t> Texture::Pixels() const {
    const SDL_Surface* source = Surface();
    if (!source) return {};
    const size_t rowLength = static_cast<size_t>(width) * 4;
    std::vector<std::uint8_t> pixels(rowLength * height);
    for (int y = 0; y < height; ++y)
        std::memcpy(&pixels[y * rowLength], static_cast<std::uint8_t*>(source->pixels) + y * source->pitch,
                    rowLength);
    return pixels;
}

std::string Texture::ToPng() const {
    SDL_Surface* const source = Surface();
    // Room for a picture that can't be packed at all.
    std::string bytes(source ? static_cast<size_t>(source->pitch + 1) * height * 9 / 8 + 1024 : 0, '\0');
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> memory(
        SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size())), SDL_RWclose);
    if (!memory || IMG_SavePNG_RW(source, memory.get(), 0) != 0)
        throw std::runtime_error(fmt::format("Can't make a PNG: {}", SDL_GetError()));
    bytes.resize(static_cast<size_t>(SDL_RWtell(memory.get())));
    return bytes;
}

void Texture::Write(const PixelRect& part, const std::vector<std::uint8_t>& pixels) {
    if (part.IsEmpty() || !Surface()) return;
    // It is no longer what its file holds.
    file.clear();
    const size_t rowLength = static_cast<size_t>(part.width) * 4;
    for (int y = 0; y < part.height; ++y) {
        auto* row = static_cast<std::uint8_t*>(surface->pixels) + (part.y + y) * surface->pitch + part.x * 4;
        std::memcpy(row, &pixels[y * rowLength], rowLength);
        if (!multiplied.empty()) Multiply(row, part.width, &multiplied[(part.y + y) * width + part.x]);
    }
    copies.reset();
    if (written.IsEmpty()) {
        written = part;
    } else {
        const int left = std::min(written.x, part.x), top = std::min(written.y, part.y);
        written = {left, top, std::max(written.Right(), part.Right()) - left,
                   std::max(written.Bottom(), part.Bottom()) - top};
    }
}

}  // namespace engine
