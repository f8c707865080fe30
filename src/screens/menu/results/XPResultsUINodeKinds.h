/*
 * Two nodes that differ only in where their values come from: one looks up the weapon of its slot,
 * the other the selected companion. The base class does all the showing and calls these overrides.
 */
#pragma once

#include "screens/menu/results/XPResultsUINode.h"

class CompanionDefinition;
class WeaponDefinition;

/// The weapon in one slot of the run.
class XPResultsUINodeWeapon : public XPResultsUINode
{
    ENGINE_TYPE(XPResultsUINodeWeapon, XPResultsUINode)

protected:
    bool Used() const override;
    std::string ItemName() const override;
    engine::Sprite* Image() const override;
    int Level() const override;
    int XPGained() const override;
    int XPCurrent() const override;
    int XPTarget() const override;
    bool Maxed() const override;
    bool Trial() const override;

private:
    // The leading :: is needed because the method hides the class of the same name in here. It
    // returns a reference, so the slot must hold a weapon.
    const ::WeaponDefinition& WeaponDefinition() const;
    int WeaponIndex() const;

    int m_index = 0; // the slot
};

/// Who ran along.
class XPResultsUINodeCompanion : public XPResultsUINode
{
    // Has no fields to set, and so no Describe in the .cpp.
    ENGINE_TYPE_PLAIN(XPResultsUINodeCompanion, XPResultsUINode)

protected:
    bool Used() const override;
    std::string ItemName() const override;
    engine::Sprite* Image() const override;
    int Level() const override;
    int XPGained() const override;
    int XPCurrent() const override;
    int XPTarget() const override;
    bool Maxed() const override;
    bool Trial() const override;

private:
    static const ::CompanionDefinition& CompanionDefinition();
    static int CompanionIndex(); // −1: none
};
