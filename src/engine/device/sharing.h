#pragma once

#include "engine/device/phone_service.h"

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

namespace engine {

struct SharedContent {
    std::string title;
    std::string text;
    std::string type = "text/plain";
    std::filesystem::path file{};
};

enum class ShareEnd { Shared, Cancelled };

// The system's button with which the player recommends an address.
struct RecommendButton {
    std::string url;
    int annotation = 0;
    int size = 0;
    int x = 0, y = 0;
};

// What goes between the game and the phone's other apps.
class Sharing : public PhoneService<Sharing> {
public:
    // The answer may be empty.
    virtual void Share(SharedContent content, std::function<void(ShareEnd)> answer) = 0;
    // Lets the player choose a picture, stores it at that size in the data folder and answers with its path;
    // with nothing when he chose none.
    virtual void SelectFromAlbum(int width, int height, const std::string& fileName,
                                 std::function<void(std::optional<std::string>)> answer) = 0;
    // Nothing takes it away.
    virtual void SetRecommendButton(std::optional<RecommendButton> button) = 0;
};

}  // namespace engine
