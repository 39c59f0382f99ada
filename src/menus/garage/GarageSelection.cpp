/*
 * Connects labels, pictures, buttons and slide lists with the vehicle in the garage. Components
 * that show it derive from GarageVehicleFollower, whose OnStart calls ShowVehicle once for the
 * present vehicle and subscribes it to later changes. Components that choose a vehicle write its
 * type to the garage config and don't touch the stage themselves; GarageManager listens to the
 * config and brings the vehicle on. For slide lists there is one component for each direction,
 * from the list to the config and back.
 */
#include "GarageSelection.h"

#include "GarageManager.h"
#include "engine/render/ParticleSystem.h"
#include "engine/sprite/TextSprite.h"
#include "menus/missions/LevelCommands.h"
#include "menus/shop/CurrencyMenus.h"
#include "menus/shop/OpenCurrencyMenus.h"
#include "mission/GameConfigDataManager.h"
#include "mission/GameSettings.h"
#include "scoring/DisplayIAPCurrencyCost.h"
#include "scoring/GarageVehicleTypeID.h"
#include "scoring/IAPStoreData.h"
#include "scoring/StoreManager.h"
#include "scoring/VehiclePictures.h"
#include "ui/lists/ListElement.h"
#include "ui/lists/SlideList.h"
#include "ui/widgets/Label.h"
#include "vehicles/car/InfoPanel.h"

#include <algorithm>

using namespace engine;
using Trevalo::Scoring::StoreManager;

namespace Trevalo
{
namespace
{
GarageConfig& Garage() { return GarageConfigDataManager::Instance().Config(); }

/// The name of the vehicle in the garage.
class SetGarageVehicleName : public GarageVehicleFollower
{
public:
    Handle<Label> label; ///< defaults to the one on its object

    static void Describe(Fields<SetGarageVehicleName>& fields) { fields.Add<&SetGarageVehicleName::label>(); }

protected:
    void OnCreate() override
    {
        // This has to happen before OnStart, where the base class already calls ShowVehicle.
        if (!label)
            label = Get<Label>();
    }
    void ShowVehicle(VehicleType vehicle) override
    {
        if (label)
            label->SetText(VehicleName(vehicle));
    }
};

/// The name of one vehicle.
class SetCarRealName : public Component
{
public:
    VehicleType vehicle = VehicleType::None;
    Handle<Label> label; ///< defaults to the one on its object

    static void Describe(Fields<SetCarRealName>& fields) { fields.Add<&SetCarRealName::vehicle, &SetCarRealName::label>(); }

protected:
    // The vehicle is fixed, so the name is set once and no event is followed.
    void OnStart() override
    {
        if (!label)
            label = Get<Label>();
        if (label)
            label->SetText(VehicleName(vehicle));
    }
};

/// Shows the picture of the vehicle in the garage. The pictures are its children, named after vehicle types.
class GarageVehiclePictures : public GarageVehicleFollower
{
protected:
    void ShowVehicle(VehicleType vehicle) override { ShowPictureOf(vehicle, Object()); }
};

/// The data of the vehicle in the garage, on the panel beside it.
class GarageVehicleInfo : public GarageVehicleFollower
{
protected:
    // Needs an InfoPanel on the same object. The data is that of normal difficulty, whatever the
    // player has chosen.
    void ShowVehicle(VehicleType vehicle) override { Get<InfoPanel>()->LoadCarInfo(vehicle, GameDifficulty::Normal); }
};

/// Offers to buy the vehicle in the garage, or to drive it once it is the player's.
class GarageVehicleSelectionButton : public GarageVehicleFollower
{
public:
    Handle<SceneObject> buyButton;
    Handle<SceneObject> selectButton;
    // Gets the type of the shown vehicle while that is for sale, so one button serves all
    // vehicles.
    Handle<OpenCurrencyCommonMenu> buyCommand;
    std::vector<Handle<DisplayIAPCurrencyCost>> priceLabels;
    Handle<SetGameModeAndTryStartGameCommand> startCommand; ///< may be missing

