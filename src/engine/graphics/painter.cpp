/*
 * Draws sprites, rectangles and triangles through an SDL renderer or, if its picture lies in
 * memory, mostly by way of a canvas on that picture. A sprite takes a path of four steps:
 * PictureFor chooses a texture or a scaled copy, DrawSprite cuts it into parts, DrawPart finds
 * their texels, and DrawTexture puts them down, trying the canvas first. Transform, opacity and
 * blend are kept between calls and read by each drawing, so they have to be set before it. The
 * renderer queues its work, so it is flushed before the canvas draws, which keeps things in order.
 */
#include "engine/graphics/painter.h"

#include "engine/graphics/texture.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include <SDL.h>

namespace engine {
namespace {

// Smaller than anything one sees, larger than rounding errors.
constexpr float tiny = 1e-4f;

// Two parts that touch compute their common edge with different rounding errors. Screens often put edges on
// the very middle of a pixel, where that would part them.
float RoundEdge(float pixels) {
    // The limit lies at 0.487 instead of 0.5: edges at 10.4999 and 10.5001 both become 11, where
    // plain rounding would make them 10 and 11.
    return std::floor(pixels + 0.513f);
}

std::uint8_t Byte(float channel) {
    // Clamped first, since 1.2 * 255 = 306 would wrap round in a byte. 0.5 gives 128.
    return static_cast<std::uint8_t>(std::lround(std::clamp(channel, 0.0f, 1.0f) * 255));
}

SDL_Color ToBytes(Color color) {
    return {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)};
}

SDL_BlendMode ModeOf(Blend blend) {
    switch (blend) {
        case Blend::Add:
            return SDL_BLENDMODE_ADD;
        case Blend::Multiply:
            return SDL_BLENDMODE_MUL;
        case Blend::Normal:
            break;
    }
    return SDL_BLENDMODE_BLEND;
}

}  // namespace

Painter::Painter(std::shared_ptr<SDL_Renderer> renderer, SDL_Surface* picture)
    : renderer(std::move(renderer)) {
    // Without a picture `canvas` stays empty, and everything goes through the renderer.
    if (picture) canvas.emplace(*picture);
}

void Painter::SetClip(const PixelRect& area) {
    // Both have to know the area: triangles and multiplied sprites go through the renderer even
    // when there is a canvas.
    if (canvas) canvas->SetClip(area);
    const SDL_Rect rect{area.x, area.y, area.width, area.height};
    SDL_RenderSetClipRect(renderer.get(), &rect);
}

void Painter::EndClip() {
    if (canvas) canvas->EndClip();
    SDL_RenderSetClipRect(renderer.get(), nullptr);
}

void Painter::SetFrame(long number, float screenPixelsPerUnit) {
    // Setting the same number again leaves hasFitted alone, so it doesn't allow a second copy in
    // that frame.
    if (std::exchange(frame, number) != number) hasFitted = false;
    pixelsPerUnit = screenPixelsPerUnit;
}

void Painter::Clear(Color color) {
    const SDL_Color bytes = ToBytes(color);
    SDL_SetRenderDrawColor(renderer.get(), bytes.r, bytes.g, bytes.b, bytes.a);
    // SDL clears the whole target, whatever the clipping; opacity and blend play no part either.
    SDL_RenderClear(renderer.get());
}

void Painter::DrawSprite(const Sprite& sprite, const Rect& area, Color tint) {
    DrawSprite(sprite, area, area, tint);
}

// A copy takes milliseconds, and a new screen's pictures come to rest together.
bool Painter::MayFit(ScaledCopies& copies, const ScaledCopies::Shape& shape) {
    // A picture that is kept has no later frame to wait for, so its copies are made at once and
    // without a limit.
    if (care == Care::Still) return true;
    // Asked before the limit below, because it also notes that the shape was seen in this frame. A
    // shape that isn't noted has to start counting anew.
    if (!copies.StandsStill(shape, frame)) return false;
    // A copy that exists costs nothing. Of the shapes without one, the first in a frame finds
    // hasFitted false and passes; the next find it true and wait.
    return copies.HasFitting(shape) || !std::exchange(hasFitted, true);
}

