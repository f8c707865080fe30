/*
 * Keeps the latest step of the start in memory and writes steps and scene loads to the log.
 */
#include "telemetry/CrashTracking.h"

#include "core/log/Log2.h"

void CrashTracking::LogStep(LoadStep step)
{
    s_loadStep = step;
    Log2::Log(LogLevel::Info, CrashTrackingLogConfig, "LoadStep: {0}", base::EnumToText(step));
}

void CrashTracking::LogSceneLoad(std::string_view sceneName)
{
    Log2::Log(LogLevel::Info, CrashTrackingLogConfig, "Loading Scene {0}", sceneName);
}
