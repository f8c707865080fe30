/*
 * Supplies the forced upgrade prompt with texts, each looked up in Localisation at every call, and
 * with the address that Links::RateGame gives for its button.
 */
#include "online/ForceUpgradeLocalised.h"

#include "core/config/Links.h"
#include "text/Localisation.h"

std::string ForceUpgradeLocalised::Title() const
{
    return Localisation::Translate("FORCE_UPGRADE_TITLE");
}

std::string ForceUpgradeLocalised::Body() const
{
    return Localisation::Translate("FORCE_UPGRADE_BODY");
}

std::string ForceUpgradeLocalised::Button() const
{
    return Localisation::Translate("UPDATE_NOW");
}

std::string ForceUpgradeLocalised::URL() const
{
    return Brenzo::Core::Links::RateGame();
}
