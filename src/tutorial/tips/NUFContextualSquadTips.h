#pragma once

#include "tutorial/tips/NUFContextualRunTip.h"

#include <string_view>

class SquadAbility;

/// Explains what a companion can do, once it can: from the end of the opening on it watches one ability of the squad.
class NUFContextualSquadTip : public NUFContextualRunTip
{
    ENGINE_TYPE(NUFContextualSquadTip, NUFContextualRunTip)

public:
    void Init(NUFManager& nufManager, PlayerProfile& playerProfile) override;
    void Cleanup() override;

protected:
    virtual void OnIntroCutsceneFinished() = 0;
    /// The level's companion, or a member of its squad.
    static bool IsCompanionThere(int companionID);
    /// None, and an error, without a squad that can do something. `name` is that of the companions.
    static SquadAbility* FirstAbility(std::string_view name, const std::function<bool(const SquadAbility&)>& fits);

    float m_autoActivationTime = 20.0f; // seconds until the panel closes by itself
};

/// The ghost of a whippet, which runs wild.
class NUFContextualGloomer : public NUFContextualSquadTip
{
    ENGINE_TYPE_PLAIN(NUFContextualGloomer, NUFContextualSquadTip)

protected:
    void OnIntroCutsceneFinished() override;

private:
    static constexpr int CompanionID = 14;

    engine::Routine Explain();
};

/// The hound whose howl decides who comes.
class NUFContextualDreadhounds : public NUFContextualSquadTip
{
    ENGINE_TYPE(NUFContextualDreadhounds, NUFContextualSquadTip)

protected:
    void OnIntroCutsceneFinished() override;

private:
    static constexpr int CompanionID = 13;

    engine::Routine Explain();

    float m_abilityCooldownValue = 0.75f; // the share that has to be done
};

/// The husky, who calls the rest of the team. If the player doesn't let it, the tip does.
class NUFContextualWolfPack : public NUFContextualSquadTip
{
    ENGINE_TYPE(NUFContextualWolfPack, NUFContextualSquadTip)

protected:
    void OnIntroCutsceneFinished() override;

private:
    static constexpr int WolfCompanionIndex = 7;

    engine::Routine Explain();

    // Seconds
    float m_postInvincibilityLength = 3.0f;
    float m_popupDelay = 0.68f;
};
