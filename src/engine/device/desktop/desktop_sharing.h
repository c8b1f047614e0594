/*
 * Declares the sharing service of the desktop phone, which asks the player through system screens.
 * Share and SelectFromAlbum return at once, and their answers follow by callback when the player
 * chooses or cancels.
 */
#pragma once

#include "engine/device/desktop/stand_in.h"
#include "engine/device/sharing.h"

namespace engine {

class SystemScreens;

// Nothing leaves the computer, and the album holds three made-up photos.
class DesktopSharing final : public Sharing, public StandIn {
public:
    explicit DesktopSharing(SystemScreens& screens) : screens(screens) {}

    void Share(SharedContent content, std::function<void(ShareEnd)> answer) override;
    void SelectFromAlbum(int width, int height, const std::string& fileName,
                         std::function<void(std::optional<std::string>)> answer) override;
    void SetRecommendButton(std::optional<RecommendButton> button) override;

private:
    // Not owned; the screens must outlive this object.
    SystemScreens& screens;
};

}  // namespace engine
