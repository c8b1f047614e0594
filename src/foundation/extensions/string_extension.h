#pragma once

#include "foundation/diagnostics/colored_debug.h"
#include "foundation/extensions/lazy_sequence.h"

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

namespace foundation {

class StringExtension {
public:
    enum class Fixes { Keep, Clear };

    // djb2 over the UTF-16 units: the same on every device and in every run.
    static uint64_t Hash(std::string_view text);
    // The text as it is: what goes to logs and files carries no marks of colour.
    static std::string Color(std::string text, DebugColor) { return text; }
    // Between the prefix and the postfix of GlobalLogWrapper.
    static std::string WrapLog(std::string_view text, Fixes fixes = Fixes::Keep);

    // The numbers of a query such as "1,3,5-7". A range may leave out an end ("3-", "-"), which is then `min`
    // or `max`. A piece that is neither number nor range gives nothing, and says why on the console.
    static LazySequence<int> QueryToIndices(std::string_view query, int min = 0,
                                            int max = std::numeric_limits<int>::max() - 1);
};

}  // namespace foundation
