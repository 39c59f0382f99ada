/*
 * Stores a vector as an array of exactly three floats, x, y and z, and leaves the target unchanged
 * when reading any other form.
 */
#include "ElementParameters.h"

#include "engine/data/Array.h"

namespace Trevalo::Levels
{
engine::Any ParameterExchange::ToAny(const engine::Vector3& value) { return engine::Array<float>{value.x, value.y, value.z}; }

bool ParameterExchange::FromAny(const engine::Any& any, engine::Vector3& value)
{
    const auto* numbers = any.As<engine::Array<float>>();
    if (!numbers || numbers->size() != 3)
        return false;
    value = {(*numbers)[0], (*numbers)[1], (*numbers)[2]};
    return true;
}
}
