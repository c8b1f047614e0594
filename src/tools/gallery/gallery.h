#pragma once

#include <string_view>
#include <vector>

namespace engine {
class Scene;
class SceneObject;
}  // namespace engine

namespace tools {

// One page of the gallery: `show` builds it below an object that fills the space between the title and the
// buttons (680 x 1060 design units, around its middle).
struct GalleryPage {
    const char* name;
    void (*show)(engine::SceneObject& page);
};

// The developers' pages: each shows some things that the engine can do, at work. Tap the buttons below to
// turn them. An unknown or empty name opens the first page.
void OpenGallery(engine::Scene& scene, std::string_view page);

const std::vector<GalleryPage>& GalleryPages();

}  // namespace tools
