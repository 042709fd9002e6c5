#include "bench/Bench.h"
#include "engine/core/Random.h"
#include "foundation/BigInteger.h"
#include "foundation/FloatsInteger.h"

#include <gmp.h>

#include <vector>

namespace {

/// Nanoseconds for one operation on pairs of numbers as in a battle: most are similar in size, some very different.
template <class Operation>
double perPair(Operation operation)
{
    engine::Random random(1);
    std::vector<FloatsInteger> numbers(1001);
    for (auto& number : numbers) number = FloatsInteger(random.integer(-9'999'999, 9'999'999), random.integer(0, 9));
    std::int64_t kept = 0;
    const double seconds = bench::seconds([&] {
        for (std::size_t i = 0; i < 1000; ++i) kept += operation(numbers[i], numbers[i + 1]);
    });
    [[maybe_unused]] static volatile std::int64_t sink;  // without it, the compiler could remove the work
    sink = kept;
    return seconds * 1e9 / 1000;
}

const bench::Figure add("large number: add", 10, "ns", [] { return perPair([](auto a, auto b) { return (a + b).getSignificand(); }); });
const bench::Figure subtract("large number: subtract", 10, "ns",
                             [] { return perPair([](auto a, auto b) { return (a - b).getSignificand(); }); });
const bench::Figure multiply("large number: multiply", 10, "ns",
                             [] { return perPair([](auto a, auto b) { return (a * b).getSignificand(); }); });
const bench::Figure divide("large number: divide", 10, "ns",
                           [] { return perPair([](auto a, auto b) { return (a / b).getSignificand(); }); });
const bench::Figure compare("large number: compare", 10, "ns", [] { return perPair([](auto a, auto b) { return a < b; }); });
const bench::Figure show("large number: text for players", 300, "ns",
                         [] { return perPair([](auto a, auto) { return a.toString().size(); }); });
const bench::Figure print("large number: exchange text", 200, "ns",
                          [] { return perPair([](auto a, auto) { return a.toStrJSON().size(); }); });
const bench::Figure read("large number: read an exchange text", 200, "ns", [] {
    return perPair([text = std::string("1234567E+12")](auto, auto) { return FloatsInteger(text).getSignificand(); });
});

std::string digits(std::size_t count)
{
    engine::Random random(2);
    std::string text(count, '1');
    for (auto& digit : text) digit = char('1' + random.integer(0, 8));
    return text;
}

const bench::Figure product("long integer: product of 100,000 digits", 10, "ms", [] {
    const BigInteger number(digits(100'000));
    return bench::milliseconds([&] { number* number; });
});

const bench::Figure reference("long integer: the same with GMP", 10, "ms", [] {
    mpz_t a, b, result;
    mpz_init_set_str(a, digits(100'000).c_str(), 10);
    mpz_init_set(b, a);  // a separate number, because squares are calculated faster
    mpz_init(result);
    return bench::milliseconds([&] { mpz_mul(result, a, b); });
});

}  // namespace
