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
    /// Takes over an existing value.
    Any(const ValueType& type, std::shared_ptr<void> owned) : type(&type), box(std::move(owned)) {}

    explicit operator bool() const { return type; }
    const ValueType* Type() const { return type; } ///< null if empty; never a pointer type
    const void* Data() const { return box ? box.get() : small; }
    const std::shared_ptr<void>& Box() const { return box; } ///< null for plain values

    /// Null if it holds something else. T may also be a base class of the record that it holds.
    template <class T>
    const T* As() const
    {
        (void)&detail::isKnown<T>;
        return static_cast<const T*>(Find(ValueTypeOf<T>()));
    }
    /// Shared access to a record or list, to change or to keep it.
    template <class T>
    std::shared_ptr<T> Share() const
    {
        const T* found = As<T>();
        return found && box ? std::shared_ptr<T>(box, const_cast<T*>(found)) : nullptr;
    }

    /// True for equal values of the same type. Records without their own operator== only equal themselves.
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

/// A new default value on the heap.
std::shared_ptr<void> NewValue(const ValueType& type);

/// What a value refers to: the target of a pointer, the content of an Any, else the value itself. Nothing if the type is null.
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
/// The shared owner of what a value refers to; null if that lies in the value itself.
std::shared_ptr<void> OwnerOf(const ValueType& type, const void* value);
}

template <>
struct std::hash<engine::Any>
{
    std::size_t operator()(const engine::Any& value) const { return value.Hash(); }
};
