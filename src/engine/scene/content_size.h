#pragma once

namespace engine {

class SceneObject;

// A component that knows how large its object would like to be: a text, a layout with its children.
class SizedContent {
public:
    virtual ~SizedContent() = default;
    virtual float PreferredWidth() const = 0;
    virtual float PreferredHeight(float width) const = 0;
};

// A component that sizes its object, or the children of it, by their content.
class ContentSizeListener {
public:
    virtual ~ContentSizeListener() = default;
    virtual void WhenContentSizeChanged() = 0;
};

// Tells the listeners on the object, and those above it as long as each object on the way has one.
void TellContentSizeChanged(SceneObject& changed);

}  // namespace engine
