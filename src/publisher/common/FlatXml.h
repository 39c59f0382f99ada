#pragma once

#include "base/util/StringUtils.h"

namespace engine
{
class XmlNode;
}

/// Which value counts if a name appears twice.
enum class Repeated
{
    FirstCounts,
    LastCounts,
};

/// Returns one entry for each child element of the root.
HX::Utils::StringUtils::Dictionary ReadFlatXml(const engine::XmlNode& root, Repeated repeated);
