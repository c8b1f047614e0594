/*
 * Checks when singletons come into being and in which order a reset destroys them. Instances are
 * made on first use, a reset ends them youngest first, and a reset for one lifetime leaves the
 * others alone.
 */
#include "foundation/diagnostics/singleton.h"

#include <string>

#include <gtest/gtest.h>

namespace foundation {
namespace {

std::string destroyed;

struct Pantry : Singleton<Pantry> {
    int flour = 10;
    ~Pantry() { destroyed += 'P'; }
};

struct Kitchen : Singleton<Kitchen> {
    // Using Pantry here completes it before Kitchen, so Kitchen is the younger and its destructor
    // can still reach Pantry.
    Kitchen() { Pantry::Instance().flour -= 1; }
    ~Kitchen() {
        Pantry::Instance().flour += 1;
        destroyed += 'K';
    }
};

struct Bowl : Singleton<Bowl, Lifetime::Level> {
    int fill = 0;
};

TEST(SingletonTest, ResettingForgetsTheYoungestFirst) {
    Kitchen::Instance();
    EXPECT_EQ(Pantry::Instance().flour, 9);
    destroyed.clear();
    Singletons::Reset();
    EXPECT_EQ(destroyed, "KP");
    EXPECT_EQ(Pantry::Instance().flour, 10);
    Singletons::Reset();
}

TEST(SingletonTest, ALevelForgetsOnlyItsOwn) {
    Pantry::Instance().flour = 3;
    Bowl::Instance().fill = 5;
    Singletons::Reset(Lifetime::Level);
    EXPECT_EQ(Pantry::Instance().flour, 3);
    EXPECT_EQ(Bowl::Instance().fill, 0);
    Singletons::Reset();
}

}  // namespace
}  // namespace foundation
