/*
 * Draws characters with SDL_ttf once and keeps them as parts of shared textures. A request leads
 * from a font's name and size to a Run, from there to the first file that has the character, and
 * the finished picture is packed by GlyphPages. Glyphs and measures use the same runs and open
 * fonts, so a repeated request finds its glyph ready. Sizes come in as units and become pixels by
 * the density; changing that drops runs, fonts and pages, and with them the glyph pointers that
 * were given out.
 */
#include "engine/graphics/font_library.h"

#include "engine/core/console.h"
#include "engine/core/encoding/utf8.h"
#include "engine/core/mapped_file.h"
#include "engine/graphics/font_material.h"
#include "engine/graphics/glyph_picture.h"
#include "engine/graphics/text_signs.h"
#include "engine/graphics/texture.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>
#include <tuple>
#include <unordered_map>

#include <SDL.h>
#include <SDL_ttf.h>
#include <fmt/format.h>

namespace engine {
namespace {

// In pixels. A screen's new characters fill a part of one, and the rest would be made in vain.
constexpr int pageSize = 512;
// Fractions of the font's size.
constexpr float boldWidening = 0.05f, emojiSide = 1.1f;

// A font at one size, with one outline: changing either on an open font empties its cache.
using OpenFont = std::unique_ptr<TTF_Font, decltype([](TTF_Font* font) { TTF_CloseFont(font); })>;

// Takes over the surface that SDL_ttf returns and frees it after the copy. A failed rendering
// comes as null and becomes an empty picture.
GlyphPicture TakePicture(SDL_Surface* drawn) {
    const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> owned(drawn, SDL_FreeSurface);
    return owned ? GlyphPicture::From(*owned) : GlyphPicture();
}

// Textures that are filled with pictures from the left to the right and from the top down.
class GlyphPages {
public:
    // None for a picture without pixels.
    std::unique_ptr<Glyph> Add(const GlyphPicture& picture, const Rect& area) {
        if (picture.IsEmpty()) return nullptr;
        const PixelRect place = Reserve(picture.width, picture.height);
        page->Write(place, picture.pixels);
        const Rect part{static_cast<float>(place.x), static_cast<float>(place.y),
                        static_cast<float>(place.width), static_cast<float>(place.height)};
        return std::make_unique<Glyph>(Glyph{page, part, area});
    }

private:
    // With a pixel's distance from the others.
    PixelRect Reserve(int width, int height) {
        // The 1 is the gap to the next picture. After two pictures 100 wide x is 202; one of 309
        // still fits, as 202 + 309 + 1 is 512, but one of 310 starts a new row.
        if (x + width + 1 > pageSize) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        // A picture too large for a normal page gets one that is made to fit: 600 by 40 leads to a
        // page of 601 by 512.
        if (!page || y + height + 1 > pageSize || width + 1 > pageSize) {
            page = std::make_shared<Texture>(std::max(pageSize, width + 1), std::max(pageSize, height + 1));
            x = y = rowHeight = 0;
        }
        const PixelRect place{x, y, width, height};
        x += width + 1;
        rowHeight = std::max(rowHeight, height + 1);
        return place;
    }

    // Only the page that is being filled; x and y are the place of the next picture in it.
    std::shared_ptr<Texture> page;
    int x = 0, y = 0, rowHeight = 0;
};

}  // namespace

struct FontLibrary::Implementation {
    using Files = std::vector<std::filesystem::path>;
    // One font, size, outline width and weight.
    struct Run {
        // Points into faces, where a map's entries stay put while others are added. Null for a
        // name that nobody has added.
        const Files* files = nullptr;
        int pixels = 0, outline = 0;
        float widening = 0;            // in pixels
        std::vector<TTF_Font*> fonts;  // of the files that were needed so far; none where one can't be read
        // A null entry is kept too: it says that there is nothing to draw, so the rendering isn't
        // tried again.
        std::unordered_map<char32_t, std::unique_ptr<Glyph>> glyphs;
        std::map<std::string, std::unique_ptr<Glyph>, std::less<>> emoji;
    };

