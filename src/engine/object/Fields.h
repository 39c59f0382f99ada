#pragma once

#include "Field.h"
#include "TypeName.h"

#include <bit>

namespace engine
{
/// Passed to a class's `static void Describe(engine::Fields<X>& fields)`, which lists its members once, in order, for everything that
/// reads, copies, writes or prints them.
template <class T>
class Fields
{
public:
    explicit Fields(FieldTable& table) : table(table) {}

    /// Plain fields by their own names: `fields.Add<&Wheel::mass, &Wheel::width>()`.
    template <auto... members>
    Fields& Add()
    {
        (Add(CompilerValueName<members>(), members), ...);
        return *this;
    }

    /// A plain field that is stored under another name.
    template <class M, class C>
        requires(std::is_base_of_v<C, T> && std::is_object_v<M>)
    Fields& Add(std::string_view name, M C::* member)
    {
        M T::* own = member;
        table.fields.push_back({.name = name, .type = &ValueTypeOf<M>(), .offset = std::bit_cast<std::ptrdiff_t>(own)});
        return *this;
    }

    /// A property with a getter and a setter.
    template <class R, class C, class S, class A, class D>
    Fields& Add(std::string_view name, R (C::*get)() const, S (D::*set)(A))
    {
        using M = std::remove_cvref_t<R>;
        table.fields.push_back({.name = name,
                                .type = &ValueTypeOf<M>(),
                                .read = [get](const void* o, void* to) { *static_cast<M*>(to) = (static_cast<const T*>(o)->*get)(); },
                                .write = [set](void* o, const void* from) { (static_cast<T*>(o)->*set)(*static_cast<const M*>(from)); }});
        return *this;
    }

    /// Inserts the members of a base class here.
    template <class B>
    Fields& Base();

private:
    FieldTable& table;
};

namespace detail
{
template <class D>
D DescribedBy(void (*)(Fields<D>&));
}

template <class T>
const FieldTable& FieldsOf()
{
    static const FieldTable table = [] {
        FieldTable made;
        Fields<T> fields(made);
        if constexpr (requires { T::Describe(fields); })
            T::Describe(fields);
        else if constexpr (requires { &T::Describe; }) // inherited
            fields.template Base<decltype(detail::DescribedBy(&T::Describe))>();
        return made;
    }();
    return table;
}

template <class T>
template <class B>
Fields<T>& Fields<T>::Base()
{
    static_assert(std::is_base_of_v<B, T> && !std::is_same_v<B, T>);
    // Finds the base's offset inside T. The pointer is never dereferenced; any aligned address but null will do.
    const auto whole = reinterpret_cast<T*>(0x10000);
    const std::ptrdiff_t shift = reinterpret_cast<char*>(static_cast<B*>(whole)) - reinterpret_cast<char*>(whole);
    table.bases.push_back({&ValueTypeOf<B>, shift});
    for (Field field : FieldsOf<B>().fields)
    {
        if (field.read)
        {
            field.read = [read = field.read, shift](const void* o, void* to) { read(static_cast<const char*>(o) + shift, to); };
            field.write = [write = field.write, shift](void* o, const void* from) { write(static_cast<char*>(o) + shift, from); };
        }
        field.offset += shift;
        table.fields.push_back(std::move(field));
    }
    return *this;
}
}