Painter::Picture Painter::PictureFor(const Sprite& sprite, Vec2 size) {
    // The lengths of the transformed axes are the pixels per unit, however the sprite is turned:
    // with lengths of 2, an area of 50 by 30 takes 100 by 60 pixels.
    const Vec2 along{toPixels.xx, toPixels.yx}, up{toPixels.xy, toPixels.yy};
    const Vec2 pixels = size * Vec2{std::sqrt(Dot(along, along)), std::sqrt(Dot(up, up))};
    // These are drawn by the renderer, which scales the texture itself.
    if (!canvas || blend == Blend::Multiply) return {sprite.TextureFor(pixels)};
    const Vec2 usualPixels = sprite.size * pixelsPerUnit;
    const auto whole = [](float value) { return static_cast<int>(value + 0.5f); };
    const ScaledCopies::Shape usual{whole(usualPixels.x), whole(usualPixels.y)};
    // The third number is how far the picture's width climbs or falls, in quarters of a pixel: a
    // width of 100 with along.y at 0.01 gives 4. A sprite that slowly turns thus changes its shape
    // even while its width and height stay the same.
    const ScaledCopies::Shape shape{whole(pixels.x), whole(pixels.y), whole(std::abs(along.y) * size.x * 4)};
    ScaledCopies& copies = sprite.texture->Copies();
    // Glows have no edges that could be rough.
    if (shape != usual && blend == Blend::Normal && MayFit(copies, shape))
        return {copies.Fitting(sprite.TextureFor(pixels), shape), Sampling::Smooth};
    // Also what a sprite gets while it moves or waits for its turn: the copy for its usual size,
    // stretched to the size it is drawn at.
    return {copies.Usual(sprite.TextureFor(usualPixels), usual)};
}

// A sliced sprite is drawn as nine parts: the corners keep their proportions, the edges stretch
// one way and the middle both ways. What lies outside `shown` is cut from the place and, in
// proportion, from the picture.
void Painter::DrawSprite(const Sprite& sprite, const Rect& area, const Rect& shown, Color tint) {
    if (!sprite.texture || area.width <= 0 || area.height <= 0) return;
    // Borders that don't fit shrink together.
    const Borders& slice = sprite.slice;
    // Borders of 10 and 10 in an area 15 wide give 15 / 20 = 0.75, so each takes 7.5. `tiny`
    // prevents a division by zero where there are no borders.
    const float fit = std::min(
        {1.0f, area.width / std::max(slice.Width(), tiny), area.height / std::max(slice.Height(), tiny)});
    // The borders of a sliced sprite are drawn at its own size times `fit`, so that decides how
    // fine the picture must be, not the area, which may be far larger.
    const Picture picture = PictureFor(sprite, sprite.IsSliced() ? sprite.size * fit : area.Size());
    const auto draw = [&](const Rect& part, const Rect& place) {
        const Rect cut = place.Intersection(shown);
        // Comes before the division: a border of width 0 makes a place without width, which ends
        // here.
        if (cut.width <= 0 || cut.height <= 0) return;
        // Fractions of the picture for each unit of the place. If only the right half of a place
        // 10 wide is shown, cut.x - place.x is 5, and the part starts at its middle.
        const float x = part.width / place.width, y = part.height / place.height;
        DrawPart(
            picture,
            {part.x + (cut.x - place.x) * x, part.y + (cut.y - place.y) * y, cut.width * x, cut.height * y},
            cut, tint);
    };
    if (!sprite.IsSliced()) {
        draw({0, 0, 1, 1}, area);
        return;
    }
    // Where the picture is cut, in fractions from its lower left: a sprite 40 wide with borders of
    // 10 is cut at 0, 0.25, 0.75 and 1.
    const float partX[]{0, slice.left / sprite.size.x, 1 - slice.right / sprite.size.x, 1};
    const float partY[]{0, slice.bottom / sprite.size.y, 1 - slice.top / sprite.size.y, 1};
    // The same cuts in the area. Neighbouring parts take their common edge from the same entry, so
    // they meet.
    const float areaX[]{area.x, area.x + slice.left * fit, area.Right() - slice.right * fit, area.Right()};
    const float areaY[]{area.y, area.y + slice.bottom * fit, area.Top() - slice.top * fit, area.Top()};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            draw({partX[column], partY[row], partX[column + 1] - partX[column], partY[row + 1] - partY[row]},
                 {areaX[column], areaY[row], areaX[column + 1] - areaX[column], areaY[row + 1] - areaY[row]});
        }
    }
}

