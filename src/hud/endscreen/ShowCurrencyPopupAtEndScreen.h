#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;
class SetGarageVehicleType;

/// Congratulates the player on a vehicle bought from the end screen. The offer itself comes from the yellow button.
class ShowCurrencyPopupAtEndScreen : public engine::Component
{
public:
    engine::Handle<MenuWindow> CongratulationsCurrencyPurchase;
    engine::Handle<engine::SceneObject> CongratulationsCurrencyPurchaseImagesParent; ///< its children are named like vehicle types
    engine::Handle<SetGarageVehicleType> CongratulationsCurrencyPurchaseSetGarageVehicleType;

    static void Describe(engine::Fields<ShowCurrencyPopupAtEndScreen>& fields);

protected:
    void OnStart() override;

private:
    void HandleSpecificGarageVehicleBought();

    engine::Subscription purchases;
};

/// Shows its object on the end screen only while the next vehicle can be bought, or only while it can't.
class ShowWithNextVehicleForSale : public engine::Component
{
public:
    bool isForSale = true;

    static void Describe(engine::Fields<ShowWithNextVehicleForSale>& fields);

protected:
    void OnCreate() override;

private:
    void Refresh();
};
}
