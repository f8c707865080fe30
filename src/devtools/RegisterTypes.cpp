#include "devtools/RegisterTypes.h"

#include "devtools/automation/AutomationManager.h"
#include "devtools/log/CategoryFilterScreen.h"
#include "devtools/log/DebugLogRows.h"
#include "devtools/log/DebugLoggingScreen.h"
#include "devtools/log/QAFileLog.h"
#include "devtools/metrics/DebugBootTimeText.h"
#include "devtools/metrics/MemoryLogger.h"
#include "devtools/metrics/PerformanceMetricsCollector.h"
#include "devtools/metrics/PerformanceMetricsPanel.h"
#include "devtools/metrics/PerformanceTestOptions.h"
#include "devtools/metrics/StatsOverlay.h"
#include "devtools/metrics/TextureStreamingDebug.h"
#include "devtools/soak/SoakManager.h"
#include "devtools/trials/Skin.h"
#include "devtools/trials/SliceTest.h"
#include "devtools/trials/TerrainRaiseLowerHeightmap.h"
#include "devtools/trials/TestPool.h"
#include "devtools/trials/ZombieAnimTest.h"
#include "devtools/trials/ZombieMemTest.h"

void RegisterDeveloperToolTypes()
{
    engine::TypeRegistry::Add<CategoryFilterScreen>();
    engine::TypeRegistry::Add<CategoryToggleUI>();
    engine::TypeRegistry::Add<DebugBootTimeText>();
    engine::TypeRegistry::Add<DebugLoggingScreen>();
    engine::TypeRegistry::Add<DebugLogMessageUI>();
    engine::TypeRegistry::Add<DebugTextOverride>();
    engine::TypeRegistry::Add<FrameGraph>();
    engine::TypeRegistry::Add<LogSeverityFilterButtonUI>();
    engine::TypeRegistry::Add<MemoryLogger>();
    engine::TypeRegistry::Add<PerformanceMetricsCollector>();
    engine::TypeRegistry::Add<PerformanceMetricsPanel>();
    engine::TypeRegistry::Add<PerformanceTestOptions>();
    engine::TypeRegistry::Add<QAFileLogHandler>();
    engine::TypeRegistry::Add<QAFileLogUI>();
    engine::TypeRegistry::Add<ShowTextureStreamingSummary>();
    engine::TypeRegistry::Add<Skin>();
    engine::TypeRegistry::Add<SliceTest>();
    engine::TypeRegistry::Add<SoakManager>();
    engine::TypeRegistry::Add<StatsOverlayWidget>();
    engine::TypeRegistry::Add<TerrainRaiseLowerHeightmap>();
    engine::TypeRegistry::Add<TestPool>();
    engine::TypeRegistry::Add<TextureStreamingDebug>();
    engine::TypeRegistry::Add<ToggleStatsOverlayButton>();
    engine::TypeRegistry::Add<ZombieAnimTest>();
    engine::TypeRegistry::Add<ZombieMemTest>();
    engine::TypeRegistry::Add<ZQ2::Automation::AutomationManager>();
    engine::TypeRegistry::Add<ZQ2::Automation::SecondStageRunTest>();
}