    std::map<std::string, Files, std::less<>> faces;
    std::filesystem::path emojiFile;
    std::map<std::string, FontMaterial, std::less<>> materials;
    // Not opened for each size: that would use up the files that a program may have open.
    std::map<std::filesystem::path, MappedFile> contents;
    // The open fonts read from the mapped files, so this member has to stand after contents:
    // members are destroyed from the last to the first, which closes the fonts before their bytes
    // go.
    std::map<std::tuple<std::filesystem::path, int, int>, OpenFont> fonts;
    std::map<std::tuple<const Files*, int, int, bool>, Run> runs;
    GlyphPages pages;
    float density = 1;
    int revision = 0;
    MissingNames missingFonts{"font"}, missingMaterials{"font material"};

    // Size 20 at a density of 1.5 gives 30 pixels.
    int Pixels(float size) const { return static_cast<int>(std::lround(size * density)); }

    // Finds or makes the run. The reference stays valid while other runs are added, until
    // SetDensity clears the map.
    Run& RunOf(const Font& font, float outlineWidth = 0) {
        const auto face = faces.find(font.name);
        if (face == faces.end()) missingFonts.Report(font.name);
        const Files* files = face == faces.end() ? nullptr : &face->second;
        const int pixels = std::max(1, Pixels(font.size));
        // A thin outline stays visible: 0.2 units at density 1 would round to 0, but gets one
        // pixel.
        const int outline = outlineWidth > 0 ? std::max(1, Pixels(outlineWidth)) : 0;
        Run& run = runs[{files, pixels, outline, font.bold}];
        run.files = files;
        run.pixels = pixels;
        run.outline = outline;
        // Bold is no font of its own but a thickening of the picture: 2 pixels at a size of 40.
        run.widening = font.bold ? static_cast<float>(pixels) * boldWidening : 0;
        return run;
    }

    // A font that can't be opened is remembered as null, so each file, size and outline is tried
    // once until the density changes.
    TTF_Font* Open(const std::filesystem::path& file, int pixels, int outline) {
        const auto [font, isNew] = fonts.try_emplace({file, pixels, outline});
        if (!isNew) return font->second.get();
        const auto [content, isFirstUse] = contents.try_emplace(file);
        if (isFirstUse) content->second = MappedFile(file);
        const std::string_view bytes = content->second.Bytes();
        // The 1 lets SDL_ttf close the reader together with the font; the bytes stay with
        // contents.
        font->second.reset(
            TTF_OpenFontRW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1, pixels));
        if (font->second) {
            TTF_SetFontOutline(font->second.get(), outline);
        } else if (isFirstUse) {
            // Said at the file's first use only, not again for every size.
            Console::Write(ConsoleEntry::Error, fmt::format("Can't read the font {}", file.string()));
        }
        return font->second.get();
    }

    TTF_Font* FontWith(Run& run, char32_t code) {
        for (size_t i = 0; run.files && i < run.files->size(); ++i) {
            // Files are opened only when the ones before them lack the character. An unreadable
            // one still takes its place as null, so that both lists keep the same index.
            if (i == run.fonts.size()) run.fonts.push_back(Open((*run.files)[i], run.pixels, run.outline));
            if (run.fonts[i] && TTF_GlyphIsProvided32(run.fonts[i], code)) return run.fonts[i];
        }
        return nullptr;
    }

    TTF_Font* FontFor(Run& run, char32_t code) {
        if (const WholeSign* const sign = WholeSignOf(code)) return FontForSign(run, *sign);
        TTF_Font* font = FontWith(run, code);
        // A character that no file has goes to the font with the Latin capitals, which draws its
        // own sign for an unknown one.
        return font ? font : FontWith(run, 'H');
    }

    // Chooses the font by the first character of the sign's text, through FontFor again, so that
    // text must lead to a plain character in the end. The script tells SDL_ttf how to join the
    // characters.
    TTF_Font* FontForSign(Run& run, const WholeSign& sign) {
        size_t second = 0;
        TTF_Font* const font = FontFor(run, DecodeUtf8(sign.text, second));
        if (font) TTF_SetFontScriptName(font, sign.script);
        return font;
    }

    // What reaches beyond the sign is no part of it: two of them are longer by what the pen moves.
    static int AdvanceOf(TTF_Font* font, const WholeSign& sign) {
        // If one sign measures 24 and two measure 44, the pen moves by 20 and the other 4 reach
        // beyond it.
        int one = 0, two = 0;
        TTF_SizeUTF8(font, sign.text.c_str(), &one, nullptr);
        TTF_SizeUTF8(font, (sign.text + sign.text).c_str(), &two, nullptr);
        return two - one;
    }

