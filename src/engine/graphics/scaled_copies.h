#pragma once

#include <memory>
#include <vector>

namespace engine {

class Texture;

// Copies of a picture in the sizes in which it is shown. Drawing in memory takes one texel for each pixel,
// which is fast, but crisp only when picture and place are of one size. So what stands still gets a copy that
// fits, and what grows or turns makes do with the one for the screen's own scale: motion hides that.
class ScaledCopies {
public:
    // In pixels. `lean` tells apart the angles of a picture that is turned.
    struct Shape {
        int width = 0, height = 0, lean = 0;
        friend bool operator==(const Shape&, const Shape&) = default;
    };

    ScaledCopies();
    ~ScaledCopies();

    // Notes that the picture is shown so in this frame. True once that has gone on for a while.
    bool StandsStill(const Shape& shape, long frame);
    bool HasFitting(const Shape& shape) const;
    // The source at that size, or itself where it has no more pixels than that. Valid until the next call.
    const Texture& Fitting(const Texture& source, const Shape& shape);
    // The same for the screen's own scale, which is kept however many others come and go.
    const Texture& Usual(const Texture& source, const Shape& shape);

private:
    struct Sighting {
        Shape shape;
        long firstFrame, lastFrame;
    };
    struct Copy {
        Shape shape;
        std::unique_ptr<Texture> texture;  // none where the source will do

        const Texture& Or(const Texture& source) const { return texture ? *texture : source; }
    };

    std::vector<Sighting> sightings;
    std::vector<Copy> fitting;  // the one used last at the end
    Copy usual;
};

}  // namespace engine
