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
struct DateTime;
struct TimeSpan;
struct Guid;
struct Decimal;
class Any;
struct FieldTable;
struct ValueType;
template <class T>
class Fields;
template <class T>
const FieldTable& FieldsOf();
template <class M>
const ValueType& ValueTypeOf();

enum class ValueKind
{
    Bool,
    Integer, ///< of any width; see size and isSigned
    Float,
    Double,
    Character, ///< char16_t
    Text,
    Bytes, ///< std::vector<std::byte>
    DateTime,
    TimeSpan,
    Guid,
    Decimal,
    Type, ///< const ValueType*
    Enum,
    Vector2,
    Vector3,
    Vector4,
    Quaternion,
    Color,
    Rect,
    List, ///< also arrays, see rank
    Map,
    Record,    ///< a class with described fields, held by value
    Pointer,   ///< std::shared_ptr to a record or a resource, or std::weak_ptr
    Any,       ///< a value of any type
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
    bool isWeak = false; ///< a pointer that does not keep its target
    int rank = 0;        ///< dimensions of an array; 0 for a list, which can grow

    void (*construct)(void* at) = nullptr; ///< null without a default constructor
    void (*destroy)(void* at) = nullptr;
    void (*copy)(void* to, const void* from) = nullptr; ///< null where it can't be copied
    /// Only for records with value semantics, which have Hash() and operator==.
    bool (*equal)(const void* a, const void* b) = nullptr;
    std::size_t (*hash)(const void* value) = nullptr;

    const ValueType& (*element)() = nullptr; ///< of a list, a map's values, a pointer's target
    const ValueType& (*key)() = nullptr;     ///< of a map
    const EnumNames& (*names)() = nullptr;
    std::int64_t (*number)(const void* enumeration) = nullptr;
    void (*setNumber)(void* enumeration, std::int64_t number) = nullptr;
    const FieldTable& (*fields)() = nullptr;

    std::size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, std::size_t index) = nullptr;
    void* (*append)(void* list) = nullptr;  ///< adds a default item and returns its address; null for arrays of fixed size
    int* (*lengths)(void* array) = nullptr; ///< of an array with several dimensions: `rank` lengths, then as many lower bounds
    void (*clear)(void* listOrMap) = nullptr;
    void (*visit)(void* map, const std::function<void(const void* key, void* value)>& use) = nullptr;
    /// Returns the new value's address, or null if the key exists already.
    void* (*insert)(void* map, const void* key) = nullptr;

    void* (*target)(const void* pointer) = nullptr; ///< the address that a shared pointer holds
    const std::type_info* targetId = nullptr;
    /// The most derived object that a pointer points into. `id` receives its class if that is polymorphic.
    void* (*whole)(const void* pointer, const std::type_info*& id) = nullptr;
    std::shared_ptr<void> (*share)(const void* pointer) = nullptr;
    void (*point)(void* pointer, const std::shared_ptr<void>& owner, void* target) = nullptr;
    Living* (*living)(const void* reference) = nullptr;
    /// Makes a reference point to `to`; null empties it. False if `to` has the wrong type.
    bool (*refer)(void* reference, Living* to) = nullptr;
};

/// A value of a type known only at run time.
class Value
{
public:
    explicit Value(const ValueType& type) : type(type), data(type.size <= sizeof small ? small : ::operator new(type.size))
    {
        type.construct(data);
    }
    ~Value()
    {
        type.destroy(data);
        if (data != small)
            ::operator delete(data);
    }
    Value(const Value&) = delete;
    Value& operator=(const Value&) = delete;

    void* Data() const { return data; }

private:
    const ValueType& type;
    void* data;
    alignas(std::max_align_t) std::byte small[64];
};

