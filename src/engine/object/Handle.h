#pragma once

#include "Living.h"

#include <cstddef>
#include <type_traits>

namespace engine
{
[[noreturn]] void ThrowEmptyHandle();

/// A weak reference to an object or component, which becomes empty when its target is destroyed. Store, copy and pass it freely; T may be
/// an incomplete type. Dereferencing an empty one throws.
template <class T>
class Handle
{
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : target(target), life(target ? target->Life() : LifeRef()) {}
    /// For interfaces, which don't derive from Living.
    Handle(T* target, LifeRef life) : target(target), life(life) {}
    template <class U>
        requires(!std::is_same_v<T, U> && std::is_convertible_v<U*, T*>)
    Handle(const Handle<U>& o) : target(o.target), life(o.life)
    {
    }

    T* Get() const { return life.Alive() ? target : nullptr; }
    explicit operator bool() const { return life.Alive(); }

    T* operator->() const
    {
        if (!life.Alive())
            ThrowEmptyHandle();
        return target;
    }
    T& operator*() const { return *operator->(); }

    LifeRef Life() const { return life; }

    template <class U>
    bool operator==(const Handle<U>& o) const
    {
        return static_cast<const void*>(Get()) == static_cast<const void*>(o.Get());
    }
    bool operator==(std::nullptr_t) const { return !life.Alive(); }
    bool operator==(const T* o) const { return Get() == o; }

private:
    template <class U>
    friend class Handle;

    T* target = nullptr;
    LifeRef life;
};
}
