#pragma once

#include "EnumNames.h"
#include "Handle.h"

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

namespace engine
{
struct Color;
struct Rect;
struct Vector2;
struct Vector3;
struct Vector4;
struct Quaternion;
struct FieldTable;
template <class T>
const FieldTable& FieldsOf();

enum class ValueKind
{
    Bool,
    Integer, ///< of any width; see size and isSigned
    Float,
    Double,
    Text,
    Enum,
    Vector2,
    Vector3,
    Vector4,
    Quaternion,
    Color,
    Rect,
    List,
    Map,
    Record,    ///< a class with described fields, held by value
    Pointer,   ///< std::shared_ptr to a record or a resource
    Reference, ///< Handle to an object or component
    Other,     ///< can be copied, but neither read nor written
};

/// What the engine must know of a member's type to copy, read, write and print it.
struct ValueType
{
    ValueKind kind = ValueKind::Other;
    std::string name; ///< dotted
    const std::type_info* id = nullptr;
    std::size_t size = 0;
    bool isSigned = false;

    void (*construct)(void* at) = nullptr;
    void (*destroy)(void* at) = nullptr;
    void (*copy)(void* to, const void* from) = nullptr;

    const ValueType& (*element)() = nullptr; ///< of a list, a map's values, a pointer's target
    const ValueType& (*key)() = nullptr;     ///< of a map
    const EnumNames& (*names)() = nullptr;
    const FieldTable& (*fields)() = nullptr;

    std::size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, std::size_t index) = nullptr;
    void* (*append)(void* list) = nullptr; ///< a default item; gives its place
    void (*clear)(void* listOrMap) = nullptr;
    void (*visit)(void* map, const std::function<void(const void* key, void* value)>& use) = nullptr;
    /// Gives the value's place, or null when the key is there already.
    void* (*insert)(void* map, const void* key) = nullptr;

    void* (*target)(const void* pointer) = nullptr; ///< of a shared pointer
    const std::type_info* targetId = nullptr;
    void (*point)(void* pointer, const std::shared_ptr<void>& owner, void* target) = nullptr;
    Living* (*living)(const void* reference) = nullptr;
    /// False when the thing is of another kind. Null empties it.
    bool (*refer)(void* reference, Living* to) = nullptr;
};

template <class M>
const ValueType& ValueTypeOf();

/// A value of a type known only at run time.
class Value
{
public:
    explicit Value(const ValueType& type) : type(type), data(new std::max_align_t[type.size / sizeof(std::max_align_t) + 1])
    {
        type.construct(data.get());
    }
    ~Value() { type.destroy(data.get()); }
    Value(const Value&) = delete;
    Value& operator=(const Value&) = delete;

    void* Data() const { return data.get(); }

private:
    const ValueType& type;
    std::unique_ptr<std::max_align_t[]> data;
};

namespace detail
{
template <class T>
concept ListLike = requires(T t) { typename T::value_type; t.emplace_back(); t[0]; } && !std::same_as<T, std::string>;
template <class T>
concept MapLike = requires(T t) { typename T::key_type; typename T::mapped_type; t.begin()->second; };
template <class T>
concept Described = requires { &T::Describe; };

template <class T>
inline constexpr ValueKind pointerKind = ValueKind::Other;
template <class T>
inline constexpr ValueKind pointerKind<std::shared_ptr<T>> = ValueKind::Pointer;
template <class T>
inline constexpr ValueKind pointerKind<Handle<T>> = ValueKind::Reference;

template <class T>
void AddList(ValueType& type)
{
    using Item = typename T::value_type;
    type.kind = ValueKind::List;
    type.element = &ValueTypeOf<Item>;
    type.count = [](const void* list) -> std::size_t { return static_cast<const T*>(list)->size(); };
    if constexpr (!std::same_as<Item, bool>) // packed bits have no address
    {
        type.at = [](void* list, std::size_t i) -> void* { return &(*static_cast<T*>(list))[i]; };
        type.append = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); };
    }
    type.clear = [](void* list) { static_cast<T*>(list)->clear(); };
}

