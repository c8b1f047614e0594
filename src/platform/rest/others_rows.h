#pragma once

#include "engine/core/json/json_record.h"

#include <functional>

// Lists and maps that other players fill. A row that can't be read, by accident or on purpose, must not take
// the rest away from everybody, so it is left out.
//
//     void TeamsListResponse::Fields(engine::JsonFields& fields) {
//         platform::OthersRows(fields, "global", global);
//     }

namespace platform {

// Hears of each row that is left out: "3", or its key in a map.
using LeaveOut = std::function<void(const std::string& row, const engine::JsonError& error)>;

template <typename Rows>
constexpr engine::JsonKind kindOfRows =
    engine::detail::JsonMap<Rows> ? engine::JsonKind::Object : engine::JsonKind::Array;

// Throws a JsonError when the whole is of another kind.
template <typename Rows>
Rows ReadOthersRows(const engine::JsonValue& sent, const LeaveOut& leaveOut) {
    Rows rows;
    const auto read = [&](const std::string& name, const engine::JsonValue& row, const auto& keep) {
        try {
            keep(row);
        } catch (const engine::JsonError& error) {
            leaveOut(name, error);
        }
    };
    if constexpr (kindOfRows<Rows> == engine::JsonKind::Object) {
        for (const auto& [key, value] : sent.Members())
            read(key, value, [&](const engine::JsonValue& row) {
                rows[key] = engine::FromJson<typename Rows::mapped_type>(row);
            });
    } else {
        for (size_t i = 0; i < sent.Items().size(); ++i)
            read(std::to_string(i), sent.Items()[i], [&](const engine::JsonValue& row) {
                rows.push_back(engine::FromJson<typename Rows::value_type>(row));
            });
    }
    return rows;
}

// Logs how many were left out, and why the first.
class RowsLeftOut {
public:
    explicit RowsLeftOut(std::string_view list) : list(list) {}
    RowsLeftOut(const RowsLeftOut&) = delete;
    RowsLeftOut& operator=(const RowsLeftOut&) = delete;
    ~RowsLeftOut();

    void Add(const std::string& row, const engine::JsonError& error);

private:
    std::string_view list;
    size_t count = 0;
    std::string first;
};

// A record's member of that name, which may be optional.
template <typename Rows>
void OthersRows(engine::JsonFields& fields, std::string_view name, std::optional<Rows>& rows) {
    const engine::JsonValue* const sent = fields.IsReading() ? fields.Object().Find(name) : nullptr;
    // What is no list at all is told, or taken, as with any other member.
    if (!sent || sent->Kind() != kindOfRows<Rows>) {
        fields(name, rows);
        return;
    }
    RowsLeftOut leftOut(name);
    rows = ReadOthersRows<Rows>(*sent, std::bind_front(&RowsLeftOut::Add, &leftOut));
}

template <typename Rows>
void OthersRows(engine::JsonFields& fields, std::string_view name, Rows& rows) {
    if (!fields.IsReading()) {
        fields(name, rows);
        return;
    }
    std::optional<Rows> read(std::move(rows));
    OthersRows(fields, name, read);
    rows = std::move(read).value_or(Rows());
}

}  // namespace platform
