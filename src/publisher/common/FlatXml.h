#pragma once

#include "base/util/StringUtils.h"

namespace engine
{
class XmlNode;
}

/// Which value a name has that stands there twice.
enum class Repeated
{
    FirstCounts,
    LastCounts,
};

/// One entry for each element below the outermost one. Comments are none.
HX::Utils::StringUtils::Dictionary ReadFlatXml(const engine::XmlNode& root, Repeated repeated);
