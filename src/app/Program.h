#pragma once

#include "app/BackendLink.h"
#include "app/FolderLock.h"
#include "app/Options.h"
#include "engine/Engine.h"

/// The game from its start to its end.
class Program
{
public:
    explicit Program(Options options);

    /// Throws base::Error when the game could not start, or not save at its end.
    void Run();

private:
    static engine::EngineSettings SettingsFor(const Options& options, const std::filesystem::path& dataFolder);
    void LoadFirstScene();
    void RunInWindow();
    void RunUnseen();
    void SavePicture() const;

    Options m_options;
    BackendLink m_backend; // ends after the engine
    FolderLock m_lock;     // before anything is read or written
    engine::Engine m_engine;
};
