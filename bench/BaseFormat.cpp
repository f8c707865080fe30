// What it takes to fill a text with values, beside the machine's own formatting.
#include "base/Format.h"

#include <benchmark/benchmark.h>

#include <cstdio>

namespace
{

template <typename... Arguments>
void Fill(benchmark::State& state, std::string_view format, Arguments... arguments)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(base::Format(format, arguments...));
}

BENCHMARK_CAPTURE(Fill, ProfileKey, "WeaponLevel_{0,2:00}", 7);
BENCHMARK_CAPTURE(Fill, LogLine, "Loaded {0} of {1} from {2}", 12, 340, "definitions");
BENCHMARK_CAPTURE(Fill, Score, "{0:N0}", 1234567);
BENCHMARK_CAPTURE(Fill, Decimals, "{0:0.00}%", 12.345f);
BENCHMARK_CAPTURE(Fill, PlainFloat, "{0}", 12.345f);
BENCHMARK_CAPTURE(Fill, LogTime, "<{0:HH:mm:ss.fff}>", base::DateTime(2024, 2, 29, 23, 59, 58, 7));

/// What the machine's own formatting takes, as a yardstick.
void PrintKey(benchmark::State& state)
{
    for (auto _ : state)
    {
        char text[64];
        std::snprintf(text, sizeof(text), "WeaponLevel_%02d", 7);
        benchmark::DoNotOptimize(std::string(text));
    }
}
BENCHMARK(PrintKey);

} // namespace

BENCHMARK_MAIN();
