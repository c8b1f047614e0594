#pragma once

#include <string>
#include <utility>

namespace foundation {

enum class QorviResultType { Success, Fail };

// How an operation ended that may fail in the ordinary course of things, with the data that it gives.
template <typename T = void>
struct QorviResult;

template <>
struct [[nodiscard]] QorviResult<void> {
    QorviResultType resultType = QorviResultType::Success;
    std::string message;

    static QorviResult Success() { return {}; }
    static QorviResult Failure(std::string message = {}) {
        return {QorviResultType::Fail, std::move(message)};
    }

    bool HasError() const { return resultType != QorviResultType::Success; }
};

template <typename T>
struct [[nodiscard]] QorviResult {
    QorviResultType resultType = QorviResultType::Success;
    std::string message;
    T data{};

    QorviResult(T data) : data(std::move(data)) {}
    QorviResult(QorviResult<> result) : resultType(result.resultType), message(std::move(result.message)) {}
    QorviResult(QorviResultType resultType, std::string message, T data)
        : resultType(resultType), message(std::move(message)), data(std::move(data)) {}

    operator QorviResult<>() const { return {resultType, message}; }

    bool HasError() const { return resultType != QorviResultType::Success; }
    template <typename Other>
    QorviResult<Other> ChangeType(Other newData) const {
        return {resultType, message, std::move(newData)};
    }
};

// The short form for checks that only say why not.
struct [[nodiscard]] ErrorReason {
    bool isOk = false;
    std::string reason;

    static ErrorReason Ok() { return {true, ""}; }
};

}  // namespace foundation
