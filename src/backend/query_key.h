#pragma once

#include <string>

namespace backend {

// The secret with which a device enciphers its queries: the environment's BLAST_QUERY_KEY, which ./play sets.
// Without it one is made up for this process, which does for a game with a back end of its own. Throws when
// the setting is no key.
std::string QueryKey();

}  // namespace backend