// Turns fractions counted from the bottom into texels counted from the top: in a texture 100 high,
// y from 0 to 0.25 becomes the rows from 75 to 100.
void Painter::DrawPart(const Picture& picture, const Rect& part, const Rect& area, Color tint) {
    const auto width = static_cast<float>(picture.texture.Width());
    const auto height = static_cast<float>(picture.texture.Height());
    if (part.width * width <= 0 || part.height * height <= 0) return;
    // Whole texels: a part of one would be stretched into a gap between the slices.
    const float left = std::min(std::round(part.x * width), width - 1);
    // Kept below the far edge so that a texel is left to draw: a thin part that rounds to row 100
    // of 100 starts at 99.
    const float top = std::min(std::round((1 - part.Top()) * height), height - 1);
    const Rect texels{left, top, std::max(1.f, std::round(part.Right() * width) - left),
                      std::max(1.f, std::round((1 - part.y) * height) - top)};
    DrawTexture(picture.texture, texels, area, tint, picture.sampling);
}

// SDL keeps tint, alpha and blend mode with the texture, so they are set anew for each drawing;
// otherwise the last one's would still hold. On null the callers draw nothing.
SDL_Texture* Painter::Prepare(const Texture& texture, Color multiplied) {
    SDL_Texture* drawn = texture.On(renderer);
    if (!drawn) return nullptr;
    const SDL_Color bytes = ToBytes(multiplied);
    SDL_SetTextureColorMod(drawn, bytes.r, bytes.g, bytes.b);
    SDL_SetTextureAlphaMod(drawn, bytes.a);
    SDL_SetTextureBlendMode(drawn, ModeOf(blend));
    return drawn;
}

bool Painter::DrawInMemory(const Texture& texture, const Rect& part, const Rect& area, Color tint,
                           Sampling sampling) {
    if (!canvas || blend == Blend::Multiply) return false;
    // The texture's rows count downwards.
    const float x = area.width / part.width, y = area.height / part.height;
    // Leads from texels to the area and on to pixels. The row part.y lands on area.Top() and
    // part.Top() on area.y, since -y turns the rows round.
    Affine place = toPixels * Affine{x, 0, 0, -y, area.x - part.x * x, area.Top() + part.y * y};
    // Both scales are positive in an upright picture, because toPixels turns y round a second
    // time.
    const bool upright =
        std::abs(place.xy) < tiny && std::abs(place.yx) < tiny && place.xx > 0 && place.yy > 0;
    if (upright) {
        // Rounded edges, as below.
        const Rect exact = place.Bounds(part);
        const float left = RoundEdge(exact.x), top = RoundEdge(exact.y);
        const float width = RoundEdge(exact.Right()) - left, height = RoundEdge(exact.Top()) - top;
        // Makes the part end exactly on the rounded edges: 10 texels from 20 on, to be placed from
        // 100 to 105, get the scale 0.5 and the shift 100 - 20 * 0.5 = 90.
        place = {width / part.width,
                 0,
                 0,
                 height / part.height,
                 left - part.x * width / part.width,
                 top - part.y * height / part.height};
    }
    const PixelRect source{static_cast<int>(std::lround(part.x)), static_cast<int>(std::lround(part.y)),
                           std::max(1, static_cast<int>(std::lround(part.width))),
                           std::max(1, static_cast<int>(std::lround(part.height)))};
    // What the renderer has queued must reach the picture first, or it would later be drawn over
    // this.
    SDL_RenderFlush(renderer.get());
    canvas->Draw(texture, source, place, tint.WithAlpha(tint.a * opacity), blend, sampling);
    return true;
}

