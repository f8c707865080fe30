#pragma once

// Counts what a program takes from the heap. For one source file of it: this replaces the program's operators.

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <new>

inline size_t g_allocations = 0;

void* operator new(size_t size)
{
    ++g_allocations;
    if (void* memory = std::malloc(size))
        return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept
{
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept
{
    std::free(memory);
}

/// Times the work once its buffers are warm, with the allocations it still makes.
template <typename Work>
void Measure(benchmark::State& state, Work work)
{
    work();
    const size_t before = g_allocations;
    for (auto _ : state)
        benchmark::DoNotOptimize(work());
    state.counters["allocations"] =
        benchmark::Counter(static_cast<double>(g_allocations - before), benchmark::Counter::kAvgIterations);
}
