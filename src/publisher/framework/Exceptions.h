#pragma once

#include "engine/object/Event.h"

#include <exception>

namespace Velmora
{
class PropertyTree;

/// Whether the framework's errors end what is being done, or only stand in the log.
class Exceptions
{
public:
    static inline engine::Event<const std::exception&> WouldThrow; ///< one that only stands in the log

    /// Its settings, or null for those that hold without any.
    static void Initialize(const PropertyTree* diagnostics);

    template <class E>
    static void Throw(const E& error)
    {
        if (throwExceptions)
            throw error;
        Tell(error);
    }

private:
    static void Tell(const std::exception& error);

    static inline bool throwExceptions = true;
};
}
