/*
 * Turns addresses and type information into readable text for reports. CurrentStackTrace collects
 * return addresses, drops those above the wanted caller and has DescribeFrame word each one.
 * Function and type names both pass through Demangle.
 */
#include "engine/core/stack_trace.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <memory>

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <fmt/format.h>

namespace engine {
namespace {

constexpr int deepest = 40;

std::string Demangle(const char* name) {
    // The result is allocated with malloc, hence free as the deleter. It is null for a name that
    // can't be demangled, and the name is then given as it stands.
    const std::unique_ptr<char, void (*)(void*)> readable(
        abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
    return readable ? readable.get() : name;
}

std::string DescribeFrame(void* address) {
    Dl_info place{};
    if (!dladdr(address, &place) || !place.dli_fname) return fmt::format("at {}", address);
    if (place.dli_sname) return "at " + Demangle(place.dli_sname);
    // A function without a public name: addr2line finds it by the place in the program.
    return fmt::format("at {}+{:#x}", place.dli_fname,
                       static_cast<char*>(address) - static_cast<char*>(place.dli_fbase));
}

}  // namespace

// Must not be inlined: the return address would then belong to another function, and the search
// below would look for the wrong frame.
[[gnu::noinline]] std::string CurrentStackTrace(int skipped) {
    std::array<void*, deepest> addresses;
    const auto end = addresses.begin() + backtrace(addresses.data(), deepest);
    // Under a sanitizer the list begins with more than this function.
    const auto caller = std::find(addresses.begin(), end, __builtin_return_address(0));
    std::string trace;
    // The skip stops at the end of the list: with 10 frames, the caller at index 1 and 20 to skip,
    // it moves by 9 and the text is empty.
    for (auto frame = caller + std::min<ptrdiff_t>(skipped, end - caller); frame != end; ++frame) {
        if (!trace.empty()) trace += '\n';
        trace += DescribeFrame(*frame);
    }
    return trace;
}

std::string NameOf(const std::type_info& type) {
    return Demangle(type.name());
}

std::string Describe(const std::exception_ptr& error) {
    // Rethrowing a null pointer is undefined, so it must be caught here.
    if (!error) return "";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        // Through the reference, typeid gives the type that was thrown, not std::exception.
        return NameOf(typeid(known)) + ": " + known.what();
    } catch (...) {
        return "an unknown failure";
    }
}

}  // namespace engine
