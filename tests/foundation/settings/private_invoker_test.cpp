/*
 * Checks that a class's private methods can be called by the names it lists, and that calls which
 * don't fit change nothing.
 */
#include "foundation/settings/private_invoker.h"

#include <gtest/gtest.h>

namespace foundation {
namespace {

class Mixer {
public:
    static std::vector<UnitTestable> UnitTestables() {
        // The pointers are taken inside the class, where private members are accessible.
        return {{"Pour", &Mixer::Add}, {"Content", &Mixer::Content}, {"Twice", &Mixer::Twice}};
    }

private:
    void Add(const std::string& what) { content += what; }
    std::string Content() const { return content; }
    static int Twice(int number) { return 2 * number; }

    std::string content;
};

TEST(PrivateInvokerTest, CallsWhatAClassListsAndNothingElse) {
    Mixer mixer;
    PrivateInvoker::Invoke(mixer, "Pour", {std::string("milk")});
    // An unlisted name, a wrong type and a missing argument: had one got through, Content would
    // differ from "milk".
    PrivateInvoker::Invoke(mixer, "Add", {std::string("not under its own name")});
    PrivateInvoker::Invoke(mixer, "Pour", {7});
    PrivateInvoker::Invoke(mixer, "Pour");
    EXPECT_EQ(std::any_cast<std::string>(PrivateInvoker::Invoke(mixer, "Content")), "milk");
    EXPECT_EQ(std::any_cast<int>(PrivateInvoker::InvokeStatic<Mixer>("Twice", {4})), 8);
    EXPECT_FALSE(PrivateInvoker::InvokeStatic<Mixer>("Content").has_value());
}

}  // namespace
}  // namespace foundation
