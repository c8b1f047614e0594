/*
 * Maps the run-time type of a parameter to a pair of functions that convert it to and from text
 * through Form. The table is built from the type list StoredParameters, so a type can be stored
 * exactly when it stands in that list. Write looks up the type of the object it is given, Read the
 * type that the caller asks for, and both then call through the entry they find.
 */
#pragma once

#include "board/level/convert/parameter_fields.h"

#include <typeindex>
#include <unordered_map>

#include <fmt/format.h>

namespace board {

// Finds the reader and the writer of a parameter by its type. Form has
//     template <typename T> static std::string Write(T& parameter, ContentConverter&);
//     template <typename T> static T Read(std::string_view stored, ContentConverter&);
template <typename Form>
class ParameterRegistry {
public:
    static std::string Write(Parameter& parameter, ContentConverter& converter) {
        // typeid of a polymorphic object gives its most derived type, so a parameter is looked up
        // as itself and not as its base.
        const Entry* const entry = Find(typeid(parameter));
        if (!entry) {
            throw std::logic_error(
                fmt::format("levels do not store a parameter of the type {}", typeid(parameter).name()));
        }
        return entry->write(parameter, converter);
    }
    static std::unique_ptr<Parameter> Read(std::string_view stored, const std::type_info& type,
                                           ContentConverter& converter) {
        const Entry* const entry = Find(type);
        if (!entry) throw LevelFormatError("this kind has no parameter");
        return entry->read(stored, converter);
    }

private:
    struct Entry {
        std::string (*write)(Parameter&, ContentConverter&);
        std::unique_ptr<Parameter> (*read)(std::string_view, ContentConverter&);
    };
    using Entries = std::unordered_map<std::type_index, Entry>;

    template <typename T>
    static std::string WriteAs(Parameter& parameter, ContentConverter& converter) {
        // The cast is unchecked. It holds because Find matched exactly T before this function
        // could be called.
        return Form::Write(static_cast<T&>(parameter), converter);
    }
    template <typename T>
    static std::unique_ptr<Parameter> ReadAs(std::string_view stored, ContentConverter& converter) {
        return std::make_unique<T>(Form::template Read<T>(stored, converter));
    }
    template <typename... Parameters>
    static Entries MakeEntries(ParameterList<Parameters...>) {
        return {{typeid(Parameters), {&WriteAs<Parameters>, &ReadAs<Parameters>}}...};
    }
    static const Entry* Find(const std::type_info& type) {
        // Built on the first lookup, once for each Form, and shared by the reading and the writing
        // side.
        static const Entries entries = MakeEntries(StoredParameters{});
        const auto found = entries.find(type);
        return found == entries.end() ? nullptr : &found->second;
    }
};

}  // namespace board
