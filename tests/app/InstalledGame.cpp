/*
 * Installs the built game into a new temporary folder and runs it there as a child process whose
 * output can be read. The constructor makes the folder and calls Repair to install; Start launches
 * a Process; WaitFor and End read its pipe, and End returns the exit code with all the output.
 * When the tests run as root, the child gives up those rights first, so permissions and ownership
 * are arranged for another user.
 */
#include "app/InstalledGame.h"

#include "support/Folders.h"

#include <fcntl.h>
#include <grp.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <array>
#include <csignal>
#include <cstdlib>
#include <stdexcept>
#include <utility>

namespace fs = std::filesystem;

namespace
{

constexpr uid_t Nobody = 65534;
constexpr unsigned LongestLife = 100; // seconds; a test that is killed leaves no game behind
// The owner may write and others may read and enter. mkdtemp leaves a folder open to its owner
// alone, which would shut out the child once it is no longer root.
constexpr auto ForAll = static_cast<fs::perms>(0755);

std::vector<fs::path> AllIn(const fs::path& folder)
{
    // Begins with the folder itself, which the iterator leaves out.
    std::vector<fs::path> paths{folder};
    paths.insert(paths.end(), fs::recursive_directory_iterator(folder), {});
    return paths;
}

std::vector<char*> AsPointers(std::vector<std::string>& texts)
{
    // The pointers lead into the strings, which must stay alive and unchanged while these are
    // used. execve finds the end of the list by the null.
    std::vector<char*> pointers;
    for (std::string& text : texts)
        pointers.push_back(text.data());
    pointers.push_back(nullptr);
    return pointers;
}

bool LeaveRoot()
{
    // The groups go before the user, because after setuid the process may no longer change them.
    // Anyone but root has nothing to give up and passes.
    return geteuid() != 0 || (setgroups(0, nullptr) == 0 && setgid(Nobody) == 0 && setuid(Nobody) == 0);
}

} // namespace

InstalledGame::InstalledGame()
{
    // mkdtemp writes the final name over the six X, so it needs a string it can change.
    std::string name = "/tmp/cold-mile-installed-XXXXXX";
    if (!mkdtemp(name.data()))
        throw std::runtime_error("no folder can be made in /tmp");
    m_folder = name;
    fs::create_directory(Data());
    for (const fs::path& path : AllIn(m_folder))
        fs::permissions(path, ForAll);
    Repair();
}

InstalledGame::~InstalledGame()
{
    // Nothing can be deleted from a folder without write permission, so that is given back first.
    SetWritable(true);
    fs::remove_all(m_folder);
}

void InstalledGame::Repair() const
{
    const std::string command =
        "cmake --install " + BuildRoot().string() + " --prefix " + (m_folder / Installed).string() + " >/dev/null";
    if (std::system(command.c_str()) != 0)
        throw std::runtime_error("the game cannot be installed");
    for (const fs::path& path : AllIn(m_folder / Installed))
        fs::permissions(path, ForAll);
}

void InstalledGame::SetWritable(bool isWritable) const
{
    for (const fs::path& path : AllIn(Data()))
        fs::permissions(path, fs::perms::owner_write, isWritable ? fs::perm_options::add : fs::perm_options::remove);
}

InstalledGame::Process InstalledGame::Start(const Launch& launch) const
{
    // Files written by a root test belong to root. They are handed over so that the child can
    // change them, while the installed game stays out of its reach.
    if (geteuid() == 0) // what the test wrote
        for (const fs::directory_entry& entry : fs::directory_iterator(m_folder))
            if (entry.path().filename() != Installed)
                for (const fs::path& path : entry.is_directory() ? AllIn(entry) : std::vector{entry.path()})
                    std::ignore = chown(path.c_str(), Nobody, Nobody);
    return Process(m_folder, launch);
}

int InstalledGame::Outcome::Count(const std::string& text) const
{
    int count = 0;
    // Moving on by one character counts overlapping matches: "aa" occurs twice in "aaa".
    for (size_t place = output.find(text); place != std::string::npos; place = output.find(text, place + 1))
        ++count;
    return count;
}

InstalledGame::Process::Process(const fs::path& folder, const Launch& launch)
{
    std::vector<std::string> arguments{folder / Installed / "bin/cold-mile"};
    arguments.insert(arguments.end(), launch.options.begin(), launch.options.end());
    std::vector<std::string> environment = launch.environment;
    const std::vector<char*> argumentPointers = AsPointers(arguments);
    const std::vector<char*> environmentPointers = AsPointers(environment);
    std::array<int, 2> ends{};
    // Both ends close by themselves at execve. The copies that dup2 makes do not inherit the flag
    // and stay open as the game's output.
    if (pipe2(ends.data(), O_CLOEXEC) != 0 || (m_id = fork()) < 0)
        throw std::runtime_error("no process can be started");
    if (m_id == 0)
    {
        dup2(ends[1], STDOUT_FILENO);
        dup2(ends[1], STDERR_FILENO);
        std::signal(SIGHUP, SIG_DFL); // the tests may run under nohup
        // With the signal ignored, which execve preserves, a write beyond the size limit fails
        // with an error and does not kill the game.
        std::signal(SIGXFSZ, SIG_IGN);
        const rlimit limit{launch.largestFile.value_or(0), launch.largestFile.value_or(0)};
        if (launch.largestFile)
            setrlimit(RLIMIT_FSIZE, &limit);
        // A pending alarm survives execve, so it also bounds the game itself.
        alarm(LongestLife);
        if (LeaveRoot() && chdir(folder.c_str()) == 0)
            execve(argumentPointers[0], argumentPointers.data(), environmentPointers.data());
        // Reached only on failure. The message goes into the pipe, and _exit avoids flushing
        // buffers copied from the parent.
        std::perror("The game cannot be started");
        _exit(127);
    }
    // While the parent held a writing end, reading would never come to the end of the output.
    close(ends[1]);
    m_lines = fdopen(ends[0], "r");
}

InstalledGame::Process::~Process()
{
    // The id is 0 once End has run, so a process already waited for is not signalled again.
    if (m_id > 0)
        End(SIGKILL);
    std::fclose(m_lines);
}

bool InstalledGame::Process::ReadLine()
{
    // A line over 1023 characters arrives in several pieces, which are joined again in m_output.
    std::array<char, 1024> line{};
    if (!std::fgets(line.data(), line.size(), m_lines))
        return false;
    m_output += line.data();
    return true;
}

bool InstalledGame::Process::WaitFor(const std::string& text)
{
    // Searches everything read so far, so a text that came earlier succeeds at once. False means
    // the output ended without it.
    while (m_output.find(text) == std::string::npos)
        if (!ReadLine())
            return false;
    return true;
}

void InstalledGame::Process::Freeze() const
{
    kill(m_id, SIGSTOP);
    // Returns once the process has really stopped, not merely been told to.
    waitpid(m_id, nullptr, WUNTRACED);
}

InstalledGame::Outcome InstalledGame::Process::End(int signal)
{
    // Signal 0 sends nothing and waits for the game to finish by itself.
    if (signal != 0)
        kill(m_id, signal);
    // The pipe is emptied before the wait, since a game blocked on a full pipe would never exit.
    while (ReadLine())
    {}
    int status = 0;
    waitpid(std::exchange(m_id, 0), &status, 0);
    // A game ended by a signal has no exit code and gives −1.
    return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, m_output};
}
