#pragma once

#include "engine/objects/Component.h"
#include "online/cloudsave/ConflictedCloudSave.h"

namespace engine
{
class Sprite;
class SpriteImage;

} // namespace engine
class LocaliseText;
class SmartText;

/// One side of a conflict between two saves, or the one that the player has chosen. Most of its parts may be missing.
class UIConflictedCloudSave : public engine::Component
{
    ENGINE_TYPE(UIConflictedCloudSave, engine::Component)

public:
    void UpdateText(const ConflictedCloudSave& save);
    void SetDate(const ConflictedCloudSave& save);

private:
    engine::Ref<SmartText> m_runsText;
    engine::Ref<SmartText> m_premiumText;
    engine::Ref<SmartText> m_timeText;
    engine::Ref<LocaliseText> m_selectedSaveTypeText; // always there
    engine::Ref<LocaliseText> m_overwriteWarningText;
    engine::Ref<engine::SpriteImage> m_saveToUseImage; // always there
    engine::Ref<engine::SpriteImage> m_saveToOverwriteImage;
    engine::Ref<engine::Sprite> m_localSaveSprite;
    engine::Ref<engine::Sprite> m_cloudSaveSprite;
    engine::Ref<LocaliseText> m_confirmButtonText; // always there
    engine::Ref<SmartText> m_orbaltIDText;
};
