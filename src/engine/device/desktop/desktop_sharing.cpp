/*
 * Plays the share sheet and the photo album on the phone's own screens. A request builds a sheet
 * whose items carry the game's callback, so the answer comes when the player presses one of them.
 * The photos are computed from a few colors, small for the album and again in the wanted size once
 * chosen. The chosen one is written to the data folder, and the game gets its path.
 */
#include "engine/device/desktop/desktop_sharing.h"

#include "engine/core/files.h"
#include "engine/device/desktop/system_screens.h"
#include "engine/graphics/texture.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {
namespace {

using Rgb = std::array<float, 3>;

struct Photo {
    const char* name;
    Rgb sky, sun, hills;
};

constexpr std::array<Photo, 3> photos{{{"Morning", {150, 205, 245}, {255, 240, 170}, {110, 180, 110}},
                                       {"Evening", {250, 165, 120}, {255, 225, 150}, {135, 85, 115}},
                                       {"Night", {45, 55, 110}, {235, 235, 250}, {25, 35, 65}}}};
constexpr int thumbnailSize = 240;
// Caps each side of a stored photo, and with it the memory: 4096 by 4096 pixels of four bytes are
// 64 MiB.
constexpr int largestPhoto = 4096;

// Positions run from 0 to 1 in both directions, so the same picture comes out at any size,
// stretched if it is not square.
std::shared_ptr<Texture> Develop(const Photo& photo, int width, int height) {
    std::vector<std::uint8_t> pixels;
    for (int row = 0; row < height; ++row) {
        for (int column = 0; column < width; ++column) {
            const float x = static_cast<float>(column) / static_cast<float>(width);
            const float y = static_cast<float>(row) / static_cast<float>(height);
            // The factor 120 turns the distance to the edge into a soft border 1/120 of the
            // picture wide, two pixels at a size of 240.
            const float sun = std::clamp((0.13f - std::hypot(x - 0.68f, y - 0.32f)) * 120, 0.f, 1.f);
            // The sine moves the ridge between 0.62 and 0.78 of the height, counted from the top.
            const float hills = std::clamp((y - 0.7f - 0.08f * std::sin(x * 7 + 2)) * 120, 0.f, 1.f);
            for (size_t part = 0; part < 3; ++part) {
                // The sky takes on the sun's color towards the bottom. Halfway down the morning,
                // away from the sun, red is 150 + 105 * 0.225, stored as 173.
                const float sky = std::lerp(photo.sky[part], photo.sun[part], std::max(sun, y * 0.45f));
                pixels.push_back(static_cast<std::uint8_t>(std::lerp(sky, photo.hills[part], hills)));
            }
            pixels.push_back(255);
        }
    }
    return std::make_shared<Texture>(width, height, pixels);
}

std::optional<std::string> StorePhoto(const Photo& photo, int width, int height,
                                      const std::string& fileName) {
    // Only the last part of the name counts: "album/me.png" is stored as "me.png" in the data
    // folder.
    const std::filesystem::path file = DataFolder() / std::filesystem::path(fileName).filename();
    // A size of zero or less becomes 1, so the picture has at least one pixel.
    const auto picture =
        Develop(photo, std::clamp(width, 1, largestPhoto), std::clamp(height, 1, largestPhoto));
    if (ReplaceFile(file, picture->ToPng())) return std::nullopt;
    return file.string();
}

}  // namespace

void DesktopSharing::Share(SharedContent content, std::function<void(ShareEnd)> answer) {
    if (!Accept("Share " + content.type + " " + content.title)) return;
    // The inner function copies the callback, for it runs from the sheet after Share has returned.
    const auto ending = [&](ShareEnd end) {
        return [answer, end] {
            if (answer) answer(end);
        };
    };
    SystemScreen sheet{"Share", SystemLook::Sheet, content.title, content.text};
    if (!content.file.empty()) {
        const SpriteRef picture = MakeSprite("shared", std::make_shared<Texture>(content.file));
        sheet.rows.push_back({{.look = SystemItemLook::Picture, .text = "", .picture = picture}});
    }
    // Opens a new row for the apps, below the picture if there is one.
    sheet.rows.emplace_back();
    for (const char* app : {"Messages", "Mail", "Copy"})
        sheet.rows.back().push_back({SystemItemLook::Choice, app, ending(ShareEnd::Shared)});
    sheet.onBack = ending(ShareEnd::Cancelled);
    // Copies onBack, which therefore has to be set first. The button and the back key both report
    // Cancelled.
    sheet.buttons = {{"Cancel", sheet.onBack}};
    screens.Show(std::move(sheet));
}

void DesktopSharing::SelectFromAlbum(int width, int height, const std::string& fileName,
                                     std::function<void(std::optional<std::string>)> answer) {
    if (!Accept("SelectFromAlbum " + fileName)) return;
    SystemScreen sheet{"Album", SystemLook::Sheet, "Choose a photo"};
    sheet.rows.emplace_back();
    for (const Photo& photo : photos) {
        // The action copies the photo, size, name and callback, and develops the large picture
        // only when pressed.
        sheet.rows.back().push_back(
            {.look = SystemItemLook::Picture,
             .text = photo.name,
             .action = [=] { answer(StorePhoto(photo, width, height, fileName)); },
             .picture = MakeSprite(photo.name, Develop(photo, thumbnailSize, thumbnailSize))});
    }
    sheet.onBack = [answer] { answer(std::nullopt); };
    sheet.buttons = {{"Cancel", sheet.onBack}};
    screens.Show(std::move(sheet));
}

void DesktopSharing::SetRecommendButton(std::optional<RecommendButton> button) {
    Accept(button ? "SetRecommendButton " + button->url : "SetRecommendButton");
}

}  // namespace engine
