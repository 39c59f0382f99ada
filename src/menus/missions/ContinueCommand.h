#pragma once

#include "LevelCommands.h"

namespace Trevalo
{
class Label;

/// Goes on with the next mission, and names it on its button.
class ContinueCommand : public LoadLevelCommand
{
public:
    std::vector<engine::Handle<Label>> notes;
    bool withChosenVehicle = false; ///< the garage's: its own next mission
    bool offersVehicle = false;     ///< sells the next one when all open missions are won

    static void Describe(engine::Fields<ContinueCommand>& fields);

protected:
    void OnStart() override;
    void HandlePressed(Button& pressed) override;

private:
    void ShowNext();
};
}
