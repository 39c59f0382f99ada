/*
 * Stores, compares and hashes values whose type is known only at run time, using the functions in
 * their ValueType. An Any is empty, holds a plain value in small, or has a box that owns a copy or
 * shares a pointer's target. Pointers are resolved to the object behind them, so the stored type
 * is that of the target.
 */
#include "Any.h"

namespace engine
{
std::shared_ptr<void> NewValue(const ValueType& type)
{
    void* memory = ::operator new(type.size);
    try
    {
        type.construct(memory);
    }
    catch (...)
    {
        ::operator delete(memory);
        throw;
    }
    // The deleter keeps a reference to the type, so the ValueType must outlive the value.
    return {memory, [&type](void* value) {
                type.destroy(value);
                ::operator delete(value);
            }};
}

Thing ResolveTarget(const ValueType& type, const void* value)
{
    if (!type.target(value))
        return {};
    const std::type_info* id = nullptr;
    void* whole = type.whole(value, id);
    // A pointer to a base class may hold a derived object. Its own type is then looked up and
    // returned with the address of the whole object, which can differ from the pointer's.
    if (!id || *id == *type.element().id)
        return {&type.element(), type.target(value), true};
    const ValueType* own = FindValueType(*id);
    if (!own)
        throw std::runtime_error("Unknown type: " + DottedName(type.element().name) + " holds a class that was not made known");
    return {own, whole, true};
}

std::shared_ptr<void> OwnerOf(const ValueType& type, const void* value)
{
    if (type.kind == ValueKind::Any)
        return static_cast<const Any*>(value)->Box();
    return type.share ? type.share(value) : nullptr;
}

Any::Any(const ValueType& given, const void* value)
{
    if (IsPlain(given))
    {
        type = &given;
        std::memcpy(small, value, given.size);
    }
    else if (given.kind == ValueKind::Pointer)
    {
        const Thing thing = Resolve(given, value);
        type = thing.type;
        // Shares ownership with the original pointer but points to the resolved object. After a
        // null pointer there is no type, and the Any stays empty.
        if (type)
            box = {OwnerOf(given, value), const_cast<void*>(thing.data)};
    }
    else
    {
        type = &given;
        box = NewValue(given);
        given.copy(box.get(), value);
    }
}

const void* Any::Find(const ValueType& wanted) const { return type ? FindBase(*type, const_cast<void*>(Data()), wanted) : nullptr; }

bool Any::operator==(const Any& o) const
{
    if (type != o.type)
        return false;
    if (!type)
        return true;
    if (type->kind == ValueKind::Text)
        return *static_cast<const std::string*>(Data()) == *static_cast<const std::string*>(o.Data());
    if (type->equal)
        return type->equal(Data(), o.Data());
    // Boxed values are equal only if they share the box. Plain ones compare all eight bytes, which
    // works because small starts zeroed and shorter values leave the rest at 0.
    return box ? box == o.box : !std::memcmp(small, o.small, sizeof small);
}

// Takes the cases in the same order as operator==. Change both together, as hash containers need
// equal values to have equal hashes.
std::size_t Any::Hash() const
{
    if (!type)
        return 0;
    if (type->kind == ValueKind::Text)
        return std::hash<std::string>()(*static_cast<const std::string*>(Data()));
    if (type->hash)
        return type->hash(Data());
    std::size_t bits = 0;
    std::memcpy(&bits, small, sizeof small);
    return box ? std::hash<std::shared_ptr<void>>()(box) : bits;
}
}
