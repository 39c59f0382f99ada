/*
 * Hangs a provider under its parent scene object, keeps its record of ids and delays event calls
 * to the end of the frame.
 */
#include "ProviderBase.h"

#include "engine/data/Text.h"
#include "publisher/common/HubrexBase.h"

void ProviderBase::Initialize(engine::SceneObject& parent, const std::vector<std::string>& given)
{
    Object().SetParent(&parent);
    ids = given;
}

const std::string& ProviderBase::Id(std::size_t number) const
{
    // The result is a reference, so a missing id needs an empty string that outlives the call.
    static const std::string none;
    return number < ids.size() ? ids[number] : none;
}

bool ProviderBase::IsDebugOn()
{
    return engine::Upper(HubrexBase::GetRemoteParameter(TXSDK::Params::ParameterKeys::HX_DEBUG_ON)) == "TRUE";
}

engine::Routine ProviderBase::AtEndOfFrame(std::function<void()> call)
{
    co_await engine::EndOfFrame();
    call();
}
