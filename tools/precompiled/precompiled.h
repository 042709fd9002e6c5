#pragma once

// Headers that nearly every source file includes, compiled once.
#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Payload.h"
#include "engine/core/Value.h"
