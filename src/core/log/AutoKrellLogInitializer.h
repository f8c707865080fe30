#pragma once

#include "core/log/LogConfigCollectionSO.h"
#include "engine/objects/Component.h"

#include <memory>
#include <vector>

namespace Brenzo::Core::Logging
{

/// Installs the configured log categories before nearly everything else in the game wakes up.
class AutoKrellLogInitializer : public engine::Component
{
    ENGINE_TYPE(AutoKrellLogInitializer, engine::Component)

public:
    static AutoKrellLogInitializer* Instance() { return s_instance.get(); }
    LogConfigCollectionSO* Config() const { return m_releaseConfig.get(); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    static inline engine::Ref<AutoKrellLogInitializer> s_instance;

    engine::Ref<LogConfigCollectionSO> m_releaseConfig;
    std::vector<std::shared_ptr<KrellLogConfig>> m_installed;
};

} // namespace Brenzo::Core::Logging
