#pragma once

#include "platform/core/module_guard.h"

#include <any>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

enum class MemberKind { PublicField, PrivateField, Property };

class MemberTable;

// An object whose members can be reached by name.
class INamedMembers {
public:
    virtual ~INamedMembers() = default;
    virtual void ListMembers(MemberTable& members) = 0;
};

// The members of one object. Reading or writing one as another type than its own throws.
class MemberTable {
public:
    struct Member {
        std::string name;
        MemberKind kind;
        std::function<std::any()> get;
        std::function<void(const std::any&)> set;
    };

    explicit MemberTable(INamedMembers& object) { object.ListMembers(*this); }

    template <typename T>
    void Field(std::string name, T& field, MemberKind kind = MemberKind::PublicField) {
        Add<T>(
            std::move(name), kind, [&field] { return field; },
            [&field](T value) { field = std::move(value); });
    }
    // Without a setter, writing it throws.
    template <typename T>
    void Property(std::string name, std::function<T()> get, std::function<void(T)> set = {}) {
        Add<T>(std::move(name), MemberKind::Property, std::move(get), std::move(set));
    }

    // The case of the letters counts.
    const Member* Find(std::string_view name, MemberKind kind) const;
    // Throws when there is none.
    const Member& Require(std::string_view name, MemberKind kind) const;

private:
    template <typename T>
    void Add(std::string name, MemberKind kind, std::function<T()> get, std::function<void(T)> set) {
        members.push_back({std::move(name), kind, [get] { return std::any(get()); },
                           [set](const std::any& value) { set(std::any_cast<T>(value)); }});
    }

    std::vector<Member> members;
};

// Members by name. One that is missing or of another type is logged; it reads as T's default and is not
// written.
class ObjectExt {
public:
    static bool HasProperty(INamedMembers& object, std::string_view name) {
        return MemberTable(object).Find(name, MemberKind::Property) != nullptr;
    }

    template <typename T>
    static T GetPropValue(INamedMembers& object, std::string_view name) {
        const auto read = [&] {
            return std::optional(
                std::any_cast<T>(MemberTable(object).Require(name, MemberKind::Property).get()));
        };
        return ModuleGuard("ObjectExt.GetPropValue", read).value_or(T{});
    }
    template <typename T>
    static void SetPropValue(INamedMembers& object, std::string_view name, const T& value) {
        ModuleGuard("ObjectExt.SetPropValue",
                    [&] { MemberTable(object).Require(name, MemberKind::Property).set(value); });
    }
    // Public or not.
    template <typename T>
    static void SetFieldValue(INamedMembers& object, std::string_view name, const T& value) {
        ModuleGuard("ObjectExt.SetFieldValue", [&] {
            const MemberTable members(object);
            const bool isPrivate = members.Find(name, MemberKind::PrivateField) != nullptr;
            members.Require(name, isPrivate ? MemberKind::PrivateField : MemberKind::PublicField).set(value);
        });
    }
};

}  // namespace platform
