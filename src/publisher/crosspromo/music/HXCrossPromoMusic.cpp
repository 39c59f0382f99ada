/*
 * Hands `PickPlayable` one of the two stored lists of playable ads, each time with a fresh random
 * number from `Range(0, 100)`.
 */
#include "HXCrossPromoMusic.h"

#include "publisher/common/support/ServiceRandom.h"

std::string HXCrossPromoPlayableDataCollection::getPlayableAdURL_inter()
{
    return PickPlayable(Instance().playableAds_inter, ServiceRandom().Range(0, 100));
}

std::string HXCrossPromoPlayableDataCollection::getPlayableAdURL_video()
{
    return PickPlayable(Instance().playableAds_video, ServiceRandom().Range(0, 100));
}
