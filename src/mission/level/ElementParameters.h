#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/math/Vector3.h"
#include "engine/object/Any.h"

#include <stdexcept>

namespace Trevalo::Levels
{
/// The parameters of an element in a level's file. Keys are strings or enumerators.
using ElementParameters = engine::OrderedMap<engine::Any, engine::Any>;

/// Reads an element's own values from its parameters, or writes them there. An element class lists them once:
/// `exchange.Required("triggerSize", size).Optional("hint", hint);`
class ParameterExchange
{
public:
    enum class Direction
    {
        Load,
        Save,
    };

    ParameterExchange(ElementParameters& parameters, Direction direction) : parameters(parameters), direction(direction) {}

    /// Loading throws if the parameter is missing or has the wrong type.
    template <class T>
    ParameterExchange& Required(const char* key, T& value)
    {
        if (!Exchange(key, value))
            throw std::runtime_error(std::string("the parameter \"") + key + "\" is missing or of a wrong kind");
        return *this;
    }
    template <class T>
    ParameterExchange& Optional(const engine::Any& key, T& value)
    {
        Exchange(key, value);
        return *this;
    }
    /// An optional enumerator that is saved as its number; both forms can be read.
    template <class E>
    ParameterExchange& Number(const char* key, E& value)
    {
        if (direction == Direction::Save)
            parameters[key] = int(value);
        else
            Exchange(key, value);
        return *this;
    }

private:
    template <class T>
    bool Exchange(const engine::Any& key, T& value)
    {
        if (direction == Direction::Save)
        {
            parameters[key] = ToAny(value);
            return true;
        }
        const auto found = parameters.find(key);
        return found != parameters.end() && FromAny(found->second, value);
    }

    template <class T>
    static engine::Any ToAny(const T& value)
    {
        return value;
    }
    static engine::Any ToAny(const engine::Vector3& value);
    template <class T>
    static bool FromAny(const engine::Any& any, T& value)
    {
        if constexpr (std::is_enum_v<T>) // stored as itself or as its number
            if (const int* number = any.As<int>())
                return value = T(*number), true;
        if constexpr (std::is_same_v<T, float>) // 5 for 5.0
            if (const int* number = any.As<int>())
                return value = float(*number), true;
        const T* found = any.As<T>();
        return found && (value = *found, true);
    }
    static bool FromAny(const engine::Any& any, engine::Vector3& value);

    ElementParameters& parameters;
    Direction direction;
};
}
