/*
 * Fills one edge of the screen with places for icons where a banner would be. LayOut computes
 * their centres, Register announces them through HubrexCrossPromo and remembers them in `icons`,
 * and Unregister withdraws exactly those. Showing, hiding and a change of the screen all use this
 * pair, and Unregister must run before Register overwrites `icons`.
 */
#include "InteractiveIconsProvider.h"

#include "HubrexCrossPromo.h"
#include "engine/render/Screen.h"
#include "publisher/common/pictures/HXCameraControler.h"

#include <algorithm>

namespace
{
const engine::Registered<InteractiveIconsProvider> registered;
}

/// Places as many icons as fit the screen's shorter side, even along the longer one.
InteractiveIconsProvider::Row InteractiveIconsProvider::LayOut(BannerPosition position, int width, int height)
{
    const bool isLarge = std::max(width, height) > 1500;
    // On 1080 x 1920 the step is 188, so 5 icons fit. Centred, `left` is 4 + 540 - 470 = 74, and
    // the middles run from x 164 to 916, equally far from both sides.
    const int size = isLarge ? 180 : 90, margin = isLarge ? 8 : 4, step = size + margin;
    const int count = std::min(width, height) / step;
    const int left = position == BannerPosition::bottom_left    ? margin / 2
                     : position == BannerPosition::bottom_right ? width + margin / 2 - count * step
                                                                : margin / 2 + width / 2 - count * step / 2;
    const int fromEdge = size / 2 + margin / 2;
    Row row{.iconSize = size};
    // Relies on the order of BannerPosition: values before up_left get the row near y 0, the
    // others near y `height`.
    for (int i = 0; i < count; ++i)
        row.middles.push_back(
            {float(left + size / 2 + i * step), float(position < BannerPosition::up_left ? fromEdge : height - fromEdge)});
    return row;
}

void InteractiveIconsProvider::OnCreate()
{
    On(HXCameraControler::Instance()->ScreenChanged, [this] {
        if (!IsBannerShowed)
            return;
        Unregister();
        Register();
    });
}

void InteractiveIconsProvider::Register()
{
    icons = LayOut(place, engine::Screen::Current().width, engine::Screen::Current().height);
    for (const engine::Vector2 middle : icons.middles)
        HubrexCrossPromo::RegisterInteractiveIconPlace(int(middle.x), int(middle.y), icons.iconSize);
}

void InteractiveIconsProvider::Unregister()
{
    // Uses the remembered middles, since a new layout for a changed screen would give other
    // coordinates than those registered.
    for (const engine::Vector2 middle : icons.middles)
        HubrexCrossPromo::UnregisterInteractiveIconPlace(int(middle.x), int(middle.y), 0);
    icons = {};
}

bool InteractiveIconsProvider::ShowBanner(BannerPosition position)
{
    Unregister(); // in case the last row was never hidden
    place = position;
    IsBannerShowed = true;
    Register();
    return true;
}

bool InteractiveIconsProvider::HideBanner()
{
    // Hiding a row that isn't shown succeeds, but raises no event.
    if (!std::exchange(IsBannerShowed, false))
        return true;
    Unregister();
    BannerHideEvent.Raise(); // may show the next row at once
    return true;
}
