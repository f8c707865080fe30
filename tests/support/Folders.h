#pragma once

#include <filesystem>

// Where tests and benchmarks find files. Only one source file is built with these paths in it, so that all others
// compile alike in every checkout.

std::filesystem::path SourceRoot();
std::filesystem::path BuildRoot();

/// For what a test writes. Each test program has its own, since several run side by side; it goes when the program
/// ends.
std::filesystem::path ScratchFolder();
