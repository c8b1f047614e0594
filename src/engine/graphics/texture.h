#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <vector>

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Texture;

namespace engine {

// A picture. It is read when it is first drawn and lives on the graphics card from then on; one that was made
// from pixels keeps them.
class Texture {
public:
    explicit Texture(std::filesystem::path file);
    // Pixels are red, green, blue, alpha, one byte each, row by row from the top.
    Texture(int width, int height, const std::vector<std::uint8_t>& pixels);
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;
    ~Texture();

    // A white picture with the given alpha, one byte a pixel, row by row from the top.
    static std::shared_ptr<Texture> FromAlpha(int width, int height, const std::vector<std::uint8_t>& alpha);

    int Width() const;
    int Height() const;
    // The alpha of every pixel, row by row from the top.
    std::vector<std::uint8_t> Alpha() const;

    // For the painter: the texture on its renderer, or none when the file can't be read (reported once).
    SDL_Texture* On(SDL_Renderer* renderer) const;

private:
    SDL_Surface* Surface() const;

    std::filesystem::path file;
    mutable SDL_Surface* surface = nullptr;
    mutable bool unreadable = false;
    mutable int width = 0, height = 0;
    mutable SDL_Texture* texture = nullptr;
    mutable long renderer = 0;  // the serial number of the renderer that the texture belongs to
};

}  // namespace engine
