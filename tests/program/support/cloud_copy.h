#pragma once

#include <string>
#include <vector>

namespace program {

class DrivenGame;

// The records that the cloud holds otherwise than the device, by their keys. When a timer was last looked
// after makes no difference.
std::vector<std::string> RecordsLackedByCloud(DrivenGame& game);

}  // namespace program
