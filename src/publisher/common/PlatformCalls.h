#pragma once

#include "PlatformBase.h"

/// Forwards the facade's calls to the platform layer and its services. Without the SDK the result is nothing, false or empty.
class PlatformCalls
{
protected:
    template <class Services, class Operation, class... Arguments>
    static auto To(Operation Services::* operation, const Arguments&... arguments)
    {
        using Result = std::decay_t<std::invoke_result_t<decltype(operation), Services&, const Arguments&...>>;
        const engine::Handle<PlatformBase> platform = PlatformBase::Instance();
        const engine::Handle<Services> services = platform ? platform->FindBelow<Services>() : nullptr;
        return services ? std::invoke(operation, *services, arguments...) : Result();
    }
};
