/*
 * Turns the command line into one run of Program and an exit code. Setup goes from options to log
 * output to type registration, and exceptions from any of these steps or from the run become a
 * message on stderr and exit code 1.
 */
#include "app/Desktop.h"
#include "app/GameTypes.h"
#include "app/Options.h"
#include "app/Program.h"
#include "engine/picture/ShaderCompilers.h"

#include <cstdio>
#include <exception>

using engine::ShaderCompilers;

namespace
{

int Fail(const std::exception& error)
{
    std::fprintf(stderr, "Cold Mile: %s\n", error.what());
    return 1;
}

} // namespace

int main(int count, char** arguments)
{
    // Declared outside the try block because the handler for TakenError reads headless.
    Options options;
    try
    {
        if (count == 2 && arguments[1] == ShaderCompilers::Option)
            return ShaderCompilers::Help();
        // Linux's link to the running executable, which holds whatever path or folder the game was
        // started from.
        ShaderCompilers::SetProgram("/proc/self/exe");
        options = Options::Read({arguments + 1, static_cast<size_t>(count - 1)});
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
    catch (const FolderLock::TakenError& error)
    {
        Fail(error);
        if (!options.headless)
            Desktop::TellThatTheGameRuns();
        return 1;
    }
    catch (const std::exception& error)
    {
        return Fail(error);
    }
}
