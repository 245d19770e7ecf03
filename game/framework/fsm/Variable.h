#pragma once

#include <fmt/format.h>

#include <any>
#include <optional>

#include "game/framework/core/TypeNamePair.h"
#include "game/framework/pool/ReferencePool.h"

/// A value in a data slot of a state machine. It comes from the reference pool and goes back when it leaves the slot.
class Variable : public IReference {
public:
    virtual std::type_index Type() const = 0;
    virtual std::any GetValue() const = 0;
    /// Throws for a value of another type; nothing empties it.
    virtual void SetValue(const std::any& value) = 0;
    virtual std::string ToString() const = 0;
};

template <class T> class VariableOf : public Variable {
public:
    static Pooled<VariableOf> Create(T value) {
        Pooled<VariableOf> made = ReferencePool::Acquire<VariableOf>();
        made->m_Value.emplace(std::move(value));
        return made;
    }

    /// Null while it is empty.
    const T* Value() const { return m_Value ? &*m_Value : nullptr; }

    std::type_index Type() const override { return typeid(T); }
    std::any GetValue() const override { return m_Value ? std::any(*m_Value) : std::any(); }
    void SetValue(const std::any& value) override {
        if (!value.has_value()) return Clear();
        m_Value.emplace(std::any_cast<const T&>(value));
    }
    void Clear() override { m_Value.reset(); }

    std::string ToString() const override {
        if (!m_Value) return "<Null>";
        if constexpr (fmt::is_formattable<T>::value)
            return fmt::format("{}", *m_Value);
        else
            return TypeName(typeid(T));
    }

private:
    std::optional<T> m_Value;
};
