/*
 * Hands the developers' tool types to the engine's type registry, with one Add call for each type.
 * The function takes nothing, returns nothing and has no branches, so a call goes through the
 * whole list. What a type exposes is set in its own Describe, as with AutomationManager and
 * CategoryFilterScreen; the list only settles which types are handed over. A tool's header must be
 * included above before its type can be named below.
 */
#include "devtools/RegisterTypes.h"

#include "devtools/automation/AutomationManager.h"
#include "devtools/log/CategoryFilterScreen.h"
#include "devtools/log/DebugLogRows.h"
#include "devtools/log/DebugLoggingScreen.h"
#include "devtools/log/DebugTextOverride.h"
#include "devtools/log/QAFileLog.h"
#include "devtools/menu/DebugControls.h"
#include "devtools/menu/DebugTrigger.h"
#include "devtools/menu/MenuDebugScreen.h"
#include "devtools/metrics/DebugBootTimeText.h"
#include "devtools/metrics/MemoryLogger.h"
#include "devtools/metrics/PerformanceMetricsCollector.h"
#include "devtools/metrics/PerformanceMetricsPanel.h"
#include "devtools/metrics/PerformanceTestOptions.h"
#include "devtools/metrics/StatsOverlay.h"
#include "devtools/metrics/TextureStreamingDebug.h"
#include "devtools/pages/AmmoBoostPageDebug.h"
#include "devtools/pages/DailyCarnagePageDebug.h"
#include "devtools/pages/DebugEventTestingUI.h"
#include "devtools/pages/DebugManager.h"
#include "devtools/pages/DebugScreenHistory.h"
#include "devtools/pages/DebugSpotlightManager.h"
#include "devtools/pages/DebugTrackingMenu.h"
#include "devtools/pages/LanguagePageDebug.h"
#include "devtools/pages/ProfilePageDebug.h"
#include "devtools/presets/PopupDebugLoadProfilePreset.h"
#include "devtools/run/DebugCameraController.h"
#include "devtools/run/DebugWeaponChange.h"
#include "devtools/run/GamepadDebugHelper.h"
#include "devtools/run/SceneMarks.h"
#include "devtools/run/ScreenshotTool.h"
#include "devtools/settings/CameraBlurDebugger.h"
#include "devtools/settings/DebugQualitySettingsMenu.h"
#include "devtools/settings/FeatureSettingsDebugHandler.h"
#include "devtools/soak/SoakManager.h"
#include "devtools/trials/Skin.h"
#include "devtools/trials/SliceTest.h"
#include "devtools/trials/TerrainRaiseLowerHeightmap.h"
#include "devtools/trials/TestPool.h"
#include "devtools/trials/TrialStage.h"
#include "devtools/trials/ZombieAnimTest.h"
#include "devtools/trials/ZombieMemTest.h"

