/*
 * Answers conditions by comparing the state of the program and device with values set in the
 * content. Each Describe names a condition's fields to the type builder, and each CheckCondition
 * reads the present state from a static helper or a singleton. Answers can therefore change from
 * one call to the next, except for a random roll that is kept.
 */
#include "content/conditions/AppConditions.h"

#include "base/Parse.h"
#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "online/RemoteSwitches.h"
#include "text/Localisation.h"
#include "utils/apps/AppVersion.h"

void AppVersionCondition::Describe(engine::TypeBuilder<AppVersionCondition>& type)
{
    type.Field("m_minimumAppVersion", &AppVersionCondition::m_minimumAppVersion);
}

bool AppVersionCondition::CheckCondition() const
{
    return Utils::IsAppVersionHigherOrEqual(m_minimumAppVersion);
}

void ConfigValueEnabledCondition::Describe(engine::TypeBuilder<ConfigValueEnabledCondition>& type)
{
    type.Field("m_key", &ConfigValueEnabledCondition::m_key);
}

bool ConfigValueEnabledCondition::CheckCondition() const
{
    return Utils::GetConfigValueEnabled(m_key);
}

void ConfigValueEqualsCondition::Describe(engine::TypeBuilder<ConfigValueEqualsCondition>& type)
{
    type.Field("m_key", &ConfigValueEqualsCondition::m_key).Field("m_value", &ConfigValueEqualsCondition::m_value);
}

bool ConfigValueEqualsCondition::CheckCondition() const
{
    // A key that is not set reads as an empty string, so an empty m_value is met by a missing key
    // as well as by an empty one.
    return Utils::GetConfigValue(m_key).value_or("") == m_value;
}

void ConfigValueCompareIntCondition::Describe(engine::TypeBuilder<ConfigValueCompareIntCondition>& type)
{
    type.Field("m_key", &ConfigValueCompareIntCondition::m_key)
        .Field("m_configValueCompare", &ConfigValueCompareIntCondition::m_configValueCompare);
}

bool ConfigValueCompareIntCondition::CheckCondition() const
{
    int value = 0;
    // The parse has to succeed before the comparison runs, so a missing or non-numeric value fails
    // the condition whatever the comparison is; the initial 0 is never compared in its place. The
    // number is compared as a float, which holds whole numbers exactly up to 16777216.
    return base::TryParse(Utils::GetConfigValue(m_key).value_or(""), value) &&
           m_configValueCompare.EvaluateValue(static_cast<float>(value));
}

void LocalCurrentLanguageStringCondition::Describe(engine::TypeBuilder<LocalCurrentLanguageStringCondition>& type)
{
    type.Field("m_language", &LocalCurrentLanguageStringCondition::m_language);
}

bool LocalCurrentLanguageStringCondition::CheckCondition() const
{
    // Compares text with the current language's id, so the content must spell it exactly as
    // Localisation does, capitals included.
    return m_language == Localisation::Instance()->CurrentLanguage();
}

void LocalCurrentLanguageCondition::Describe(engine::TypeBuilder<LocalCurrentLanguageCondition>& type)
{
    type.Field("m_language", &LocalCurrentLanguageCondition::m_language);
}

bool LocalCurrentLanguageCondition::CheckCondition() const
{
    // The current language is a text id, so the enum value is turned into one first.
    // LocalCurrentLanguageStringCondition skips this step because its field already is such an id.
    return Localisation::GetLocalID(m_language) == Localisation::Instance()->CurrentLanguage();
}

void NetworkCurrentStateCondition::Describe(engine::TypeBuilder<NetworkCurrentStateCondition>& type)
{
    type.Field("m_status", &NetworkCurrentStateCondition::m_status);
}

bool NetworkCurrentStateCondition::CheckCondition() const
{
    // Tests for exactly this status; no other one is accepted in its place.
    return Brenzo::Core::NetworkState::CurrentState() == m_status;
}

void QualitySettingCondition::Describe(engine::TypeBuilder<QualitySettingCondition>& type)
{
    type.Field("m_qualityCompare", &QualitySettingCondition::m_qualityCompare);
}

bool QualitySettingCondition::CheckCondition() const
{
    // The kind of comparison comes from the content, unlike in the three conditions below, where
    // it is fixed.
    return m_qualityCompare.EvaluateValue(DeviceQualityManager::CurrentQuality());
}

void QualitySettingMinCondition::Describe(engine::TypeBuilder<QualitySettingMinCondition>& type)
{
    type.Field("m_minQuality", &QualitySettingMinCondition::m_minQuality);
}

bool QualitySettingMinCondition::CheckCondition() const
{
    // The bound itself counts, here and in QualitySettingMaxCondition. Both rely on the order of
    // the QualitySetting values, so reordering them would change what existing content means.
    return DeviceQualityManager::CurrentQuality() >= m_minQuality;
}

void QualitySettingMaxCondition::Describe(engine::TypeBuilder<QualitySettingMaxCondition>& type)
{
    type.Field("m_maxQuality", &QualitySettingMaxCondition::m_maxQuality);
}

bool QualitySettingMaxCondition::CheckCondition() const
{
    return DeviceQualityManager::CurrentQuality() <= m_maxQuality;
}

void QualitySettingIsCondition::Describe(engine::TypeBuilder<QualitySettingIsCondition>& type)
{
    type.Field("m_quality", &QualitySettingIsCondition::m_quality);
}

bool QualitySettingIsCondition::CheckCondition() const
{
    return DeviceQualityManager::CurrentQuality() == m_quality;
}

void RandomPercentChanceCondition::Describe(engine::TypeBuilder<RandomPercentChanceCondition>& type)
{
    type.Field("m_chance", &RandomPercentChanceCondition::m_chance)
        .Field("m_cached", &RandomPercentChanceCondition::m_cached);
}

bool RandomPercentChanceCondition::CheckCondition() const
{
    // Without m_cached each check rolls anew, so two checks in a row can differ. With it, a roll
    // of 0.4 against a chance of 0.25 fails now and at each later check. The exact comparison with
    // -1 works because the marker is assigned, not calculated.
    if (!m_cached || m_cachedResult == -1.0f)
        m_cachedResult = engine::Random::Value();
    // The roll is what is kept, not the answer, so a changed m_chance still takes effect on a
    // cached roll.
    return m_cachedResult <= m_chance;
}
