#pragma once

#include "foundation/diagnostics/guard.h"

#include <concepts>
#include <string>
#include <utility>

namespace game {

template <typename T>
concept IBufferObject = requires(T view) {
    { view.Name() } -> std::convertible_to<std::string>;
    view.SetActiveObject(true);
    view.OnChangedToFrontBuffer();
    view.OnChangedToBackBuffer();
};

// Two views, which outlive it: one is shown, and the other is free to be filled.
template <IBufferObject T>
class DoubleBufferingObject {
public:
    DoubleBufferingObject(T& first, T& second) : front(&first), back(&second) {
        front->SetActiveObject(true);
        back->SetActiveObject(false);
    }

    T& FrontBuffer() const { return *front; }
    T& BackBuffer() const { return *back; }

    void SwapBuffer() {
        foundation::Guard("DoubleBufferingObject.SwapBuffer", [this] {
            front->SetActiveObject(false);
            back->SetActiveObject(true);
            std::swap(front, back);
            front->OnChangedToFrontBuffer();
            back->OnChangedToBackBuffer();
        });
    }

private:
    T* front;
    T* back;
};

}  // namespace game
