#pragma once

#include "content/companions/CompanionDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/Slider.h"
#include "engine/events/Event.h"
#include "graphics/camera/GhostGlow.h"
#include "profile/ArmoryEvents.h"
#include "screens/armory/models/ArmoryModelView.h"
#include "screens/armory/stats/InformationComposite.h"
#include "text/ILanguageChangedHandler.h"
#include "ui/UIPopup.h"

#include <vector>

class CompanionNameHelper;
class CompanionSkill;

/// The armory's page about one companion, where the player adopts it, trains it and gives it a name.
class ArmoryCompanionDetailsScreen : public UIPopup, public ILanguageChangedHandler
{
    ENGINE_TYPE(ArmoryCompanionDetailsScreen, UIPopup)

public:
    /// Here, at each new level: the companion's index.
    static inline engine::Event<int> OnCompanionAdopted;
    /// A companion was adopted or trained, here or elsewhere: its new level.
    static constexpr auto& OnCompanionUpgraded = ArmoryEvents::OnCompanionUpgraded;
    /// The player was offered treats, which is true, for the companion of that index.
    static inline engine::Event<bool, int> OnBuyParts;

    void Init(CompanionDefinition& companion);
    void NextCompanion() { Browse(1); }
    void PreviousCompanion() { Browse(-1); }
    void EditNameOnClick();
    void OnShareClicked();
    void OnExitClicked();
    void OnUpgradeClicked();
    void OnBuyPartsClicked();

    // For developers
    void DebugToggleButtons();
    void DebugIncrementCompanionLevel(int increment);
    void DebugMakeReadyToAdopt();
    void DebugMakeReadyToUpgrade();
    void DebugIncrementPartsOwned(int increment);

    void OnPopupEnter() override;
    void OnFocusLost() override { m_modelView->SetModelCameraEnabled(false); }
    void OnFocusRegained() override;
    void OnOutroAnimStarted() override;
    void OnPopupExit() override;
    void OnBackButtonPressed() override { OnExitClicked(); }
    void OnLanguageChanged() override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    /// A number of the companion: now, at its best, and the bar.
    struct Stat
    {
        ENGINE_RECORD(Stat)

        void Show(const std::string& now, const std::string& best, float share) const;

        engine::Ref<engine::Graphic> m_now;
        engine::Ref<engine::Graphic> m_best;
        engine::Ref<engine::Slider> m_bar;
    };
    /// A number and its bar on their way to the next level.
    struct Change
    {
        int numberBefore, numberAfter;
        float barBefore, barAfter;
    };
    using ShowStat = void (ArmoryCompanionDetailsScreen::*)(int number, float share) const;

    int Index() const { return m_companionDefinition->m_companionIndex; }
    int LastLevel() const { return m_companionDefinition->NumCompanionLevels() - 1; }
    bool IsOwned() const { return m_currentLevel >= 0; }
    /// None for a companion without one.
    const CompanionSkill* Skill() const;
    int AttackSpeedAt(int level) const;
    float SkillShareAt(int level) const;
    int BonusAt(int level) const;

    void Browse(int step);
    void ReadProfile();
    void RefreshInfo();
    void RefreshModel();
    void ShowModel();
    void PopulateButtons() const;
    void PopulateTreatsStat() const;
    void PopulateLockedState() const;
    void PopulateSelection() const;
    void PopulateStats() const;
    void PopulateLevel(int level) const;
    void ShowAttackSpeed(int rating, float share) const;
    void ShowSkill(int level, float share) const;
    void ShowBonus(int level, float share) const;
    void RefreshBadge() const;
    void MarkUpgradeAsSeen() const;

    void Adopt();
    void Upgrade();
    void IncrementLevel();
    void PostRevealReInit();
    engine::Routine DoUpgradeAnimations();
    engine::Routine Animate(ShowStat show, Change change);

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Graphic> m_currentIndexText;
    std::vector<engine::Ref<engine::Graphic>> m_companionNameText;
    engine::Ref<engine::Graphic> m_companionBreedText;
    engine::Ref<engine::Graphic> m_levelText;
    engine::Ref<engine::Graphic> m_maxLevelText;
    engine::Ref<engine::Graphic> m_zombiePrefText;
    engine::Ref<engine::Graphic> m_description;
    engine::Ref<engine::Graphic> m_unlockText;
    engine::Ref<engine::Graphic> m_specialTitleText;
    engine::Ref<engine::Graphic> m_specialDescText;
    engine::Ref<engine::Graphic> m_specialBonusTitleText;
    engine::Ref<engine::Graphic> m_specialBonusNameText;
    engine::Ref<engine::SpriteImage> m_specialBonusIconImage;
    Stat m_attackSpeed;
    Stat m_special;
    Stat m_specialBonus;
    engine::Ref<engine::SceneObject> m_specialSkillObject;
    std::vector<engine::Ref<engine::SceneObject>> m_specialBonusNodes;
    engine::Ref<engine::SceneObject> m_photo; // in place of the model, before it is adopted
    engine::Ref<engine::SpriteImage> m_companionImage;
    engine::Ref<engine::SceneObject> m_changeNameButton;
    engine::Ref<engine::SceneObject> m_notification;
    engine::Ref<engine::SceneObject> m_lockedObjects;
    engine::Ref<engine::SceneObject> m_treatsAmountObject;
    engine::Ref<engine::Graphic> m_treatsTitleText;
    engine::Ref<engine::Graphic> m_treatsAmountText;
    engine::Ref<engine::Slider> m_partsProgressBar;
    engine::Ref<engine::SceneObject> m_readyBar; // over the other, once it is full
    engine::Ref<engine::Button> m_upgradeButton;
    engine::Ref<engine::Graphic> m_upgradeButtonText;
    engine::Ref<engine::Graphic> m_upgradeCostText;
    engine::Ref<engine::Button> m_buyPartsButton; // optional
    engine::Ref<engine::SceneObject> m_debug;     // optional
    engine::Ref<CompanionInformationComposite> m_informationComposite;
    engine::Ref<ArmoryCompanionModelView> m_modelView;
    engine::Ref<CompanionNameHelper> m_nameHelper;
    GhostGlowEnabler m_ghostGlow;

    engine::Ref<CompanionDefinition> m_companionDefinition;
    int m_currentLevel = -1;
    const CompanionLevelData* m_nextLevelData = nullptr; // none at the top, and while it is locked
    bool m_hasEnoughParts = false;                       // for the next level
    engine::RoutineHandle m_upgradeSequence;
    bool m_upgradeUnderway = false;    // further presses do nothing
    bool m_impressionRecorded = false; // of the offer of treats, in this visit
};
