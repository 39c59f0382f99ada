#pragma once

namespace Trevalo
{
/// For enumerations whose values are bits.
struct FlagsHelper
{
    template <class Flags>
    static constexpr bool IsSet(Flags flags, Flags flag)
    {
        return (int(flags) & int(flag)) != 0;
    }
};
}