// The lines are sorted by bare type name, without regard to case or namespace: DebugLoggingScreen
// stands before DebugLogMessageUI because g comes before m. A new type goes in at its place in
// that order, which also makes a double entry easy to spot.
void RegisterDeveloperToolTypes()
{
    engine::TypeRegistry::Add<AmmoBoostPageDebug>();
    // Needs its namespace, since this function is global and there is no using directive for
    // ZQ2::Automation. The manager's play list refers to UITest, which has no line here: its
    // StartRun is pure virtual, so only concrete tests can be created.
    engine::TypeRegistry::Add<ZQ2::Automation::AutomationManager>();
    engine::TypeRegistry::Add<CameraBlurDebugger>();
    // This screen and the toggle on the next line belong together: the screen copies a template
    // for each category and looks for a CategoryToggleUI on the copy.
    engine::TypeRegistry::Add<CategoryFilterScreen>();
    engine::TypeRegistry::Add<CategoryToggleUI>();
    // Not every type has a header of its own name above; ChromebookTesting, CustomGizmo,
    // FrameGraph and Notes come in through others. In turn DebugLogRows.h, DebugControls.h and
    // SceneMarks.h match no type here by name, so a name alone does not tell whether an include
    // can go.
    engine::TypeRegistry::Add<ChromebookTesting>();
    engine::TypeRegistry::Add<CustomGizmo>();
    engine::TypeRegistry::Add<DailyCarnagePageDebug>();
    engine::TypeRegistry::Add<DebugAmmoBoosts>();
    engine::TypeRegistry::Add<DebugBootTimeText>();
    engine::TypeRegistry::Add<DebugBuildDisplay>();
    engine::TypeRegistry::Add<DebugCameraController>();
    engine::TypeRegistry::Add<DebugCurrencyManager>();
    engine::TypeRegistry::Add<DebugCycleQualitySettings>();
    engine::TypeRegistry::Add<DebugDailyCarnageManager>();
    engine::TypeRegistry::Add<DebugDeepLinkUI>();
    engine::TypeRegistry::Add<DebugEventOptionUI>();
    engine::TypeRegistry::Add<DebugEventTestingUI>();
    engine::TypeRegistry::Add<DebugInvisibilitySettings>();
    engine::TypeRegistry::Add<DebugItemsManager>();
    engine::TypeRegistry::Add<DebugLoggingScreen>();
    engine::TypeRegistry::Add<DebugLogMessageUI>();
    engine::TypeRegistry::Add<DebugManager>();
    engine::TypeRegistry::Add<DebugMenuButton>();
    engine::TypeRegistry::Add<DebugObjectDisabler>();
    engine::TypeRegistry::Add<DebugPageButton>();
    engine::TypeRegistry::Add<DebugQualitySettingsMenu>();
    engine::TypeRegistry::Add<DebugScreenHistory>();
    engine::TypeRegistry::Add<DebugSpotlightAutoCycle>();
    engine::TypeRegistry::Add<DebugSpotlightManager>();
    engine::TypeRegistry::Add<DebugStoryManager>();
    engine::TypeRegistry::Add<DebugTextOverride>();
    engine::TypeRegistry::Add<DebugToggleStaticBackground>();
    engine::TypeRegistry::Add<DebugTrackingMenu>();
    engine::TypeRegistry::Add<DebugTrigger>();
    engine::TypeRegistry::Add<DebugTriggerListener>();
    engine::TypeRegistry::Add<DebugWeaponChange>();
    engine::TypeRegistry::Add<FeatureSettingsDebugHandler>();
    engine::TypeRegistry::Add<FrameGraph>();
    engine::TypeRegistry::Add<GamepadDebugHelper>();
    engine::TypeRegistry::Add<GlobalDebugKeys>();
    engine::TypeRegistry::Add<GraphicsDebugWidget>();
    engine::TypeRegistry::Add<LanguagePageDebug>();
    engine::TypeRegistry::Add<LogSeverityFilterButtonUI>();
    engine::TypeRegistry::Add<MemoryLogger>();
    engine::TypeRegistry::Add<MenuDebugScreen>();
    engine::TypeRegistry::Add<MiddlewareDebugLogRemover>();
    engine::TypeRegistry::Add<Notes>();
    engine::TypeRegistry::Add<PerformanceMetricsCollector>();
    engine::TypeRegistry::Add<PerformanceMetricsPanel>();
    engine::TypeRegistry::Add<PerformanceTestOptions>();
    engine::TypeRegistry::Add<PopupDebugLoadProfilePreset>();
    engine::TypeRegistry::Add<ProfilePageDebug>();
    engine::TypeRegistry::Add<ProfilePresetOptionUI>();
    engine::TypeRegistry::Add<QAFileLogHandler>();
    engine::TypeRegistry::Add<QAFileLogUI>();
    engine::TypeRegistry::Add<ScreenshotTool>();
    // Declared in UITest.h, which comes in through AutomationManager.h. Another test class needs
    // its own line, as nothing here goes through the subclasses of UITest.
    engine::TypeRegistry::Add<ZQ2::Automation::SecondStageRunTest>();
    engine::TypeRegistry::Add<ShowDebugLogScreenButton>();
    engine::TypeRegistry::Add<ShowMenuDebugButton>();
    engine::TypeRegistry::Add<ShowTextureStreamingSummary>();
    engine::TypeRegistry::Add<Skin>();
    engine::TypeRegistry::Add<SkipNUFButton>();
    engine::TypeRegistry::Add<SliceTest>();
    engine::TypeRegistry::Add<SoakManager>();
    engine::TypeRegistry::Add<StatsOverlayWidget>();
    engine::TypeRegistry::Add<StoryPageDebug>();
    engine::TypeRegistry::Add<TerrainRaiseLowerHeightmap>();
    engine::TypeRegistry::Add<TestPool>();
    engine::TypeRegistry::Add<TextureStreamingDebug>();
    engine::TypeRegistry::Add<ToggleDebugUIComponent>();
    engine::TypeRegistry::Add<ToggleStatsOverlayButton>();
    engine::TypeRegistry::Add<TrialStage>();
    engine::TypeRegistry::Add<ZombieAnimTest>();
    engine::TypeRegistry::Add<ZombieMemTest>();
}
