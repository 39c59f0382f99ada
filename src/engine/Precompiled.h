#pragma once

// The precompiled header: what nearly every file includes. Keep headers that change often out of it, since each change rebuilds everything.
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"
#include "engine/math/Approach.h"
#include "engine/object/Component.h"
#include "engine/object/World.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>
