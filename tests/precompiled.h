#pragma once

#include "tools/precompiled/precompiled.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
