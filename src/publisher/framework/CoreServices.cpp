/*
 * Keeps the list of service types that CoreInitializer starts from. Each ServiceType adds itself
 * when constructed and removes itself when destroyed, so the list owns nothing.
 */
#include "CoreServices.h"

#include <algorithm>

namespace Velmora
{
namespace
{
std::vector<const ServiceType*>& Known()
{
    // Created on first use, so types in other source files can register in whatever order their
    // statics are built.
    static std::vector<const ServiceType*> types; // filled before main() begins
    return types;
}
}

ServiceType::ServiceType(Description description) : description(std::move(description)) { Known().push_back(this); }
ServiceType::~ServiceType() { std::erase(Known(), this); }

const std::vector<const ServiceType*>& ServiceType::All() { return Known(); }

const ServiceType* ServiceType::Find(const std::string& name)
{
    // If two types share a name, the one registered first wins.
    const auto found = std::ranges::find(Known(), name, [](const ServiceType* type) { return type->description.name; });
    return found == Known().end() ? nullptr : *found;
}
}
