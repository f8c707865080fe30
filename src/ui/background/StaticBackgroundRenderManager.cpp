/*
 * Switches the world behind the menus between its live picture and a still. Renderers and heavy
 * objects register themselves; SetStaticBackground checks a request and starts Switch, which works
 * through both lists with a frame between them. m_active changes only at the end of that, and the
 * running routine keeps a second switch from starting.
 */
#include "ui/background/StaticBackgroundRenderManager.h"

#include "game/GameContext.h"
#include "online/RemoteStaticBackgroundController.h"
#include "ui/OnScreen.h"
#include "ui/UIManager.h"
#include "ui/background/StaticBackground.h"

#include <algorithm>
#include <utility>

namespace
{

// Compares addresses and takes out one entry at most; an object that is not in the list is
// ignored.
template <typename T>
void DeregisterFrom(std::vector<engine::Ref<T>>& list, const T& entry)
{
    if (const auto found = std::ranges::find(list, &entry, &engine::Ref<T>::get); found != list.end())
        list.erase(found);
}

} // namespace

void StaticBackgroundRenderManager::SetStaticBackground(bool setActive, [[maybe_unused]] bool wait)
{
    if (Utils::HasSafeArea())
        return;
    // Happens on the first call that gets past the safe area check, and before m_systemEnabled is
    // tested below, so a change the controller makes to it already counts for this request.
    if (!std::exchange(m_checkedOnlineSwitch, true))
        if (const auto remote = GameContext::Instance()->RemoteStaticBackgroundController)
            remote->SetStaticBackgroundEnabled(m_systemEnabled);
    // A disabled system refuses only to switch the still on. Switching it off stays possible, so
    // that a still already showing can be ended.
    if ((setActive && !m_systemEnabled) || setActive == m_active || m_coroutine.Running())
        return;
    m_coroutine = StartRoutine(Switch(setActive));
}

engine::Routine StaticBackgroundRenderManager::Switch(bool setActive)
{
    // The objects are there when the still is taken, and before the live picture is back.
    if (setActive)
    {
        SetRenderers(true);
        co_await engine::NextFrame();
        SetGameObjects(true);
    }
    else
    {
        SetGameObjects(false);
        co_await engine::NextFrame();
        SetRenderers(false);
    }
    m_active = setActive;
}

void StaticBackgroundRenderManager::SetRenderers(bool on)
{
    // References to destroyed objects are empty by now and must go before the loop calls through
    // them.
    std::erase_if(m_renderers, [](const auto& renderer) { return !renderer; });
    for (const auto& renderer : m_renderers)
        renderer->SetStaticBackground(on);
}

void StaticBackgroundRenderManager::SetGameObjects(bool on)
{
    std::erase_if(m_disabledGameObjects, [](const auto& object) { return !object; });
    // The meaning turns round here: the still being on means the objects are off, and likewise the
    // background drawing of the UIManager.
    for (const auto& object : m_disabledGameObjects)
        object->SetActive(!on);
    if (UIManager* ui = GameContext::Instance()->UIManager.get())
        ui->SetUIBackgroundRender(!on);
}

void StaticBackgroundRenderManager::RegisterRenderer(StaticBackgroundRenderer& renderer)
{
    m_renderers.emplace_back(&renderer);
}

void StaticBackgroundRenderManager::DeregisterRenderer(const StaticBackgroundRenderer& renderer)
{
    DeregisterFrom(m_renderers, renderer);
}

void StaticBackgroundRenderManager::RegisterGameObject(engine::SceneObject& object)
{
    m_disabledGameObjects.emplace_back(&object);
}

void StaticBackgroundRenderManager::DeregisterGameObject(const engine::SceneObject& object)
{
    DeregisterFrom(m_disabledGameObjects, object);
}