namespace detail
{
template <class T>
concept ListLike = requires(T t) {
    typename T::value_type;
    t.size();
    t[0];
} && !std::same_as<T, std::string>;
template <class T>
concept MapLike = requires(T t) {
    typename T::key_type;
    typename T::mapped_type;
    t.begin()->second;
};
template <class T>
concept Described = requires { &T::Describe; };
/// A type with value semantics.
template <class T>
concept Comparable = requires(const T t) {
    t.Hash();
    t == t;
};
/// Types that are read and written through a shared pointer to them.
template <class T>
concept Shareable = Described<T> || MapLike<T> || ListLike<T>;

template <class T>
inline constexpr ValueKind pointerKind = ValueKind::Other;
template <class T>
inline constexpr ValueKind pointerKind<std::shared_ptr<T>> = ValueKind::Pointer;
template <class T>
inline constexpr ValueKind pointerKind<std::weak_ptr<T>> = ValueKind::Pointer;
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
        if constexpr (requires(T t) { t.emplace_back(); })
            type.append = [](void* list) -> void* { return &static_cast<T*>(list)->emplace_back(); };
    }
    if constexpr (requires { T::rank; })
        type.rank = T::rank;
    else if constexpr (!requires(T t) { t.clear(); }) // std::array
        type.rank = 1;
    if constexpr (requires(T t) { t.lengths; })
        type.lengths = [](void* array) -> int* { return static_cast<T*>(array)->lengths.data(); };
    if constexpr (requires(T t) { t.clear(); })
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
struct Target<std::weak_ptr<T>>
{
    using Type = T;
};
template <class T>
struct Target<Handle<T>>
{
    using Type = T;
};
template <class T>
const std::shared_ptr<T>& Lock(const std::shared_ptr<T>& pointer)
{
    return pointer;
}
template <class T>
std::shared_ptr<T> Lock(const std::weak_ptr<T>& pointer)
{
    return pointer.lock();
}

template <class M>
ValueType MakeValueType()
{
    ValueType type;
    type.name = DottedName(CompilerTypeName<M>());
    type.id = &typeid(M);
    type.size = sizeof(M);
    if constexpr (std::is_default_constructible_v<M>)
        type.construct = [](void* at) { new (at) M(); };
    type.destroy = [](void* at) { static_cast<M*>(at)->~M(); };
    if constexpr (std::is_copy_assignable_v<M>)
        type.copy = [](void* to, const void* from) { *static_cast<M*>(to) = *static_cast<const M*>(from); };

    if constexpr (std::same_as<M, bool>)
        type.kind = ValueKind::Bool;
    else if constexpr (std::same_as<M, char16_t>)
        type.kind = ValueKind::Character;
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
    else if constexpr (std::same_as<M, std::vector<std::byte>>)
        type.kind = ValueKind::Bytes;
    else if constexpr (std::same_as<M, DateTime>)
        type.kind = ValueKind::DateTime;
    else if constexpr (std::same_as<M, TimeSpan>)
        type.kind = ValueKind::TimeSpan;
    else if constexpr (std::same_as<M, Guid>)
        type.kind = ValueKind::Guid;
    else if constexpr (std::same_as<M, Decimal>)
        type.kind = ValueKind::Decimal;
    else if constexpr (std::same_as<M, const ValueType*>)
        type.kind = ValueKind::Type;
    else if constexpr (std::same_as<M, Any>)
        type.kind = ValueKind::Any;
    else if constexpr (std::is_enum_v<M>)
    {
        type.kind = ValueKind::Enum;
        type.names = &NamesOf<M>;
        type.number = [](const void* value) { return std::int64_t(*static_cast<const M*>(value)); };
        type.setNumber = [](void* value, std::int64_t number) { *static_cast<M*>(value) = M(number); };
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
            return const_cast<void*>(static_cast<const void*>(Lock(*static_cast<const M*>(pointer)).get()));
        };
        using T = std::remove_const_t<typename Target<M>::Type>;
        type.targetId = &typeid(T);
        type.point = [](void* pointer, const std::shared_ptr<void>& owner, void* target) {
            *static_cast<M*>(pointer) = std::shared_ptr<T>(owner, static_cast<T*>(target));
        };
        type.isWeak = std::same_as<M, std::weak_ptr<typename Target<M>::Type>>;
        if constexpr (Shareable<T>)
        {
            type.element = &ValueTypeOf<T>;
            type.whole = [](const void* pointer, const std::type_info*& id) -> void* {
                T* target = const_cast<T*>(Lock(*static_cast<const M*>(pointer)).get());
                if constexpr (std::is_polymorphic_v<T>)
                {
                    id = &typeid(*target);
                    return dynamic_cast<void*>(target);
                }
                return target;
            };
            type.share = [](const void* pointer) -> std::shared_ptr<void> {
                return std::const_pointer_cast<T>(Lock(*static_cast<const M*>(pointer)));
            };
        }
    }
    else if constexpr (pointerKind<M> == ValueKind::Reference)
    {
        using T = typename Target<M>::Type;
        type.kind = ValueKind::Reference;
        type.living = [](const void* reference) -> Living* { return dynamic_cast<Living*>(static_cast<const M*>(reference)->Get()); };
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
        if constexpr (Comparable<M>)
        {
            type.equal = [](const void* a, const void* b) -> bool { return *static_cast<const M*>(a) == *static_cast<const M*>(b); };
            type.hash = [](const void* value) -> std::size_t { return static_cast<const M*>(value)->Hash(); };
        }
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
