/*
 * Hands a new function to a shared owner, outside the Callback template.
 */
#include "engine/core/Callback.h"

namespace engine::detail {

std::shared_ptr<AnyFunction> AnyFunction::share(AnyFunction* made) { return std::shared_ptr<AnyFunction>(made); }

}  // namespace engine::detail
