/*
 * Draws numbers from engine::Random and, on request, keeps a log of the draws. Each draw first
 * passes through RecordDraw, which counts it and may add a line with its callers. The log never
 * touches the generator, so a recorded play gets the same numbers as an unrecorded one.
 */
#include "board/model/controller/kestrune_random.h"

#include "engine/core/stack_trace.h"

#include <limits>
#include <sstream>

#include <fmt/format.h>

namespace board {
namespace {

// The nearest callers on one line, without their addresses.
std::string GetTraces(const std::string& stackFrames) {
    constexpr int atMost = 10;
    std::istringstream lines(stackFrames);
    std::string traces;
    std::string caller;
    // The lines "0x1 A" and "0x2 B" become " A >> B". A line without a space stays whole, because
    // npos + 1 is 0.
    for (int depth = 0; depth < atMost && std::getline(lines, caller); ++depth)
        traces += (depth == 0 ? " " : " >> ") + caller.substr(caller.find(' ') + 1);
    return traces;
}

}  // namespace

KestruneRandom::KestruneRandom(int seed, Record record) : random(static_cast<uint64_t>(seed)) {
    if (record != Record::Nothing) recording.emplace(record == Record::CountAndCallers);
}

int KestruneRandom::Next(int a, int b) {
    if (recording) RecordDraw();
    return random.Next(a, b);
}

float KestruneRandom::Next() {
    if (recording) RecordDraw();
    // A float cannot hold every int: 16777217 becomes 16777216. Keys may therefore tie, and
    // Shuffle needs its stable sort.
    return static_cast<float>(random.Next(0, std::numeric_limits<int>::max()));
}

double KestruneRandom::NextDouble() {
    if (recording) RecordDraw();
    return random.NextDouble();
}

const std::vector<std::string>& KestruneRandom::StackTraces() const {
    static const std::vector<std::string> none;
    return recording ? recording->stackTraces : none;
}

// Not inlined, so that the trace knows which calls to leave out.
[[gnu::noinline]] void KestruneRandom::RecordDraw() {
    ++recording->referenceCount;
    if (!recording->withCallers) return;

    constexpr int ownCalls = 2;  // this one and the draw
    const std::string traces = GetTraces(engine::CurrentStackTrace(ownCalls));
    // Numbered by the list, not by referenceCount: a copy taken after 5 draws counts its next one
    // as 6 but lists it as 1.
    recording->stackTraces.push_back(fmt::format("{}{}", recording->stackTraces.size() + 1, traces));
}

// std::optional assigns through this when both sides record and copy-constructs otherwise, so both
// must leave out the lines.
KestruneRandom::Recording& KestruneRandom::Recording::operator=(const Recording& other) {
    withCallers = other.withCallers;
    referenceCount = other.referenceCount;
    stackTraces.clear();
    return *this;
}

}  // namespace board
