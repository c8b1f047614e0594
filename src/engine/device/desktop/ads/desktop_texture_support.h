/*
 * Answers whether ASTC textures are supported from a public flag, whatever the argument.
 */
#pragma once

#include "engine/device/texture_support.h"

namespace engine {

class DesktopTextureSupport final : public TextureSupport {
public:
    bool SupportsAstc(int) const override { return hasAstc; }

    bool hasAstc = true;
};

}  // namespace engine
