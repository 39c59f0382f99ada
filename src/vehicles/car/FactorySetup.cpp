/*
 * On start, hands the text of a resource file to a temporary Setup component, then destroys it.
 */
#include "FactorySetup.h"

#include "Setup.h"
#include "engine/data/ResourceStore.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FactorySetup> registered;
}

void FactorySetup::Describe(Fields<FactorySetup>& fields) { fields.Add<&FactorySetup::file>(); }

void FactorySetup::OnStart()
{
    const std::shared_ptr<std::string> text = Resources().Load<std::string>(file);
    const Handle<Setup> setup = Object().Add<Setup>();
    setup->filePath = file;
    // A missing resource is passed on as an empty text.
    setup->LoadSetup(text ? *text : std::string());
    setup->DestroyNow();
}
}
