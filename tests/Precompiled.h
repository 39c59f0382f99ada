#pragma once

#include "engine/Precompiled.h"
#include "engine/TestWorld.h"

#include <gtest/gtest.h>
