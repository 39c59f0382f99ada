#include "sdk/facade/Hubrex.h"
#include "sdk/support/TXLogger.h"

/// No ad network is connected so far.
void Hubrex::ShowAdWithVariant(const std::string& variant) { TXSDK::Utils::TXLogger::Info("There is no ad for " + variant); }