    static void Describe(Fields<GarageVehicleSelectionButton>& fields)
    {
        using Self = GarageVehicleSelectionButton;
        fields.Add<&Self::buyButton, &Self::selectButton, &Self::buyCommand, &Self::priceLabels, &Self::startCommand>();
    }

protected:
    void OnStart() override
    {
        // The base class shows the first vehicle and so fills the field that both handlers below
        // pass on.
        GarageVehicleFollower::OnStart();
        // Ownership can change while the same vehicle stays on the stage, so the last one is shown
        // again to switch the buttons.
        On(StoreManager::Instance().CurrencyEarningSuccess, [this] { ShowVehicle(shown); });
        On(StoreManager::Instance().ItemUnlocked, [this] { ShowVehicle(shown); });
    }
    void ShowVehicle(VehicleType vehicle) override
    {
        shown = vehicle;
        const bool isForSale = !StoreManager::Instance().IsOwned(vehicle);
        // A vehicle that isn't owned must have a store item, because the result of ItemOf is
        // dereferenced. Owned vehicles skip this and need none.
        if (isForSale)
        {
            buyCommand->vehicleType = vehicle;
            for (const Handle<DisplayIAPCurrencyCost>& price : priceLabels)
                price->SetItemID(*Scoring::ItemOf(vehicle));
        }
        // Exactly one of the two buttons is active at a time.
        buyButton->SetActive(isForSale);
        selectButton->SetActive(!isForSale);
        const auto mode = GameConfiguration::GameConfigDataManager::Instance().Config().TryGetGameModeWithDefaultVehicle(vehicle);
        // If no game mode has this vehicle as its default, the command keeps the mode it had.
        if (startCommand && mode)
            startCommand->gameMode = *mode;
    }

private:
    // The last vehicle given to ShowVehicle, kept for refreshing after a purchase.
    VehicleType shown = VehicleType::None;
};

/// Chooses the vehicle on which a slide list comes to rest.
class CurrentGarageVehicleTypeOnSlideListElementChangeCommand : public Component
{
protected:
    void OnStart() override
    {
        if (const Handle<SlideList> list = Get<SlideList>())
            On(list->FocusChange, [](ListElement& element) {
                // An element without a type mark leaves the choice as it was.
                if (const Handle<GarageVehicleTypeID> mark = element.Get<GarageVehicleTypeID>())
                    Garage().SetCurrentVehicleType(mark->vehicleType);
            });
    }
};

/// Plays confetti when the player buys a vehicle.
class PurchaseConfetti : public Component
{
protected:
    void OnStart() override
    {
        // The particle system is looked up at the purchase, and must be on this object by then.
        On(CurrencyMenus::SpecificGarageVehicleBought, [this] { Get<ParticleSystem>()->Play(); });
    }
};

/// Scrolls a slide list to a vehicle that was chosen elsewhere.
class RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside : public Component
{
public:
    Handle<SlideList> slideList; ///< defaults to the one on its object

    static void Describe(Fields<RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside>& fields)
    {
        fields.Add<&RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside::slideList>();
    }

protected:
    void OnCreate() override
    {
        if (!slideList)
            slideList = Get<SlideList>();
        // Without a list no handler is attached, so Refresh can use slideList without a check.
        if (!slideList)
            return;
        // The config may have been set before the list had elements, so the list is also scrolled
        // once it has been created.
        On(slideList->ListCreated, [this] { Refresh(); });
        On(Garage().CurrentGarageVehicleTypeChanged, [this] { Refresh(); });
    }

private:
    void Refresh()
    {
        // None is left out, or an element without a type set would match a config in which nothing
        // is chosen. With the elements unmarked, A, B and B chosen, the list goes to index 2. If
        // nothing matches, it stays where it is.
        const auto found = std::ranges::find_if(slideList->Elements(), [](const Handle<ListElement>& element) {
            const Handle<GarageVehicleTypeID> mark = element->Get<GarageVehicleTypeID>();
            return mark && mark->vehicleType != VehicleType::None && mark->vehicleType == Garage().CurrentVehicleType();
        });
        if (found != slideList->Elements().end())
            slideList->SetCurrentElement(int(found - slideList->Elements().begin()));
    }
};

// GarageVehicleFollower is missing here because it is abstract; a new component derived from it
// has to be added.
const Registered<SetGarageVehicleType, SetGarageVehicleName, SetCarRealName, GarageVehiclePictures, GarageVehicleInfo,
                 GarageVehicleSelectionButton, CurrentGarageVehicleTypeOnSlideListElementChangeCommand, PurchaseConfetti,
                 RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside>
    registered;
}

std::string VehicleName(VehicleType vehicle)
{
    const auto& names = Scoring::IAPStoreData::Instance().vehicleNames;
    const auto found = names.find(vehicle);
    return found == names.end() ? NameOf(vehicle) : found->second;
}

void SetGarageVehicleType::Describe(Fields<SetGarageVehicleType>& fields)
{
    fields.Base<ButtonCommand>().Add<&SetGarageVehicleType::vehicleType>();
}

void SetGarageVehicleType::HandlePressed(Button&) { Garage().SetCurrentVehicleType(vehicleType); }

// With a garage the stage is followed and not the config, because stepping through the vehicles
// changes the config only when the menu closes. A derived class that overrides this must call it,
// or it gets no vehicle at all.
void GarageVehicleFollower::OnStart()
{
    const Handle<GarageManager> garage = GarageManager::Instance();
    if (garage)
        On(garage->GarageVehicleChanged, [this](GarageVehicle& vehicle) { ShowVehicle(vehicle.vehicleType); });
    else
        On(Garage().CurrentGarageVehicleTypeChanged, &GarageVehicleFollower::ShowVehicle);
    const Handle<GarageVehicle> onStage = garage ? GarageVehiclesList::Instance()->CurrentGarageVehicle() : nullptr;
    const VehicleType chosen = Garage().CurrentVehicleType();
    // The vehicle on the stage comes first, then the one chosen in the garage config, and the one
    // from the settings if that is None.
    ShowVehicle(onStage ? onStage->vehicleType : chosen != VehicleType::None ? chosen : Settings::Chosen().VehicleType());
}
}
