#pragma once

#include "engine/core/Object.h"

#include <functional>
#include <memory>

namespace engine {

namespace detail {

/// Owns a function of any kind. It isn't a template, because it would be compiled again for each of thousands of lambdas.
struct AnyFunction {
    virtual ~AnyFunction() = default;
    static std::shared_ptr<AnyFunction> share(AnyFunction* made);
};

}  // namespace detail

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
        function_ = detail::AnyFunction::share(new Holder<std::decay_t<F>>(std::forward<F>(f)));
    }

    R operator()(A... arguments) const
    {
        const auto running = function_;
        if (!running) return R();
        return static_cast<Function&>(*running).call(std::forward<A>(arguments)...);
    }

    explicit operator bool() const { return function_ != nullptr; }

private:
    struct Function : detail::AnyFunction {
        virtual R call(A&&... arguments) = 0;
    };

    template <class F>
    struct Holder final : Function {
        explicit Holder(F held) : f(std::move(held)) {}

        R call(A&&... arguments) override
        {
            if constexpr (std::is_member_pointer_v<F>)
                return static_cast<R>(std::invoke(f, std::forward<A>(arguments)...));
            else
                return static_cast<R>(f(std::forward<A>(arguments)...));
        }

        F f;
    };

    std::shared_ptr<detail::AnyFunction> function_;
};

/// Wraps a callback that may come late: it does nothing once its owner is gone.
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
