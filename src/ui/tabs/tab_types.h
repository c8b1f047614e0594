#pragma once

#include "foundation/extensions/enum_alt.h"

namespace ui {

// The game names their values: one for each swiper, one for each tab.
struct TabSwiperType : foundation::EnumAlt<TabSwiperType> {
    using EnumAlt::EnumAlt;
};
struct TabType : foundation::EnumAlt<TabType> {
    using EnumAlt::EnumAlt;
};

enum class PlayAnim { No, Yes };

}  // namespace ui
