/*
 * Finds a listed method by its identifier and runs it within Guard. A null target means that a
 * static method is wanted, so the one pointer both selects the kind and serves as the object.
 */
#include "foundation/settings/private_invoker.h"

#include "engine/core/stack_trace.h"
#include "foundation/diagnostics/guard.h"

#include <fmt/format.h>

namespace foundation {

const UnitTestable* PrivateInvoker::GetMethodByIdentifier(const std::vector<UnitTestable>& methods,
                                                          std::string_view identifier, bool isStatic) {
    for (const UnitTestable& method : methods) {
        // The first match wins. A static and a member method may share an identifier.
        if (method.Identifier() == identifier && method.isStatic == isStatic) return &method;
    }
    return nullptr;
}

std::any PrivateInvoker::Call(const std::type_info& type, const std::vector<UnitTestable>& methods,
                              void* target, std::string_view identifier, UnitTestable::Arguments& arguments) {
    return Guard<CodeFamily::Utility>("PrivateInvoker", [&] {
        if (const UnitTestable* const method = GetMethodByIdentifier(methods, identifier, !target))
            return method->call(target, arguments);
        // The message shows what follows the last colon: "game::Hearts" gives "Hearts". Without a
        // colon rfind gives npos, and npos + 1 is 0, which keeps the whole name.
        const std::string name = engine::NameOf(type);
        throw std::invalid_argument(fmt::format("{} with identifier '{}' not found in {}.",
                                                target ? "Method" : "Static method", identifier,
                                                name.substr(name.rfind(':') + 1)));
    });
}

}  // namespace foundation
