#include "sdk/facade/Hubrex.h"
#include "sdk/support/TXLogger.h"

/// No ad network is connected so far.
void Hubrex::ShowAdWithVariant(const std::string& variant) { TXSDK::Utils::TXLogger::Info("There is no ad for " + variant); }

/// Nobody keeps a wall: it fails at once, and owes nothing.
void Hubrex::ShowOfferWall(const std::string&) { FailWhileShowingOfferWallEvent.Raise(); }
void Hubrex::GetOfferWallPoints(const std::string&) { GetAllOfferWallPointsEvent.Raise(0); }
