/*
 * Shows one of several looks of a button, remembers its number and reports it with every press. At
 * the start of a scene the manager goes through its experiments and either loads the stored number
 * of each or chooses a new one and stores it. A new number is random, dictated remotely or taken
 * from the manager's own list; offline it is 0.
 */
#include "Variants.h"

#include "engine/data/PreferenceStore.h"
#include "engine/data/Random.h"
#include "engine/data/SystemInfo.h"
#include "engine/data/Text.h"
#include "publisher/sdk/facade/Hubrex.h"
#include "publisher/sdk/facade/HubrexUtil.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "ui/tweens/StageObjectAnimation.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<Variants> button;
const Registered<VariantsManager> manager;
}

void Describe(Names<SceneType>& names) { names.Add<SceneType::menu, SceneType::game, SceneType::common>(); }

void Variants::Describe(Fields<Variants>& fields)
{
    fields.Base<ConditionalButton>().Add<&Variants::ButtonVariants, &Variants::VariantType, &Variants::sceneType, &Variants::index>();
}

void Variants::SetVariantEnable(int variant, SceneType type)
{
    // With three looks, 5 becomes 2. Without looks the result is -1, which leaves the index and
    // the animation as they were.
    variant = std::min(variant, int(ButtonVariants.size()) - 1);
    for (int i = 0; i < int(ButtonVariants.size()); ++i)
        ButtonVariants[i]->SetActive(i == variant);
    if (variant >= 0)
    {
        index = variant;
        const Handle<ConditionalButton> first = Get<ConditionalButton>();
        // The object can hold another ConditionalButton. The look's animation goes to the one
        // found if that is active, otherwise to this one.
        if (const Handle<StageObjectAnimation> press = ButtonVariants[variant]->Get<StageObjectAnimation>())
            (first->IsActiveAndEnabled() ? *first : *this).stageObjectAnimation = press;
    }
    sceneType = type;
}

// The key joins the object's name and the scene type, so renaming the object loses the stored
// number.
void Variants::SaveVariant(SceneType type) const { Preferences().SetInt(KeyFor(type), index); }

void Variants::LoadVariant(SceneType type)
{
    index = Preferences().Int(KeyFor(type));
    SetVariantEnable(index, type);
}

void Variants::SendVariantDataToServer(SceneType type, const std::string& buttonName, int variant) const
{
    Hubrex::LogEvent(VariantType + "_VARIANT_BUTTON_CLICKED",
                     {{"Button_Name", buttonName}, {"Scene", NameOf(type)}, {"Variant_Number", std::to_string(variant)}});
}

void Variants::OnButtonDown()
{
    // Reported first, with the look as it was when pressed.
    SendVariantDataToServer(sceneType, Object().Name(), index);
    ConditionalButton::OnButtonDown();
}

void VariantsManager::Describe(Fields<VariantsManager>& fields)
{
    fields.Add<&VariantsManager::ExperimentsTable, &VariantsManager::type, &VariantsManager::variants, &VariantsManager::isFirstTime>();
}

void VariantsManager::OnStart() { GetVariants(ApplicationInitialization::IsInitialized() && Machine().isOnline()); }

void VariantsManager::GetVariants(bool isOnline)
{
    const bool isRandom = isOnline && HubrexUtil::GetRemoteParamBool("ENABLE_VARIANTS");
    // For the type menu the parameter is SET_MENU_VARIANT. Its numbers replace the whole list.
    if (isOnline && !isRandom && isFirstTime)
        if (const auto dictated = HubrexUtil::GetRemoteParamIntArray("SET_" + Upper(NameOf(type)) + "_VARIANT"))
            variants = *dictated;
    for (std::size_t i = 0; i < ExperimentsTable.size(); ++i)
    {
        const Handle<Variants>& experiment = ExperimentsTable[i];
        if (!experiment)
            continue;
        if (!isFirstTime)
        {
            experiment->LoadVariant(type);
            continue;
        }
        const int looks = int(experiment->ButtonVariants.size());
        // Experiments past the end of the list get look 0, as do all of them offline.
        const int own = isOnline && i < variants.size() ? variants[i] : 0;
        experiment->SetVariantEnable(isRandom && looks > 0 ? Random().Int(0, looks) : own, type);
        // Has to follow SetVariantEnable, which limits the index that is stored here to the
        // existing looks.
        experiment->SaveVariant(type);
    }
    isFirstTime = true;
}
}