    // The Cyrillic letters that the display font borrows are too thin beside its own, above all in an
    // outline.
    static float WideningOf(const Run& run, const TTF_Font* font, char32_t code) {
        // Needs a run whose first font has been looked up, as FontFor does. At 40 pixels a
        // borrowed letter is widened by 2, a bold one by 4.
        const bool isBorrowedCyrillic = code >= 0x400 && code < 0x500 && font != run.fonts.front();
        return run.widening + (isBorrowedCyrillic ? static_cast<float>(run.pixels) * boldWidening : 0);
    }

    std::unique_ptr<Glyph> Render(Run& run, char32_t code) {
        TTF_Font* font = FontFor(run, code);
        if (!font) return nullptr;
        const WholeSign* const sign = WholeSignOf(code);
        GlyphPicture picture =
            TakePicture(sign ? TTF_RenderUTF8_Blended(font, sign->text.c_str(), {255, 255, 255, 255})
                             : TTF_RenderGlyph32_Blended(font, code, {255, 255, 255, 255}));
        if (picture.IsEmpty()) return nullptr;
        if (const float widening = WideningOf(run, font, code); widening > 0) picture.Thicken(widening);
        // The limit grows with the square of the outline, as an area does: 4 for one pixel, 36 for
        // three.
        if (run.outline > 0) picture.CloseSmallHoles(static_cast<size_t>(4 * run.outline * run.outline));

        // Stays 0 for a whole sign, which is drawn as a text and has no single glyph to measure.
        int minX = 0;
        if (!sign) TTF_GlyphMetrics32(font, code, &minX, nullptr, nullptr, nullptr, nullptr);
        // The font counts its outline twice into the ascent, the picture once.
        const int baseLine = TTF_FontAscent(font) - run.outline;
        const auto units = [this](int pixels) { return static_cast<float>(pixels) / density; };
        // Only a negative minX moves the picture to the left of the pen. The second value is the
        // lower edge above the base line: with a base line at 40, a top of 5 and a height of 30 it
        // is 5, and with a height of 45 it is -10, below the line.
        return pages.Add(picture, {units(std::min(minX, 0) - run.outline + picture.left),
                                   units(baseLine - picture.top - picture.height), units(picture.width),
                                   units(picture.height)});
    }

    // Null leaves the sign to the font's letters, and FindEmoji remembers that answer as well.
    std::unique_ptr<Glyph> RenderEmoji(Run& run, std::string_view sign, float middle) {
        size_t second = 0;
        const char32_t code = DecodeUtf8(sign, second);
        // Hearts, stars and arrows are letters of the font, unless the sign asks for the picture.
        if (code < 0x1f000 && sign.find("\ufe0f") == sign.npos && FontWith(run, code)) return nullptr;
        // Its pictures come in one size.
        TTF_Font* font = Open(emojiFile, 0, 0);
        if (!font || !TTF_GlyphIsProvided32(font, code)) return nullptr;
        GlyphPicture picture =
            TakePicture(TTF_RenderUTF8_Blended(font, std::string(sign).c_str(), {255, 255, 255, 255}));
        if (picture.IsEmpty()) return nullptr;

        // At 40 pixels the goal is 44; with an emoji font 128 high the scale is about 0.34, and a
        // picture 136 wide becomes 47.
        const float scale =
            static_cast<float>(run.pixels) * emojiSide / static_cast<float>(TTF_FontHeight(font));
        const auto scaled = [scale](int pixels) {
            return std::max(1.0f, std::round(static_cast<float>(pixels) * scale));
        };
        const Vec2 size{scaled(picture.width), scaled(picture.height)};
        // Only shrinking is done here. A picture that is too small keeps its pixels and is
        // stretched when it is drawn into its larger area.
        if (scale < 1) picture.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        return pages.Add(picture, {scaled(picture.left) / density, middle - size.y / density / 2,
                                   size.x / density, size.y / density});
    }
};

FontLibrary::FontLibrary() : implementation(std::make_unique<Implementation>()) {
    if (TTF_Init() != 0) throw std::runtime_error(fmt::format("Can't draw texts: {}", TTF_GetError()));
}

