/*
 * Joins the kernel's thread id and the thread's name, which on Linux fits into 16 bytes with its
 * closing zero.
 */
#include "engine/core/current_thread.h"

#include <array>

#include <fmt/format.h>
#include <pthread.h>
#include <unistd.h>

namespace engine {

std::string CurrentThread() {
    std::array<char, 16> name{};
    pthread_getname_np(pthread_self(), name.data(), name.size());
    return fmt::format("{}, {}", gettid(), name.data());
}

}  // namespace engine
