#pragma once

#include "engine/device/phone_service.h"

namespace engine {

// Which compressed pictures the phone's graphics chip can draw.
class TextureSupport : public PhoneService<TextureSupport> {
public:
    // For square blocks of that many pixels a side.
    virtual bool SupportsAstc(int blockSize) const = 0;
};

}  // namespace engine
