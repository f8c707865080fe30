#pragma once

#include "Target.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <vector>

/// What an iteration of a benchmark may take, or each item of those that it goes through.
struct BenchmarkTarget
{
    std::string benchmark;
    std::string what;
    double nanoseconds;
    double items = 1;
};

/// Runs all benchmarks of a program, and tells those of its figures that have a limit.
inline int RunBenchmarks(int count, char** arguments, std::vector<BenchmarkTarget> targets)
{
    struct Reporter : benchmark::ConsoleReporter
    {
        Reporter() : ConsoleReporter(OO_None) {} // no colours, which would begin our own lines
        void ReportRuns(const std::vector<Run>& runs) override
        {
            ConsoleReporter::ReportRuns(runs);
            for (const Run& run : runs)
                if (const auto target = std::ranges::find(targets, run.benchmark_name(), &BenchmarkTarget::benchmark);
                    target != targets.end())
                    TellTarget(target->what,
                               run.cpu_accumulated_time * 1e9 / static_cast<double>(run.iterations) / target->items,
                               target->nanoseconds, "ns");
        }
        std::vector<BenchmarkTarget> targets;
    };
    Reporter reporter;
    reporter.targets = std::move(targets);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks(&reporter);
    return 0;
}
