#pragma once

#include "content/cutscenes/CutsceneStep.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// What a cutscene put into the level, by the names that its steps use.
class CutsceneProps
{
public:
    /// Around the player.
    void Spawn(const CutsceneStep& step, engine::SceneObject& player);
    void Despawn(std::span<const std::string> ids);
    void Play(std::span<const CutscenePropAnim> anims) const;
    /// None when there is no such prop.
    engine::SceneObject* Find(std::string_view id) const;
    void HideAllBut(std::span<const std::string> idsToKeep) const;
    /// Forgets them; they stay where they are.
    void Clear() { m_props.clear(); }
    /// Frees what only they show, and forgets them.
    void Release();

private:
    struct Prop
    {
        std::string id;
        engine::Ref<engine::SceneObject> object;
    };

    void Remember(const std::string& id, engine::SceneObject& object);

    std::vector<Prop> m_props;
};
