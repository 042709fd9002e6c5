#pragma once

#include "engine/core/Object.h"

#include <functional>
#include <memory>

namespace engine {

template <class Signature>
class Callback;

/// A function that may be empty: calling an empty one does nothing and returns a default result.
/// It may be replaced or cleared while it runs. Copies are cheap.
template <class R, class... A>
class Callback<R(A...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class F,
              class = std::enable_if_t<!std::is_same_v<std::decay_t<F>, Callback> && std::is_invocable_r_v<R, std::decay_t<F>&, A...>>>
    Callback(F&& f)
    {
        if constexpr (std::is_constructible_v<bool, std::decay_t<F>> && !std::is_same_v<F, bool>) {
            if (!static_cast<bool>(f)) return;
        }
        function_ = std::make_shared<std::function<R(A...)>>(std::forward<F>(f));
    }

    R operator()(A... arguments) const
    {
        const auto running = function_;
        if (!running) return R();
        return (*running)(std::forward<A>(arguments)...);
    }

    explicit operator bool() const { return function_ != nullptr; }

private:
    std::shared_ptr<std::function<R(A...)>> function_;
};

/// Wraps an answer that may come late: does nothing once its owner is gone.
template <class Owner, class F>
auto ifAlive(Owner* owner, F f)
{
    return [weak = Weak<Owner>(owner), f = std::move(f)](auto&&... arguments) mutable {
        using Result = decltype(f(std::forward<decltype(arguments)>(arguments)...));
        if (!weak.get()) return Result();
        return f(std::forward<decltype(arguments)>(arguments)...);
    };
}

}  // namespace engine
