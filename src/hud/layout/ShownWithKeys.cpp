#include "controls/SteeringOptionsManager.h"

using namespace engine;

namespace Trevalo
{
namespace
{
/// Shows its object only while the screen has no steering controls, or only while it has some.
class ShownWithKeys : public Component
{
public:
    bool shownWithKeys = true;

    static void Describe(Fields<ShownWithKeys>& fields) { fields.Add<&ShownWithKeys::shownWithKeys>(); }

protected:
    void OnStart() override
    {
        On(SteeringOptionsManager::Instance()->ArrangementShown, &ShownWithKeys::Show);
        Show();
    }

private:
    void Show() { Object().SetActive(SteeringOptionsManager::Instance()->ShowsKeys() == shownWithKeys); }
};

const Registered<ShownWithKeys> registered;
}
}
