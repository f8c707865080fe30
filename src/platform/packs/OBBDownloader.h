#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Graphic;
}
class StringTableData;

/// On phones of old, the first scene made sure of the game's large file. All of it comes with the game now, so this
/// goes on to the boot screen at once.
class OBBDownloader : public engine::Component
{
    ENGINE_TYPE(OBBDownloader, engine::Component)

public:
    void SetInfoPopup(const std::string& info, const std::string& confirmation, bool showExit);
    void OnConfirmationPressed() { m_waitingOnPopup = false; }
    void OnDownloadPressed() {}
    void ExitGame();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_infoPopup;
    engine::Ref<engine::Graphic> m_infoText;
    engine::Ref<engine::Graphic> m_confirmText;
    engine::Ref<engine::SceneObject> m_exitGameButton;
    std::vector<engine::Ref<const StringTableData>> m_stringTables;
    bool m_waitingOnPopup = false;
};
