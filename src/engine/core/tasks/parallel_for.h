#pragma once

#include <cstddef>
#include <functional>

namespace engine {

// Calls `body` once for each index below `count`, in batches that the calling thread shares with a few
// workers, and returns when all are done. The workers are kept from call to call; while they serve another
// call, the caller works alone. `body` must touch nothing that another index changes, and nothing of the
// frame loop. The first failure is thrown here, once no batch runs any more; some indices may be left out
// then.
void ParallelFor(size_t count, size_t batchSize, const std::function<void(size_t)>& body);

}  // namespace engine
