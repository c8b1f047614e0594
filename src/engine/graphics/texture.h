#pragma once

#include "engine/graphics/pixel_memory.h"
#include "engine/graphics/pixel_region.h"
#include "engine/graphics/scaled_copies.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// A picture from a file, which is read when it is first drawn, or one made while the game runs.
class Texture {
public:
    explicit Texture(std::filesystem::path file);
    // Transparent until something is written.
    Texture(int width, int height);
    // Pixels are red, green, blue, alpha, one byte each, row by row from the top.
    Texture(int width, int height, const std::vector<std::uint8_t>& pixels);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    // White with the given alpha, one byte a pixel, row by row from the top.
    static std::shared_ptr<Texture> FromAlpha(int width, int height, const std::vector<std::uint8_t>& alpha);
    // Throws when the bytes are no PNG, or one larger than any screen.
    static std::shared_ptr<Texture> FromPng(std::string_view bytes);
    // Only for drawing in memory: pixels as MultipliedPixels gives them.
    static std::unique_ptr<Texture> FromMultiplied(int width, int height, PixelMemory pixels);

    void Load() const;
    // Frees what can be read from its file again.
    void Unload() const;
    bool IsLoaded() const { return straight || multiplied || texture; }

    int Width() const;
    int Height() const;
    std::vector<std::uint8_t> Pixels() const;
    // The bytes of a PNG file. Throws when it has no picture.
    std::string ToPng() const;
    // Replaces a part of it.
    void Write(const PixelRect& part, const std::vector<std::uint8_t>& pixels);

    // For the painter: none when the file can't be read, which the console hears of once.
    SDL_Texture* On(const std::shared_ptr<SDL_Renderer>& renderer) const;
    // The same for drawing in memory: 0xaarrggbb, the colours multiplied by their opacity.
    const std::uint32_t* MultipliedPixels() const;
    ScaledCopies& Copies() const;
    // Since it was last unloaded. Its copies may then be all that is needed.
    bool WasDrawn() const { return copies || texture; }

private:
    // Fills one of the two kinds of pixels. False when the file can't be read.
    bool Read() const;
    const std::uint32_t* StraightPixels() const;
    void Release() const;

    std::filesystem::path file;
    mutable bool unreadable = false;
    mutable int width = 0, height = 0;
    // Four bytes each as Pixels gives them, and as MultipliedPixels does. Either comes from the other when it
    // is asked for; what is written is kept in the first.
    mutable PixelMemory straight, multiplied;
    PixelRect painted;  // outside of it nothing was ever written
    // A renderer takes its textures with it.
    mutable std::weak_ptr<SDL_Renderer> owner;
    mutable SDL_Texture* texture = nullptr;
    mutable PixelRect written;  // since the last upload
    mutable std::unique_ptr<ScaledCopies> copies;
};

}  // namespace engine
