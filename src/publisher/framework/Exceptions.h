#pragma once

#include "engine/object/Event.h"

#include <exception>

namespace Velmora
{
class PropertyTree;

/// Decides whether the framework's errors are thrown or only logged.
class Exceptions
{
public:
    static inline engine::Event<const std::exception&> WouldThrow; ///< an error that is only logged

    /// `diagnostics` has the settings; null means the defaults.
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
