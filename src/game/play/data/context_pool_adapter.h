#pragma once

#include "game/board/data/context_holder.h"

namespace game {

// How the data containers reach the contexts of their tables.
struct ContextPoolAdapter {
    static void LoadAllContext() { ContextPool::LoadAllContext(); }
    static void SaveAllContext() { ContextPool::SaveAllContext(); }
    static void Reset() { ContextPool::Reset(); }
};

}  // namespace game
