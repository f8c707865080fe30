#pragma once

#include <sys/types.h>

#include <cstdio>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

/// The real program with its content, installed into a folder of its own that a test may damage, and started from
/// elsewhere. Under root it runs as the user nobody, for rights stop root from nothing; and since nobody may be unable
/// to enter the checkout, it lies in /tmp.
class InstalledGame
{
public:
    InstalledGame();
    ~InstalledGame();

    std::filesystem::path Folder() const { return m_folder; }
    std::filesystem::path Data() const { return m_folder / "data"; }
    std::filesystem::path Bundle(const std::string& name) const
    {
        return m_folder / Installed / "share/cold-mile/content/AssetBundles" / name;
    }
    /// Installs it again.
    void Repair() const;
    /// Of the data folder and all in it.
    void SetWritable(bool isWritable) const;

    struct Launch
    {
        std::vector<std::string> options;
        std::vector<std::string> environment = {}; // all that it gets
        std::optional<size_t> largestFile = {};    // bytes; as on a disk that is nearly full
    };
    struct Outcome
    {
        int status; // -1: a signal ended it
        std::string output;

        int Count(const std::string& text) const;
    };

    /// The game while it runs.
    class Process
    {
    public:
        Process(const std::filesystem::path& folder, const Launch& launch);
        ~Process();
        Process(const Process&) = delete;
        Process& operator=(const Process&) = delete;

        /// Until it prints this; false when it ends without.
        bool WaitFor(const std::string& text);
        /// It does nothing more until it is killed.
        void Freeze() const;
        /// Sends the signal, if any, and waits for the end.
        Outcome End(int signal = 0);

    private:
        bool ReadLine();

        pid_t m_id = 0;
        FILE* m_lines = nullptr;
        std::string m_output;
    };

    Process Start(const Launch& launch) const;
    Outcome Run(const Launch& launch) const { return Start(launch).End(); }

private:
    static constexpr const char* Installed = "installed";

    std::filesystem::path m_folder;
};
