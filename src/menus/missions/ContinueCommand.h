#pragma once

#include "LevelCommands.h"

namespace Trevalo
{
class Label;

/// Starts the next mission, and shows its number and task on the button.
class ContinueCommand : public LoadLevelCommand
{
public:
    std::vector<engine::Handle<Label>> notes;
    bool withChosenVehicle = false; ///< starts the next mission of the vehicle in the garage
    bool offersVehicle = false;     ///< offers the next vehicle once all open missions are won

    static void Describe(engine::Fields<ContinueCommand>& fields);

protected:
    void OnStart() override;
    void HandlePressed(Button& pressed) override;

private:
    void ShowNext();
};
}
