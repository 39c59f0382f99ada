#pragma once

#include "engine/math/Approach.h"
#include "engine/math/Quaternion.h"

#include <cstddef>
#include <cstring>
#include <type_traits>
#include <vector>

namespace engine
{
constexpr float Blend(float from, float to, float part) { return Lerp(from, to, part); }
constexpr Vector3 Blend(const Vector3& from, const Vector3& to, float part) { return Lerp(from, to, part); }
inline Quaternion Blend(const Quaternion& from, const Quaternion& to, float part) { return Nlerp(from, to, part); }

/// One changing value of a class, taken as plain bytes.
struct StateValue
{
    std::size_t size;
    void (*take)(const void* object, std::byte* to);
    /// Restores the value, interpolated between two snapshots or, if `next` is null, as it was in the first.
    void (*put)(void* object, const std::byte* from, const std::byte* next, float part);
    std::ptrdiff_t place = 0; ///< offset of the class that lists it, in the whole object
};

struct StateTable
{
    std::vector<StateValue> values;
    std::size_t size = 0;
};

template <class T>
const StateTable& StateOf();

/// Passed to a class's `static void DescribeState(engine::StateFields<X>& state)`, which lists the values that change while the game runs
/// and can't be computed from others. They are restored in this order.
template <class T>
class StateFields
{
public:
    explicit StateFields(StateTable& table) : table(table) {}

    /// Values to interpolate between snapshots: `state.Blended<&Wheel::compression, &Wheel::steering>()`. A property is given by its getter
    /// and setter: `Blended<&RigidBody::Velocity, &RigidBody::SetVelocity>()`.
    template <auto... members>
    StateFields& Blended()
    {
        AddAll<true, members...>();
        return *this;
    }

    /// Values that aren't interpolated but keep those of the earlier snapshot: flags, counters, records of plain values.
    template <auto... members>
    StateFields& Stepped()
    {
        AddAll<false, members...>();
        return *this;
    }

    /// Inserts the values of a base class here.
    template <class B>
    StateFields& Base()
    {
        const auto whole = reinterpret_cast<T*>(0x10000); // never dereferenced; any aligned address but null will do
        const std::ptrdiff_t shift = reinterpret_cast<char*>(static_cast<B*>(whole)) - reinterpret_cast<char*>(whole);
        for (StateValue value : StateOf<B>().values)
        {
            value.place += shift;
            Add(value);
        }
        return *this;
    }

private:
    template <bool blends, auto member, auto... rest>
    void AddAll()
    {
        if constexpr (std::is_member_function_pointer_v<decltype(member)>)
            AddProperty<blends, member, rest...>();
        else
        {
            AddValue<blends>([](const T& object) { return object.*member; }, [](T& object, const auto& value) { object.*member = value; });
            if constexpr (sizeof...(rest) > 0)
                AddAll<blends, rest...>();
        }
    }

    template <bool blends, auto get, auto set, auto... rest>
    void AddProperty()
    {
        AddValue<blends>([](const T& object) { return (object.*get)(); }, [](T& object, const auto& value) { (object.*set)(value); });
        if constexpr (sizeof...(rest) > 0)
            AddAll<blends, rest...>();
    }

    template <bool blends, class Get, class Set>
    void AddValue(Get, Set)
    {
        using M = std::invoke_result_t<Get, const T&>;
        static_assert(std::is_trivially_copyable_v<M> && std::is_default_constructible_v<M>);
        Add({.size = sizeof(M),
             .take =
                 [](const void* object, std::byte* to) {
                     const M value = Get()(*static_cast<const T*>(object));
                     std::memcpy(to, &value, sizeof(M));
                 },
             .put =
                 [](void* object, const std::byte* from, [[maybe_unused]] const std::byte* next, [[maybe_unused]] float part) {
                     M value;
                     std::memcpy(&value, from, sizeof(M));
                     if constexpr (blends)
                         if (next)
                         {
                             M later;
                             std::memcpy(&later, next, sizeof(M));
                             value = Blend(value, later, part);
                         }
                     Set()(*static_cast<T*>(object), value);
                 }});
    }

    void Add(const StateValue& value)
    {
        table.values.push_back(value);
        table.size += value.size;
    }

    StateTable& table;
};

namespace detail
{
template <class D>
D StateDescribedBy(void (*)(StateFields<D>&));
}

template <class T>
const StateTable& StateOf()
{
    static const StateTable table = [] {
        StateTable made;
        StateFields<T> fields(made);
        if constexpr (requires { T::DescribeState(fields); })
            T::DescribeState(fields);
        else if constexpr (requires { &T::DescribeState; }) // inherited
            fields.template Base<decltype(detail::StateDescribedBy(&T::DescribeState))>();
        return made;
    }();
    return table;
}
}
