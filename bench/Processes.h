#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <functional>
#include <map>
#include <string>
#include <vector>

/// Runs this program again, once with each list of arguments and so many at a time, so that a crash ends only one of
/// them. Tells how many failed.
inline int RunAgainWith(const std::vector<std::vector<std::string>>& argumentLists, size_t atOnce)
{
    std::map<pid_t, std::string> running; // by their arguments
    int failed = 0;
    for (size_t next = 0; next < argumentLists.size() || !running.empty();)
        if (next < argumentLists.size() && running.size() < atOnce)
        {
            std::fflush(stdout);
            std::string told;
            std::vector<char*> arguments = {const_cast<char*>("bench")};
            for (const std::string& argument : argumentLists[next])
            {
                told += argument + ' ';
                arguments.push_back(const_cast<char*>(argument.c_str()));
            }
            arguments.push_back(nullptr);
            const pid_t child = fork();
            if (child == 0)
                _exit(execv("/proc/self/exe", arguments.data()));
            running[child] = told;
            ++next;
        }
        else
        {
            int status = 0;
            const pid_t child = wait(&status);
            if (WIFSIGNALED(status))
                std::printf("%sFAILED: %s\n", running[child].c_str(), strsignal(WTERMSIG(status)));
            failed += status != 0;
            running.erase(child);
        }
    return failed;
}

/// For a process that plays with this seed: what it ends with, having told what went wrong.
inline int EndOf(int seed, const std::function<void()>& play)
{
    try
    {
        play();
        return EXIT_SUCCESS;
    }
    catch (const std::exception& fault)
    {
        std::printf("seed %d FAILED: %s\n", seed, fault.what());
        return EXIT_FAILURE;
    }
}
