/*
 * Finds or creates the shared helper on first use, and reports the whole screen as its safe area.
 */
#include "ui/layout/SafeAreaHelper.h"

#include "engine/device/Screen.h"
#include "engine/objects/Objects.h"

SafeAreaHelper& SafeAreaHelper::Instance()
{
    // Inactive objects count too, so a helper that is switched off is reused, not doubled.
    if (!s_instance)
        s_instance = engine::FindComponent<SafeAreaHelper>(engine::Inactive::Include);
    if (!s_instance)
        s_instance = engine::SceneObject::Create("Safe Area Helper")->AddComponent<SafeAreaHelper>();
    return *s_instance;
}

void SafeAreaHelper::OnStart()
{
    engine::SurviveSceneLoads(GetObject());
    m_safeArea = {0, 0, static_cast<float>(engine::Screen::Width()), static_cast<float>(engine::Screen::Height())};
    m_normalisedSafeArea = {0, 0, 1, 1};
}
