#pragma once

#include "app/Options.h"
#include "engine/Engine.h"

/// The game from its start to its end.
class Program
{
public:
    explicit Program(Options options);

    void Run();

private:
    static engine::EngineSettings SettingsFor(const Options& options);
    void LoadFirstScene() const;
    void RunUnseen();
    void SavePicture() const;

    Options m_options;
    engine::Engine m_engine;
};
