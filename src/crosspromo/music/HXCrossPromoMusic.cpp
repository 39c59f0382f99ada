#include "HXCrossPromoMusic.h"

#include "engine/data/Random.h"

std::string HXCrossPromoPlayableDataCollection::getPlayableAdURL_inter()
{
    return PickPlayable(Instance().playableAds_inter, engine::Random().Range(0, 100));
}

std::string HXCrossPromoPlayableDataCollection::getPlayableAdURL_video()
{
    return PickPlayable(Instance().playableAds_video, engine::Random().Range(0, 100));
}
