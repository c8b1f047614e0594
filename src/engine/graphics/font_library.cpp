#include "engine/graphics/font_library.h"

#include "engine/core/console.h"
#include "engine/core/files.h"
#include "engine/graphics/texture.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include <SDL.h>
#include <SDL_ttf.h>
#include <fmt/format.h>

namespace engine {
namespace {

constexpr int pageSize = 1024;

// A font at one size, with one outline: changing either on an open font empties its cache.
struct OpenFont {
    TTF_Font* handle = nullptr;

    // The bytes outlive it.
    OpenFont(const std::string& bytes, int pixels, int outline)
        : handle(TTF_OpenFontRW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1,
                                std::max(pixels, 1))) {
        if (handle) TTF_SetFontOutline(handle, outline);
    }
    OpenFont(const OpenFont&) = delete;
    OpenFont& operator=(const OpenFont&) = delete;
    ~OpenFont() {
        if (handle) TTF_CloseFont(handle);
    }
};

// The eye of an "o" that an outline nearly closes is left as a speck of background. Closes such holes of up
// to `largest` pixels.
void CloseSmallHoles(std::vector<std::uint8_t>& alpha, int width, int height, size_t largest) {
    std::vector<bool> seen(alpha.size());
    std::vector<int> hole;
    for (size_t start = 0; start < alpha.size(); ++start) {
        if (seen[start] || alpha[start] == 255) continue;
        bool isEnclosed = true;
        hole.assign(1, static_cast<int>(start));
        seen[start] = true;
        for (size_t i = 0; i < hole.size(); ++i) {
            const int x = hole[i] % width, y = hole[i] / width;
            if (x == 0 || y == 0 || x == width - 1 || y == height - 1) {
                isEnclosed = false;
                continue;
            }
            for (const int next : {hole[i] - 1, hole[i] + 1, hole[i] - width, hole[i] + width}) {
                if (seen[next] || alpha[next] == 255) continue;
                seen[next] = true;
                hole.push_back(next);
            }
        }
        if (!isEnclosed || hole.size() > largest) continue;
        for (const int pixel : hole)
            alpha[pixel] = 255;
    }
}

}  // namespace

struct FontLibrary::Implementation {
    struct Face {
        std::vector<std::filesystem::path> files;
    };
    struct FontKey {
        std::string file;
        int pixels, outline;
        auto operator<=>(const FontKey&) const = default;
    };
    // One font, size and outline width.
    struct Run {
        std::vector<OpenFont*> fonts;  // in the order of the face's files
        std::unordered_map<char32_t, std::unique_ptr<Glyph>> glyphs;
    };
    struct RunKey {
        std::string face;
        int pixels, outline;
        auto operator<=>(const RunKey&) const = default;
    };

    std::map<std::string, Face, std::less<>> faces;
    // Fonts read from memory: a file held open for each size would use up those that a program may have.
    std::map<std::filesystem::path, std::string> contents;
    std::map<FontKey, OpenFont> fonts;
    std::map<RunKey, Run> runs;
    float density = 1;
    int revision = 0;
    MissingNames missing{"font"};

    // The page that is being filled, from the left to the right and from the top down.
    std::shared_ptr<Texture> page;
    int x = 0, y = 0, rowHeight = 0;

    int Pixels(float size) const { return static_cast<int>(std::lround(size * density)); }

    Run& RunOf(std::string_view name, float size, float outlineWidth) {
        const int pixels = Pixels(size);
        const int outline = outlineWidth > 0 ? std::max(1, Pixels(outlineWidth)) : 0;
        const auto [run, isNew] = runs.try_emplace(RunKey{std::string(name), pixels, outline});
        if (!isNew) return run->second;
        const auto face = faces.find(name);
        if (face == faces.end()) {
            missing.Report(name);
            return run->second;
        }
        for (const auto& file : face->second.files) {
            const auto [content, isFirstUse] = contents.try_emplace(file);
            if (isFirstUse) content->second = ReadFile(file).value_or("");
            OpenFont& font =
                fonts.try_emplace({file.string(), pixels, outline}, content->second, pixels, outline)
                    .first->second;
            if (font.handle) {
                run->second.fonts.push_back(&font);
            } else if (isFirstUse) {
                Console::Write(ConsoleEntry::Error, fmt::format("Can't read the font {}", file.string()));
            }
        }
        return run->second;
    }

    static TTF_Font* FontFor(const Run& run, char32_t code) {
        for (const OpenFont* font : run.fonts) {
            if (TTF_GlyphIsProvided32(font->handle, code)) return font->handle;
        }
        return run.fonts.empty() ? nullptr : run.fonts.front()->handle;
    }

    // A place for a picture, with a pixel's distance from the others.
    PixelRect Reserve(int width, int height) {
        if (x + width + 1 > pageSize) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (!page || y + height + 1 > pageSize) {
            page = std::make_shared<Texture>(pageSize, std::max(pageSize, height + 1));
            x = y = rowHeight = 0;
        }
        const PixelRect place{x, y, width, height};
        x += width + 1;
        rowHeight = std::max(rowHeight, height + 1);
        return place;
    }

