#pragma once

namespace pack
{

/// The code that a packer was built from: that of the engine and its own.
struct CodeRead
{
    long long time; // when the build read it, in nanoseconds
    long long files;
};

extern const CodeRead CodeOfThisBuild; // the build writes it

} // namespace pack