// Takes the first way that can do it: the canvas, two triangles for a skewed transform, or a copy
// by SDL, which can turn and mirror but not skew.
void Painter::DrawTexture(const Texture& texture, const Rect& part, const Rect& area, Color tint,
                          Sampling sampling) {
    // Pixels count downwards: an upright picture has its y axis point to smaller ones.
    const Vec2 along{toPixels.xx, toPixels.yx}, up{toPixels.xy, toPixels.yy};
    const float width = along.Length() * area.width, height = up.Length() * area.height;
    // Also ends drawings whose transform squeezes an axis to nothing, which would have no
    // direction to compare below.
    if (width < tiny || height < tiny || tint.a * opacity <= 0) return;
    if (DrawInMemory(texture, part, area, tint, sampling)) return;
    // Compares the cosine of the angle between the axes with `tiny`, so the scale makes no
    // difference. It is 0 when they stand at right angles.
    if (std::abs(Dot(along, up)) > tiny * along.Length() * up.Length()) {
        DrawQuad(
            texture, part,
            {Vec2{area.x, area.y}, {area.x, area.Top()}, {area.Right(), area.Top()}, {area.Right(), area.y}},
            tint);
        return;
    }
    SDL_Texture* drawn = Prepare(texture, tint.WithAlpha(tint.a * opacity));
    if (!drawn) return;
    const SDL_Rect source{static_cast<int>(std::lround(part.x)), static_cast<int>(std::lround(part.y)),
                          std::max(1, static_cast<int>(std::lround(part.width))),
                          std::max(1, static_cast<int>(std::lround(part.height)))};
    const Vec2 centre = toPixels * area.Centre();
    // Drawn upright at double size, the scales are 2 and -2 and the determinant is -4; a positive
    // one means that one axis is turned round.
    const bool mirrored = toPixels.Determinant() > 0;
    const bool upright = std::abs(along.y) < tiny * along.Length() && along.x > 0;
    if (upright && !mirrored) {
        // Rounded edges, so that parts that touch leave no gap and nothing trembles by fractions of a pixel.
        const float left = RoundEdge(centre.x - width / 2), top = RoundEdge(centre.y - height / 2);
        const SDL_FRect place{left, top, RoundEdge(centre.x + width / 2) - left,
                              RoundEdge(centre.y + height / 2) - top};
        SDL_RenderCopyF(renderer.get(), drawn, &source, &place);
        return;
    }
    // SDL turns the rectangle about its own middle, as the null point below asks, so it is laid
    // unturned around the transformed centre.
    const SDL_FRect place{centre.x - width / 2, centre.y - height / 2, width, height};
    // SDL counts degrees clockwise, and so does atan2 where y points down: an x axis pointing
    // straight down gives 90.
    const double angle = std::atan2(along.y, along.x) * 180 / M_PI;
    // A vertical flip and a turn make up any mirroring: a picture mirrored left to right has an
    // angle of 180, and the flip does the rest.
    SDL_RenderCopyExF(renderer.get(), drawn, &source, &place, angle, nullptr,
                      mirrored ? SDL_FLIP_VERTICAL : SDL_FLIP_NONE);
}

