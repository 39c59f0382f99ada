/*
 * Registers component classes under consecutive numbers, finds them by name, and casts components
 * with a cache indexed by those numbers.
 */
#include "Type.h"

#include "Component.h"

#include <deque>

namespace engine
{
namespace
{
struct Registry
{
    // A deque, because its items keep their addresses as it grows; the list and the callers of
    // Register hold on to them.
    std::deque<Type> types;
    std::vector<const Type*> list;
};

Registry& All()
{
    static Registry registry;
    return registry;
}
}

const std::vector<const Type*>& Type::All() { return engine::All().list; }

const Type* Type::Find(std::string_view name)
{
    const Type* found = nullptr;
    for (const Type* type : All())
        if (type->fullName == name)
            return type;
        else if (type->name == name)
        {
            if (found)
                return nullptr; // ambiguous: several types share the short name
            found = type;
        }
    return found;
}

const Type& detail::Register(Type type)
{
    Registry& registry = All();
    // Without a dot, rfind gives npos, and npos + 1 wraps to 0, which keeps the whole name.
    type.name = type.fullName.substr(type.fullName.rfind('.') + 1);
    type.index = int(registry.types.size());
    registry.list.push_back(&registry.types.emplace_back(std::move(type)));
    return registry.types.back();
}

void* detail::CastTable::Find(Component* component, void* (*cast)(Component*))
{
    const std::size_t index = component->ComponentType().index;
    if (index >= offsets.size())
        offsets.resize(index + 1, unknown);
    std::ptrdiff_t& offset = offsets[index];
    // The offset is the same in all objects of one class, so the cast runs once per class, also
    // when it fails.
    if (offset == unknown)
    {
        void* found = cast(component);
        offset = found ? static_cast<char*>(found) - reinterpret_cast<char*>(component) : none;
    }
    return offset == none ? nullptr : reinterpret_cast<char*>(component) + offset;
}
}
