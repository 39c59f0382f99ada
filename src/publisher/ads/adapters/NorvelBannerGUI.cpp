/*
 * Draws a column of buttons, one for each entry of choices, and runs the pressed entry on the
 * shared NorvelBanner. That object must exist by the time a button is pressed, because the result
 * of Instance is dereferenced at once.
 */
#include "NorvelBannerGUI.h"

#include "NorvelAdsProvider.h"
#include "NorvelBanner.h"
#include "engine/gui/Gui.h"
#include "engine/object/World.h"
#include "engine/render/Screen.h"
#include "publisher/common/PlatformBase.h"

namespace
{
const engine::Registered<NorvelBannerGUI> registered;

struct Choice
{
    const char* label;
    // A plain function pointer, so the lambdas in the table must not capture anything.
    void (*action)(NorvelBanner&);
};
constexpr Choice choices[] = {
    {"NorvelFullScreen", [](NorvelBanner& adverts) { adverts.ShowFullScreen(); }},
    {"NorvelSmallBanner", [](NorvelBanner& adverts) { adverts.ShowSmallBanner(); }},
    {"NorvelShowPopUp", [](NorvelBanner& adverts) { adverts.ShowPopUp(); }},
    {"ShowSmallBannerWithSpecificPosition",
     [](NorvelBanner& adverts) { adverts.ShowSmallBannerWithSpecificPosition({100, 175, 320, 50, {480, 320}}); }},
    {"Sequence test (122333444455555)",
     [](NorvelBanner& adverts) {
         // Setting the steps keeps the position, so repeated presses walk on through 1, 2, 2, 3.
         adverts.UpdateSequences("122333444455555");
         adverts.SeqAction(NorvelBanner::SEQ_TYPE::MAIN_MENU);
     }},
};
}

void NorvelBannerGUI::OnCreate() { PlatformBase::Instance(); }

void NorvelBannerGUI::OnGui()
{
    const engine::Screen& screen = engine::Screen::Current();
    // Both sides must be below 960.
    const bool isSmall = screen.width < 960 && screen.height < 960;
    const float width = isSmall ? 160 : 320, height = isSmall ? 40 : 80;
    float y = 5;
    for (const Choice& choice : choices)
    {
        if (engine::Gui::Current().Button({5, y, width, height}, choice.label))
            choice.action(*NorvelBanner::Instance());
        // Small buttons start at 5, 55, 105 and so on.
        y += height + 10;
    }
}