template <class T>
void AddMap(ValueType& type)
{
    using K = typename T::key_type;
    type.kind = ValueKind::Map;
    type.element = &ValueTypeOf<typename T::mapped_type>;
    type.key = &ValueTypeOf<K>;
    type.count = [](const void* map) -> std::size_t { return static_cast<const T*>(map)->size(); };
    type.clear = [](void* map) { static_cast<T*>(map)->clear(); };
    type.visit = [](void* map, const std::function<void(const void*, void*)>& use) {
        for (auto&& [key, value] : *static_cast<T*>(map))
            use(&key, &value);
    };
    type.insert = [](void* map, const void* key) -> void* {
        T& target = *static_cast<T*>(map);
        const std::size_t before = target.size();
        auto& value = target[*static_cast<const K*>(key)];
        return target.size() > before ? &value : nullptr;
    };
}

template <class T>
struct Target;
template <class T>
struct Target<std::shared_ptr<T>>
{
    using Type = T;
};
template <class T>
struct Target<Handle<T>>
{
    using Type = T;
};

template <class M>
ValueType MakeValueType()
{
    ValueType type;
    type.name = DottedName(CompilerTypeName<M>());
    type.id = &typeid(M);
    type.size = sizeof(M);
    type.construct = [](void* at) { new (at) M(); };
    type.destroy = [](void* at) { static_cast<M*>(at)->~M(); };
    type.copy = [](void* to, const void* from) { *static_cast<M*>(to) = *static_cast<const M*>(from); };

    if constexpr (std::same_as<M, bool>)
        type.kind = ValueKind::Bool;
    else if constexpr (std::integral<M>)
    {
        type.kind = ValueKind::Integer;
        type.isSigned = std::is_signed_v<M>;
    }
    else if constexpr (std::same_as<M, float>)
        type.kind = ValueKind::Float;
    else if constexpr (std::same_as<M, double>)
        type.kind = ValueKind::Double;
    else if constexpr (std::same_as<M, std::string>)
        type.kind = ValueKind::Text;
    else if constexpr (std::is_enum_v<M>)
    {
        type.kind = ValueKind::Enum;
        type.names = &NamesOf<M>;
    }
    else if constexpr (std::same_as<M, Vector2>)
        type.kind = ValueKind::Vector2;
    else if constexpr (std::same_as<M, Vector3>)
        type.kind = ValueKind::Vector3;
    else if constexpr (std::same_as<M, Vector4>)
        type.kind = ValueKind::Vector4;
    else if constexpr (std::same_as<M, Quaternion>)
        type.kind = ValueKind::Quaternion;
    else if constexpr (std::same_as<M, Color>)
        type.kind = ValueKind::Color;
    else if constexpr (std::same_as<M, Rect>)
        type.kind = ValueKind::Rect;
    else if constexpr (pointerKind<M> == ValueKind::Pointer)
    {
        type.kind = ValueKind::Pointer;
        type.target = [](const void* pointer) -> void* {
            return const_cast<void*>(static_cast<const void*>(static_cast<const M*>(pointer)->get()));
        };
        using T = std::remove_const_t<typename Target<M>::Type>;
        type.targetId = &typeid(T);
        type.point = [](void* pointer, const std::shared_ptr<void>& owner, void* target) {
            *static_cast<M*>(pointer) = std::shared_ptr<T>(owner, static_cast<T*>(target));
        };
        if constexpr (Described<T>)
            type.element = &ValueTypeOf<T>;
    }
    else if constexpr (pointerKind<M> == ValueKind::Reference)
    {
        using T = typename Target<M>::Type;
        type.kind = ValueKind::Reference;
        type.living = [](const void* reference) -> Living* {
            return dynamic_cast<Living*>(static_cast<const M*>(reference)->Get());
        };
        type.refer = [](void* reference, Living* to) {
            T* target = dynamic_cast<T*>(to);
            *static_cast<M*>(reference) = target ? M(target, to->Life()) : M();
            return target || !to;
        };
    }
    else if constexpr (MapLike<M>)
        AddMap<M>(type);
    else if constexpr (ListLike<M>)
        AddList<M>(type);
    else if constexpr (Described<M>)
    {
        type.kind = ValueKind::Record;
        type.fields = &FieldsOf<M>;
    }
    return type;
}
}

template <class M>
const ValueType& ValueTypeOf()
{
    static const ValueType type = detail::MakeValueType<M>();
    return type;
}
}
