#pragma once

#include "engine/objects/Component.h"

#include <string>

/// For developers: begins anew with what the save holds, whenever they set a flag in a scene.
class CorvanesManager : public engine::Component
{
    ENGINE_TYPE(CorvanesManager, engine::Component)

public:
    static CorvanesManager* Instance() { return m_instance.get(); }

    const std::string& GetUserID() const { return m_profileIDOverride; }
    void SetID(std::string id);
    /// Until there is an id.
    engine::Routine Load();

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void Reset();

    static inline engine::Ref<CorvanesManager> m_instance;
    std::string m_profileIDOverride = "shared";
    bool m_done = false;
    bool m_forceRest = false;
};
