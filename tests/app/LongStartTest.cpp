#include "core/storage/SaveFolder.h"
#include "profile/ProfileKeys.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <array>
#include <csignal>
#include <cstdio>
#include <sstream>
#include <sys/wait.h>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

/// Starts the game in processes of its own, which share a save with the test.
class LongStartTest : public testing::Test
{
protected:
    /// Runs until the game has written this line, then ends it as a failing battery would. Without one it ends by
    /// itself.
    std::string Run(const std::string& lastLine = {}) const
    {
        std::array<int, 2> ends{};
        EXPECT_EQ(pipe(ends.data()), 0);
        const pid_t game = fork();
        if (game == 0)
        {
            dup2(ends[1], STDOUT_FILENO);
            dup2(ends[1], STDERR_FILENO);
            close(ends[0]);
            const std::string program = BuildRoot() / "cold-mile";
            execl(program.c_str(), program.c_str(), "--headless", "--verbose", "--seconds", "5", "--data",
                  m_save.Path().c_str(), nullptr);
            _exit(127);
        }
        close(ends[1]);
        std::string output;
        std::array<char, 256> part{};
        FILE* lines = fdopen(ends[0], "r");
        while (std::fgets(part.data(), part.size(), lines))
        {
            output += part.data();
            if (!lastLine.empty() && output.find(lastLine) != std::string::npos)
                kill(game, SIGKILL);
        }
        std::fclose(lines);
        int status = 0;
        waitpid(game, &status, 0);
        EXPECT_EQ(WIFSIGNALED(status), !lastLine.empty()) << output;
        return output;
    }

    /// All that the player has. Keys with a colon count starts and the like.
    static std::string Profile()
    {
        std::istringstream lines(Brenzo::Core::Storage::Describe());
        std::string profile;
        for (std::string line; std::getline(lines, line);)
            if (line.substr(0, line.find(' ')).find(':') == std::string::npos)
                profile += line + '\n';
        KeyValueStorage::Dispose();
        return profile;
    }

    Brenzo::Core::Storage::SaveFolder m_save;
};

} // namespace

TEST_F(LongStartTest, FindsTheSameProfileAgain)
{
    EXPECT_THAT(Run(), testing::HasSubstr("LoadStep: ScenesLoaded"));
    KeyValueStorage::SetValue(ProfileKeys::SoftCurrency, 4321);
    KeyValueStorage::Flush();
    const std::string saved = Profile();

    for (const char* lastLine :
         {"", "LoadStep: CreatePlayerProfile", "journal changed", "LoadStep: SystemsInitialised", "ScenesLoaded", ""})
    {
        const std::string output = Run(lastLine);
        EXPECT_THAT(output, testing::Not(testing::ContainsRegex("(^|\n)(error|exception):")));
        EXPECT_EQ(Profile(), saved) << "after a start that ended at: " << lastLine;
    }
}
