#pragma once

/// The facade's way to one group of the platform layer's operations. Without the SDK the answer is nothing, false or empty.
template <class Services>
class PlatformCalls
{
protected:
    template <class Result, class... Parameters, class... Arguments>
    static Result To(Result (Services::*operation)(Parameters...), const Arguments&... arguments)
    {
        Services* platform = Platform();
        return platform ? (platform->*operation)(arguments...) : Result();
    }

private:
    static Services* Platform(); ///< in Hubrex.cpp, for each group
};
