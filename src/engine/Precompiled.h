#pragma once

// What nearly every file includes, read once for all of them. Nothing here that changes often: the whole program would follow.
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
