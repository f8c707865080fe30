/*
 * Keeps the manager created last as the instance, hands its mix to the sound system, and holds
 * banks as child objects that are found by name.
 */
#include "engine/sound/SoundManager.h"

#include "engine/objects/Objects.h"
#include "engine/sound/Sound.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{
namespace
{

constexpr std::string_view CopySuffix = "(Clone)";

Ref<SoundManager> g_instance;

} // namespace

void SoundManager::Describe(TypeBuilder<SoundManager>& type)
{
    type.Field("mix", &SoundManager::m_mix);
}

SoundManager* SoundManager::Instance()
{
    return g_instance.get();
}

void SoundManager::OnCreate()
{
    g_instance = this;
    if (m_mix)
        Sound::System().SetMixer(m_mix->Mixer());
}

void SoundManager::OnDestroy()
{
    // An older manager that ends after a newer one was created must not clear the newer one's
    // place.
    if (g_instance == this)
        g_instance = nullptr;
}

void SoundManager::Load(SceneObject& bank, std::string_view path)
{
    // "Grass(Clone)" under the path "Audio_SoundFX_Footstep" becomes
    // "Audio_SoundFX_Footstep_Grass", the name that Unload needs.
    std::string name = bank.Name();
    if (name.ends_with(CopySuffix))
        name.resize(name.size() - CopySuffix.size());
    bank.SetName(std::string(path) + "_" + name);
    bank.SetParent(GetObject());
}

void SoundManager::Unload(std::string_view name)
{
    if (SceneObject* const bank = GetObject()->FindChild(name))
        DestroyNow(bank);
}

} // namespace engine
