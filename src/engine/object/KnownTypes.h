#pragma once

#include "ValueType.h"

#include <string>
#include <string_view>

namespace engine
{
/// "Trevalo.Levels.LevelData, Trevalo, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null": a type's name in stored files. A shared
/// pointer has the name of its target's type.
std::string QualifiedName(const ValueType& type);

/// Finds a type by name or by class; null if it isn't known, see KnownValue.
const ValueType* FindValueType(std::string_view qualifiedName);
const ValueType* FindValueType(const std::type_info& id);
/// By the name alone: "Trevalo.Levels.LevelData".
const ValueType* FindRecordType(const std::string& fullName);

/// The address of a record's `base` part; null if `base` is none of its base classes.
void* FindBase(const ValueType& type, void* record, const ValueType& base);

namespace detail
{
bool MakeKnown(const ValueType& (*type)());

/// Mentioning it anywhere in the program registers the type.
template <class T>
inline const bool isKnown = MakeKnown(&ValueTypeOf<T>);
}

/// Makes a type known, and all types that it is made of. Needed for a record that stored files only contain through a pointer to its base
/// class: `const engine::KnownValue<Truck> known;` in its .cpp. Types that the program puts into an Any are known anyway.
template <class T>
struct KnownValue
{
    KnownValue() { (void)&detail::isKnown<T>; }
};
}
