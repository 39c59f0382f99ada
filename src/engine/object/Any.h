#pragma once

#include "KnownTypes.h"

#include <cstring>

namespace engine
{
/// A value of any described type, or nothing. Numbers are copied; records, texts and lists are shared by all copies.
class Any
{
public:
    Any() = default;
    template <class T>
        requires(!std::same_as<std::remove_cvref_t<T>, Any>)
    Any(const T& value) : Any(ValueTypeOf<T>(), &value)
    {
        (void)&detail::isKnown<T>;
    }
    Any(const char* text) : Any(std::string(text)) {}
    Any(std::string_view text) : Any(std::string(text)) {}
    /// A copy of the value; what a pointer points to is shared.
    Any(const ValueType& type, const void* value);
    /// An own value, made before.
    Any(const ValueType& type, std::shared_ptr<void> owned) : type(&type), box(std::move(owned)) {}

    explicit operator bool() const { return type; }
    const ValueType* Type() const { return type; } ///< null for nothing, never a pointer's
    const void* Data() const { return box ? box.get() : small; }
    const std::shared_ptr<void>& Box() const { return box; } ///< null for plain values

    /// Null when it holds something else. A record is found by its base classes too.
    template <class T>
    const T* As() const
    {
        (void)&detail::isKnown<T>;
        return static_cast<const T*>(Find(ValueTypeOf<T>()));
    }
    /// A record or list to change, or to keep.
    template <class T>
    std::shared_ptr<T> Share() const
    {
        const T* found = As<T>();
        return found && box ? std::shared_ptr<T>(box, const_cast<T*>(found)) : nullptr;
    }

    /// Of the same type and equal. Records without an equality of their own are equal to themselves alone.
    bool operator==(const Any& o) const;
    std::size_t Hash() const;

    static bool IsPlain(const ValueType& type)
    {
        return type.size <= sizeof small && (type.kind < ValueKind::Text || type.kind == ValueKind::Enum);
    }

private:
    const void* Find(const ValueType& wanted) const;

    const ValueType* type = nullptr;
    std::shared_ptr<void> box;
    alignas(8) std::byte small[8]{};
};

/// A default value in memory of its own.
std::shared_ptr<void> NewValue(const ValueType& type);

/// What a value stands for: what a pointer or an Any holds, else the value itself. Without a type: nothing.
struct Thing
{
    const ValueType* type = nullptr;
    const void* data = nullptr;
    bool isShared = false; ///< others may hold it too
};
Thing ResolveTarget(const ValueType& type, const void* value);
inline Thing Resolve(const ValueType& type, const void* value)
{
    if (type.kind == ValueKind::Any)
    {
        const Any& any = *static_cast<const Any*>(value);
        return {any.Type(), any.Data(), any.Box() != nullptr};
    }
    return type.kind == ValueKind::Pointer && type.element ? ResolveTarget(type, value) : Thing{&type, value};
}
/// What keeps the thing alive; null when nothing but the value's own place does.
std::shared_ptr<void> OwnerOf(const ValueType& type, const void* value);
}

template <>
struct std::hash<engine::Any>
{
    std::size_t operator()(const engine::Any& value) const { return value.Hash(); }
};
