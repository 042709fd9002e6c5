#pragma once

#include "tools/precompiled/game.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
