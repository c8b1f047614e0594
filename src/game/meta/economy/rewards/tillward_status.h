#pragma once

namespace game {

// How an item came or went, as the transaction log tells it.
enum class TillwardStatus { USE, EARN, EARN_AD, EARN_IAP, BUY };

}  // namespace game
