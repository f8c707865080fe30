#include "app/GameTypes.h"
#include "engine/Engine.h"
#include "pack/Packer.h"

#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>

/// packer <assets> <output> <cache> <repository>
int main(int count, char** arguments)
{
    if (count != 5)
    {
        std::fprintf(stderr, "usage: packer <assets> <output> <cache> <repository>\n");
        return 2;
    }
    // Asking for memory 4 KB at a time would take more than half of the time. The heap only asks for large pages when
    // it was told to from outside.
    if (!std::getenv("GLIBC_TUNABLES"))
    {
        setenv("GLIBC_TUNABLES", "glibc.malloc.hugetlb=1", 1);
        execv("/proc/self/exe", arguments); // should it return, packing only takes longer
    }
    // Left to itself, the heap hands every large piece back to the system at once, and asks for it again.
    mallopt(M_MMAP_THRESHOLD, 1 << 30);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    mallopt(M_TOP_PAD, 64 << 20);
    try
    {
        RegisterGameTypes();
        engine::EngineSettings settings;
        settings.contentFolder = "/dev/null"; // only what is being packed
        const engine::Engine engine(std::move(settings));
        pack::Packer packer({arguments[1], arguments[2], arguments[3], arguments[4]});
        const bool isDone = packer.Run();
        std::fflush(nullptr);
        std::_Exit(isDone ? EXIT_SUCCESS : EXIT_FAILURE); // tidying up would take a tenth of the time
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return EXIT_FAILURE;
    }
}
