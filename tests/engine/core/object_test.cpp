#include "engine/core/Object.h"
TEST(Object, X){}
