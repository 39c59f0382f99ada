#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class MenuWindow;
class SetGarageVehicleType;

/// Congratulates on a vehicle that was bought from the end screen. It offers none by itself: that is the yellow button's part.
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

/// On the end screen its object is there while the next vehicle can be bought, or only while it can't.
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
