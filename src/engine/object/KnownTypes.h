#pragma once

#include "ValueType.h"

#include <string>
#include <string_view>

namespace engine
{
/// "Trevalo.Levels.LevelData, Trevalo, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null": a type's name in stored
/// files. A shared pointer has that of what it points to.
std::string QualifiedName(const ValueType& type);

/// Only types that the program made known are found, by name or by class; null for others.
const ValueType* FindValueType(std::string_view qualifiedName);
const ValueType* FindValueType(const std::type_info& id);
/// By the name alone: "Trevalo.Levels.LevelData".
const ValueType* FindRecordType(const std::string& fullName);

/// Where the part of a record lies that is a `base`; null when it has none.
void* FindBase(const ValueType& type, void* record, const ValueType& base);

namespace detail
{
bool MakeKnown(const ValueType& (*type)());

/// Mentioning it anywhere in the program is enough.
template <class T>
inline const bool isKnown = MakeKnown(&ValueTypeOf<T>);
}

/// Makes a type known, and all that it is made of. A record needs it that stored files hold only through a pointer to its
/// base class: `const engine::KnownValue<Truck> known;` in its .cpp. What is put into an Any is known by that.
template <class T>
struct KnownValue
{
    KnownValue() { (void)&detail::isKnown<T>; }
};
}
