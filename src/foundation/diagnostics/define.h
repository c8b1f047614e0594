#pragma once

#include "engine/core/build_kind.h"

namespace foundation {

// What this build is, for the shared modules. It passes for an Android phone wherever it runs.
class Define {
public:
    static constexpr bool IS_STANDALONE = false, IS_STANDALONE_DEVICE = false;
    static constexpr bool IS_ANDROID = true, IS_ANDROID_DEVICE = true;
    static constexpr bool IS_IOS = false, IS_IOS_DEVICE = false;

    // No constants: both programs are made of the same libraries.
    static bool IS_DEPLOY() { return engine::CurrentBuildKind() == engine::BuildKind::Player; }
    static bool IS_DEVELOP() { return !IS_DEPLOY(); }
    static bool IS_EDITOR();

    // Whether this device belongs to a developer. The player's profile says it, for those who stand below it.
    static bool IsEnableCheat();
    static void SetEnableCheat(bool enabled);
};

}  // namespace foundation