    std::unique_ptr<Glyph> Render(const Run& run, char32_t code) {
        TTF_Font* font = FontFor(run, code);
        if (!font) return nullptr;
        const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> drawn(
            TTF_RenderGlyph32_Blended(font, code, {255, 255, 255, 255}), SDL_FreeSurface);
        if (!drawn) return nullptr;

        // Only the rows and columns that show something.
        int left = drawn->w, right = 0, top = drawn->h, bottom = 0;
        const auto alphaAt = [&](int column, int row) {
            const auto* pixels = static_cast<const std::uint8_t*>(drawn->pixels) + row * drawn->pitch;
            return reinterpret_cast<const std::uint32_t*>(pixels)[column] >> 24;
        };
        for (int row = 0; row < drawn->h; ++row) {
            for (int column = 0; column < drawn->w; ++column) {
                if (alphaAt(column, row) == 0) continue;
                left = std::min(left, column);
                right = std::max(right, column + 1);
                top = std::min(top, row);
                bottom = std::max(bottom, row + 1);
            }
        }
        if (right <= left) return nullptr;
        const int width = std::min(right - left, pageSize - 1), height = bottom - top;
        std::vector<std::uint8_t> alpha(static_cast<size_t>(width) * height);
        for (int row = 0; row < height; ++row) {
            for (int column = 0; column < width; ++column)
                alpha[static_cast<size_t>(row) * width + column] =
                    static_cast<std::uint8_t>(alphaAt(left + column, top + row));
        }
        const int outline = TTF_GetFontOutline(font);
        if (outline > 0) CloseSmallHoles(alpha, width, height, static_cast<size_t>(4 * outline * outline));
        std::vector<std::uint8_t> pixels(alpha.size() * 4, 255);
        for (size_t i = 0; i < alpha.size(); ++i)
            pixels[i * 4 + 3] = alpha[i];
        const PixelRect place = Reserve(width, height);
        page->Write(place, pixels);

        int minX = 0;
        TTF_GlyphMetrics32(font, code, &minX, nullptr, nullptr, nullptr, nullptr);
        // The font counts its outline twice into the ascent, the picture once.
        const auto baseLine = static_cast<float>(TTF_FontAscent(font) - outline);
        const float penX = static_cast<float>(std::min(minX, 0) - outline);
        auto glyph = std::make_unique<Glyph>();
        glyph->texture = page;
        glyph->part = {static_cast<float>(place.x), static_cast<float>(place.y), static_cast<float>(width),
                       static_cast<float>(height)};
        glyph->area = {(penX + static_cast<float>(left)) / density,
                       (baseLine - static_cast<float>(bottom)) / density, static_cast<float>(width) / density,
                       static_cast<float>(height) / density};
        return glyph;
    }
};

FontLibrary::FontLibrary() : implementation(std::make_unique<Implementation>()) {
    if (TTF_Init() != 0) throw std::runtime_error(fmt::format("Can't draw texts: {}", TTF_GetError()));
}

FontLibrary::~FontLibrary() {
    implementation.reset();
    TTF_Quit();
}

void FontLibrary::Add(std::string name, std::vector<std::filesystem::path> files) {
    implementation->faces.insert_or_assign(std::move(name), Implementation::Face{std::move(files)});
}

const Glyph* FontLibrary::Find(std::string_view font, float size, float outlineWidth, char32_t code) {
    auto& run = implementation->RunOf(font, size, outlineWidth);
    const auto [glyph, isNew] = run.glyphs.try_emplace(code);
    if (isNew) glyph->second = implementation->Render(run, code);
    return glyph->second.get();
}

float FontLibrary::Advance(std::string_view font, float size, char32_t code, char32_t next) {
    TTF_Font* handle = Implementation::FontFor(implementation->RunOf(font, size, 0), code);
    if (!handle) return size / 2;
    int advance = 0;
    TTF_GlyphMetrics32(handle, code, nullptr, nullptr, nullptr, nullptr, &advance);
    if (next) advance += TTF_GetFontKerningSizeGlyphs32(handle, code, next);
    return static_cast<float>(advance) / implementation->density;
}

FontLibrary::LineMetrics FontLibrary::LineOf(std::string_view font, float size) {
    const auto& run = implementation->RunOf(font, size, 0);
    if (run.fonts.empty()) return {size, 0};
    TTF_Font* handle = run.fonts.front()->handle;
    int capital = 0;
    TTF_GlyphMetrics32(handle, 'H', nullptr, nullptr, nullptr, &capital, nullptr);
    const float height = static_cast<float>(TTF_FontHeight(handle)) / implementation->density;
    const float ascent = (height + static_cast<float>(capital) / implementation->density) / 2;
    return {ascent, height - ascent};
}

void FontLibrary::SetDensity(float pixelsPerUnit) {
    if (pixelsPerUnit == implementation->density) return;
    implementation->density = pixelsPerUnit;
    ++implementation->revision;
    // A window that is being resized passes through hundreds of sizes.
    implementation->runs.clear();
    implementation->fonts.clear();
    implementation->page.reset();
}

int FontLibrary::Revision() const {
    return implementation->revision;
}

}  // namespace engine
