// Read once for all files: the headers of the standard library that nearly every file uses. Files still
// include what they need.
#include <algorithm>
#include <array>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>
