// Hands one target to libFuzzer. tests/fuzz/run builds and starts it.
//
//     fuzzer                              lists the targets
//     fuzzer TARGET                       shows the places that its edits may name, with what stands there
//     fuzzer TARGET FOLDER [-FLAG=...]    fuzzes; the seeds, and the inputs that reach new code, go to FOLDER
//     fuzzer TARGET FILE                  runs that input, and shows the game's log

#include "engine/core/files.h"
#include "support/edits.h"
#include "support/targets.h"

#include <algorithm>
#include <optional>

#include <fmt/format.h>

extern "C" {
int LLVMFuzzerRunDriver(int* count, char*** arguments, int (*run)(const uint8_t* data, size_t size));
size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t room);
}

namespace {

const fuzz::Target* target = nullptr;
std::optional<fuzz::Mutator> mutator;

std::string_view AsText(const uint8_t* data, size_t size) {
    return {reinterpret_cast<const char*>(data), size};
}

int Run(const uint8_t* data, size_t size) {
    try {
        target->run(AsText(data, size));
    } catch (const std::exception& error) {
        // Standard error is closed while it fuzzes, for the game's log.
        fmt::print("Found: {}\n", error.what());
        std::fflush(stdout);
        std::abort();
    }
    return 0;
}

void WriteSeeds(const std::filesystem::path& folder) {
    int number = 0;
    for (const std::string& seed : target->seeds()) {
        if (const std::error_code error =
                engine::ReplaceFile(folder / fmt::format("seed-{}", ++number), seed))
            throw std::system_error(error, folder.string());
    }
}

}  // namespace

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t room, unsigned seed) {
    if (!mutator) return LLVMFuzzerMutate(data, size, room);
    const std::string text = mutator->Mutate(fuzz::Edits::Parse(AsText(data, size)), seed).ToText();
    if (text.size() > room) return size;
    std::ranges::copy(text, data);
    return text.size();
}

// For speed.
extern "C" const char* __asan_default_options() {
    return "detect_stack_use_after_return=0:malloc_context_size=4:quarantine_size_mb=32";
}

extern "C" const char* __ubsan_default_options() {
    return "halt_on_error=1:print_stacktrace=1";
}

int main(int count, char** arguments) {
    const auto named = std::ranges::find(fuzz::Targets(), count > 1 ? arguments[1] : "", &fuzz::Target::name);
    if (named == fuzz::Targets().end()) {
        for (const fuzz::Target& known : fuzz::Targets())
            fmt::print("{}\n", known.name);
        return count == 1 ? 0 : 2;
    }
    target = &*named;
    if (count == 2) {
        fmt::print("{}\n", target->sample ? target->sample().ToText(engine::JsonLayout::Indented) : "none");
        return 0;
    }
    if (target->sample) mutator.emplace(target->sample());
    if (std::filesystem::is_directory(arguments[2])) WriteSeeds(arguments[2]);

    // libFuzzer would take the target's name for an input.
    arguments[1] = arguments[0];
    --count, ++arguments;
    return LLVMFuzzerRunDriver(&count, &arguments, Run);
}