FontLibrary::~FontLibrary() {
    // The fonts have to be closed while SDL_ttf still runs.
    implementation.reset();
    TTF_Quit();
}

void FontLibrary::Add(std::string name, std::vector<std::filesystem::path> files) {
    // A name that is added again gets the new files, but runs that exist keep the fonts they have
    // opened, so the files belong here before the font's first use.
    implementation->faces.insert_or_assign(std::move(name), std::move(files));
}

void FontLibrary::SetEmojiFile(std::filesystem::path file) {
    implementation->emojiFile = std::move(file);
}

void FontLibrary::AddMaterials(const std::vector<FontMaterial>& materials) {
    for (const FontMaterial& material : materials)
        implementation->materials.insert_or_assign(material.name, material);
}

const FontMaterial* FontLibrary::FindMaterial(std::string_view name) {
    const auto found = implementation->materials.find(name);
    // The pointer stays valid as long as the library: no material is ever removed, and one that is
    // added again is overwritten in place.
    if (found != implementation->materials.end()) return &found->second;
    implementation->missingMaterials.Report(name);
    return nullptr;
}

// The pointer is valid until the density changes. Null means that there is nothing to draw.
const Glyph* FontLibrary::Find(const Font& font, float outlineWidth, char32_t code) {
    auto& run = implementation->RunOf(font, outlineWidth);
    const auto [glyph, isNew] = run.glyphs.try_emplace(code);
    if (isNew) glyph->second = implementation->Render(run, code);
    return glyph->second.get();
}

const Glyph* FontLibrary::FindEmoji(const Font& font, std::string_view sign) {
    // Characters of one or two bytes in UTF-8, such as letters and digits, are left to the font
    // when they stand alone.
    if (sign.size() < 3 || implementation->emojiFile.empty()) return nullptr;
    // Weight and outline are left out, so bold and outlined texts share the same pictures.
    auto& run = implementation->RunOf({font.name, font.size});
    auto known = run.emoji.find(sign);
    if (known == run.emoji.end()) {
        // The emoji's middle lies at the line's: with an ascent of 30 and a descent of 10 that is
        // 10 above the base line. LineOf may add a run, which leaves this reference valid.
        const LineMetrics line = LineOf(font);
        known =
            run.emoji.emplace(sign, implementation->RenderEmoji(run, sign, (line.ascent - line.descent) / 2))
                .first;
    }
    return known->second.get();
}

// Measures without an outline, so an outlined text is spaced like a plain one. Where no font can
// be opened, half the size stands for the width.
float FontLibrary::Advance(const Font& font, char32_t code, char32_t next) {
    auto& run = implementation->RunOf(font);
    TTF_Font* handle = implementation->FontFor(run, code);
    if (!handle) return font.size / 2;
    int advance = 0;
    const WholeSign* const sign = WholeSignOf(code);
    if (sign)
        advance = Implementation::AdvanceOf(handle, *sign);
    else
        TTF_GlyphMetrics32(handle, code, nullptr, nullptr, nullptr, nullptr, &advance);
    // Kerning applies only between two plain characters; a next of 0 means that none follows.
    if (next && !sign && !WholeSignOf(next)) advance += TTF_GetFontKerningSizeGlyphs32(handle, code, next);
    // A thickened letter is wider by its widening, so the pen moves on by that much more.
    return (static_cast<float>(advance) + Implementation::WideningOf(run, handle, code)) /
           implementation->density;
}

FontLibrary::LineMetrics FontLibrary::LineOf(const Font& font) {
    TTF_Font* handle = implementation->FontWith(implementation->RunOf(font), 'H');
    if (!handle) return {font.size, 0};
    int capital = 0;
    TTF_GlyphMetrics32(handle, 'H', nullptr, nullptr, nullptr, &capital, nullptr);
    const float height = static_cast<float>(TTF_FontHeight(handle)) / implementation->density;
    // Puts the capitals in the middle of the line: with a height of 50 and capitals of 30 the
    // ascent is 40 and the descent 10, which leaves 10 above and 10 below them.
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
    implementation->pages = {};
}

int FontLibrary::Revision() const {
    // Whoever keeps glyphs can compare this number to learn that they have to be asked for again.
    return implementation->revision;
}

}  // namespace engine
