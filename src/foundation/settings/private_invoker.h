/*
 * Lets a test call a method through a text identifier and a list of std::any. Each UnitTestable
 * hides the method's real signature behind one std::function. Invoke and InvokeStatic fetch the
 * class's list and pass it to Call, which picks the entry and runs it; Apply then checks the
 * arguments and unpacks them.
 */
#pragma once

#include <any>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace foundation {

// A private method that tests may call by an identifier. A class lists its own:
//
//     static std::vector<UnitTestable> UnitTestables() { return {{"Refill", &Hearts::Refill}}; }
class UnitTestable {
public:
    using Arguments = std::vector<std::any>;

    template <typename Result, typename... Args>
    UnitTestable(std::string identifier, Result (*method)(Args...))
        : identifier(std::move(identifier)), isStatic(true), call([method](void*, Arguments& arguments) {
              return Apply<Args...>(method, arguments, std::index_sequence_for<Args...>());
          }) {}
    template <typename T, typename Result, typename... Args>
    UnitTestable(std::string identifier, Result (T::*method)(Args...))
        : identifier(std::move(identifier)), call(OnTarget<T, Args...>(method)) {}
    template <typename T, typename Result, typename... Args>
    UnitTestable(std::string identifier, Result (T::*method)(Args...) const)
        : identifier(std::move(identifier)), call(OnTarget<T, Args...>(method)) {}

    const std::string& Identifier() const { return identifier; }

private:
    friend class PrivateInvoker;
    using Call = std::function<std::any(void* target, Arguments&)>;

    // The target arrives as void*, so its type is taken from the method pointer. T has to be the
    // class given to Invoke: a cast from void* can't adjust the address to a base.
    template <typename T, typename... Args>
    static Call OnTarget(auto method) {
        return [method](void* target, Arguments& arguments) {
            return Apply<Args...>(std::bind_front(method, static_cast<T*>(target)), arguments,
                                  std::index_sequence_for<Args...>());
        };
    }
    template <typename... Args, size_t... i>
    static std::any Apply(auto method, Arguments& arguments, std::index_sequence<i...>) {
        // Has to come first, for arguments[i] checks no bounds.
        if (arguments.size() != sizeof...(Args))
            throw std::invalid_argument("the number of arguments is wrong");
        // Void can't be put in a std::any, so such a method gives an empty one.
        if constexpr (std::is_void_v<std::invoke_result_t<decltype(method), Args...>>) {
            // any_cast wants the exact type: a parameter of const std::string& needs a
            // std::string, and a plain literal throws std::bad_any_cast.
            method(std::any_cast<std::decay_t<Args>&>(arguments[i])...);
            return {};
        } else {
            return method(std::any_cast<std::decay_t<Args>&>(arguments[i])...);
        }
    }

    std::string identifier;
    bool isStatic = false;
    Call call;
};

// Gives the method's result. Gives nothing, and a warning, when there is no such method or it fails.
class PrivateInvoker {
public:
    template <typename T>
    static std::any Invoke(T& target, std::string_view identifier, UnitTestable::Arguments arguments = {}) {
        // A list returned by value lives until Call returns, so the entry found in it stays valid.
        // The arguments are a copy: what a method writes to a reference parameter doesn't reach
        // the caller.
        return Call(typeid(T), T::UnitTestables(), &target, identifier, arguments);
    }
    template <typename T>
    static std::any InvokeStatic(std::string_view identifier, UnitTestable::Arguments arguments = {}) {
        return Call(typeid(T), T::UnitTestables(), nullptr, identifier, arguments);
    }

private:
    static const UnitTestable* GetMethodByIdentifier(const std::vector<UnitTestable>& methods,
                                                     std::string_view identifier, bool isStatic);
    static std::any Call(const std::type_info& type, const std::vector<UnitTestable>& methods, void* target,
                         std::string_view identifier, UnitTestable::Arguments& arguments);
};

}  // namespace foundation
