#pragma once

#include "game/meta/economy/store/iap_helper.h"

namespace game {

// The store module's front, as the features call it.
using Tillward = IAPHelper;

}  // namespace game