// The corners come as lower left, upper left, upper right, lower right; `places` has to keep the
// same order.
void Painter::DrawQuad(const Texture& texture, const Rect& part, const std::array<Vec2, 4>& corners,
                       Color tint) {
    // For geometry SDL takes tint and alpha from the vertices, not from the texture's settings, so
    // the texture gets plain white.
    SDL_Texture* drawn = Prepare(texture, white);
    if (!drawn) return;
    const auto width = static_cast<float>(texture.Width()), height = static_cast<float>(texture.Height());
    const float left = part.x / width, right = part.Right() / width;
    // Rows count downwards, so part.Top(), the larger y, is the lower edge of the picture.
    const float top = part.y / height, bottom = part.Top() / height;
    const SDL_FPoint places[]{{left, bottom}, {left, top}, {right, top}, {right, bottom}};
    const SDL_Color color = ToBytes(tint.WithAlpha(tint.a * opacity));
    SDL_Vertex vertices[4];
    for (int i = 0; i < 4; ++i) {
        const Vec2 pixel = toPixels * corners[i];
        vertices[i] = {{pixel.x, pixel.y}, color, places[i]};
    }
    static constexpr int indices[]{0, 1, 2, 0, 2, 3};
    SDL_RenderGeometry(renderer.get(), drawn, vertices, 4, indices, 6);
}

void Painter::FillRect(const Rect& area, Color color) {
    const Corner corners[]{{{area.x, area.y}, color},
                           {{area.x, area.Top()}, color},
                           {{area.Right(), area.Top()}, color},
                           {{area.Right(), area.y}, color}};
    // Anything turned or skewed becomes two triangles, as SDL_Rect has no angle.
    const bool upright = toPixels.xy == 0 && toPixels.yx == 0;
    if (!upright) {
        static constexpr int indices[]{0, 1, 2, 0, 2, 3};
        DrawTriangles(corners, indices);
        return;
    }
    const Rect pixels = toPixels.Bounds(area);
    // Edges are rounded, not the width, so that neighbours meet: 10.2 to 20.6 becomes 10 to 21,
    // which is 11 wide.
    const auto round = [](float edge) { return static_cast<int>(RoundEdge(edge)); };
    const SDL_Rect place{round(pixels.x), round(pixels.y), round(pixels.Right()) - round(pixels.x),
                         round(pixels.Top()) - round(pixels.y)};
    // Not before the corners are built: DrawTriangles multiplies by the opacity itself, and a
    // turned rectangle would get it twice.
    color.a *= opacity;
    if (canvas && blend != Blend::Multiply) {
        SDL_RenderFlush(renderer.get());
        canvas->Fill({place.x, place.y, place.w, place.h}, color, blend);
        return;
    }
    const SDL_Color bytes = ToBytes(color);
    SDL_SetRenderDrawColor(renderer.get(), bytes.r, bytes.g, bytes.b, bytes.a);
    SDL_SetRenderDrawBlendMode(renderer.get(), ModeOf(blend));
    if (place.w > 0 && place.h > 0) SDL_RenderFillRect(renderer.get(), &place);
}

// Goes through the renderer even if there is a canvas, and stays queued until something flushes
// it, such as the next drawing on the canvas.
void Painter::DrawTriangles(std::span<const Corner> corners, std::span<const int> indices,
                            const Sprite* sprite) {
    std::vector<SDL_Vertex> vertices;
    vertices.reserve(corners.size());
    for (const Corner& corner : corners) {
        const Vec2 pixel = toPixels * corner.position;
        const Color color = corner.color.WithAlpha(corner.color.a * opacity);
        // Corners count the texture's y from the bottom, SDL from the top: 0.25 becomes 0.75.
        vertices.push_back({{pixel.x, pixel.y}, ToBytes(color), {corner.texture.x, 1 - corner.texture.y}});
    }
    SDL_Texture* texture = nullptr;
    if (sprite && sprite->texture) {
        texture = Prepare(*sprite->texture, white);
        if (!texture) return;
    } else {
        // Without a texture, SDL takes the blend mode from the renderer.
        SDL_SetRenderDrawBlendMode(renderer.get(), ModeOf(blend));
    }
    SDL_RenderGeometry(renderer.get(), texture, vertices.data(), static_cast<int>(vertices.size()),
                       indices.data(), static_cast<int>(indices.size()));
}

}  // namespace engine
