/*
 * Keeps at most one crate model in the scene: InitialiseScene destroys the former one, picks a
 * model name and puts up the new copy, which LockBox then hands out until DestroyScene.
 */
#include "screens/rewards/LockBox3D.h"

#include "content/economy/GachaBox.h"
#include "engine/assets/Assets.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/prizes/GachaManager.h"
#include "screens/rewards/LootBags3D.h"
#include "screens/rewards/RewardParts.h"

void LockBox3D::Describe(engine::TypeBuilder<LockBox3D>& type)
{
    type.Field("m_cubemap", &LockBox3D::m_cubemap);
}

void LockBox3D::InitialiseScene(std::string_view crateName)
{
    if (m_cubemap)
        engine::Picture::SetReflection(m_cubemap.get());
    DestroyScene();
    // An override wins, and the crate name is then not even looked up.
    std::string model = GameContext::Instance()->GachaManager->TakeBoxPrefabOverride();
    if (model.empty())
        model = RewardParts::CrateOrSmall(crateName).m_boxPrefabName;
    // The old crate is already gone here, so a model that fails to load leaves LockBox returning
    // null.
    const auto* original = engine::Resources::Load<engine::SceneObject>("Lockboxes/" + model);
    if (!original)
        return engine::Log::Error("LockBox3D: there is no crate model " + model);
    m_lockBox = engine::Instantiate(*original, GetObject())->GetComponent<LootBag>();
}

void LockBox3D::DestroyScene()
{
    if (m_lockBox)
        engine::Destroy(m_lockBox->GetObject());
    m_lockBox = nullptr;
}

LootBag* LockBox3D::LockBox() const
{
    return m_lockBox.get();
}
