#include "app/Desktop.h"
#include "app/GameTypes.h"
#include "app/Options.h"
#include "app/Program.h"

#include <cstdio>
#include <exception>

int main(int count, char** arguments)
{
    try
    {
        const Options options = Options::Read({arguments + 1, static_cast<size_t>(count - 1)});
        if (options.help)
        {
            std::fputs(Options::Help, stdout);
            return 0;
        }
        if (!options.verbose)
            Desktop::PrintOnlyTrouble();
        RegisterGameTypes();
        Program(options).Run();
        return 0;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "Cold Mile: %s\n", error.what());
        return 1;
    }
}
