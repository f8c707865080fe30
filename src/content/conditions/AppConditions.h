/*
 * Declares conditions that content can use to ask about the build, the backend's settings, the
 * language, the network and the graphics quality. Four of them have a fixed answer and no fields;
 * the others hold the value to compare with and do their work in CheckCondition in the .cpp file.
 * CheckCondition is protected throughout, so outside code can't call it on these types directly
 * and has to go through what Condition offers.
 */
#pragma once

#include "content/conditions/ComparableCondition.h"
#include "content/conditions/Condition.h"
#include "core/config/SystemLanguageHeaderMappings.h"
#include "core/device/NetworkState.h"
#include "graphics/quality/QualitySetting.h"

#include <string>

// Conditions about the program, its settings, and the device that it runs on.

/// Every build, that for the desktop too, takes the content that is meant for Android.
class AppAndroidCondition : public Condition
{
    // The plain form of the macro goes with classes that have no fields and no Describe. A class
    // that gains a field needs ENGINE_TYPE and a Describe, like those further down.
    ENGINE_TYPE_PLAIN(AppAndroidCondition, Condition)

protected:
    using Condition::CheckCondition;
    // An override hides the base class's other functions of the same name; the using-declaration
    // above keeps them visible. The same pair recurs in each class here.
    bool CheckCondition() const override { return true; }
};

// The counterpart of AppAndroidCondition: never met, so the two can't both hold.
class AppIosCondition : public Condition
{
    ENGINE_TYPE_PLAIN(AppIosCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override { return false; }
};

class AppEditorCondition : public Condition
{
    ENGINE_TYPE_PLAIN(AppEditorCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override { return false; }
};

// A fixed answer that does not depend on how the program was built: a debug build gets false as
// well.
class AppDebugCondition : public Condition
{
    ENGINE_TYPE_PLAIN(AppDebugCondition, Condition)

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override { return false; }
};

class AppVersionCondition : public Condition
{
    // This form goes with a Describe in the .cpp file, which has to name each field that is set
    // from content.
    ENGINE_TYPE(AppVersionCondition, Condition)

public:
    std::string m_minimumAppVersion; // empty: any

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// The backend has set the value to 1.
class ConfigValueEnabledCondition : public Condition
{
    ENGINE_TYPE(ConfigValueEnabledCondition, Condition)

public:
    std::string m_key;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// A value that the backend does not set counts as empty.
class ConfigValueEqualsCondition : public Condition
{
    ENGINE_TYPE(ConfigValueEqualsCondition, Condition)

public:
    std::string m_key;
    // Compared as text, character by character: "1" does not match "01" or "1.0".
    // ConfigValueCompareIntCondition is the one that compares numbers.
    std::string m_value;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

/// Not met by a value that is no whole number.
class ConfigValueCompareIntCondition : public Condition
{
    ENGINE_TYPE(ConfigValueCompareIntCondition, Condition)

public:
    std::string m_key;
    // Receives the parsed whole number as a float.
    ComparableCondition m_configValueCompare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

class LocalCurrentLanguageStringCondition : public Condition
{
    ENGINE_TYPE(LocalCurrentLanguageStringCondition, Condition)

public:
    std::string m_language; // "english"

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Does the same test as LocalCurrentLanguageStringCondition, but takes the language from an enum,
// so that the content can't misspell it.
class LocalCurrentLanguageCondition : public Condition
{
    ENGINE_TYPE(LocalCurrentLanguageCondition, Condition)

public:
    Brenzo::Core::SystemLanguage m_language = Brenzo::Core::SystemLanguage::English;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

class NetworkCurrentStateCondition : public Condition
{
    ENGINE_TYPE(NetworkCurrentStateCondition, Condition)

public:
    Brenzo::Core::NetworkState::Status m_status = Brenzo::Core::NetworkState::Status::Online;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

class QualitySettingCondition : public Condition
{
    ENGINE_TYPE(QualitySettingCondition, Condition)

public:
    ComparableConditionEnum<QualitySetting> m_qualityCompare;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Met at m_minQuality and above. Left at its default it asks for at least Max.
class QualitySettingMinCondition : public Condition
{
    ENGINE_TYPE(QualitySettingMinCondition, Condition)

public:
    QualitySetting m_minQuality = QualitySetting::Max;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Met at m_maxQuality and below, so the default still accepts Max itself. Together with
// QualitySettingMinCondition it can enclose a range, both ends included.
class QualitySettingMaxCondition : public Condition
{
    ENGINE_TYPE(QualitySettingMaxCondition, Condition)

public:
    QualitySetting m_maxQuality = QualitySetting::Max;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

// Met by one setting alone, neither higher nor lower ones.
class QualitySettingIsCondition : public Condition
{
    ENGINE_TYPE(QualitySettingIsCondition, Condition)

public:
    QualitySetting m_quality = QualitySetting::Max;

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;
};

class RandomPercentChanceCondition : public Condition
{
    ENGINE_TYPE(RandomPercentChanceCondition, Condition)

public:
    // A fraction in spite of the class's name: 0.25 stands for 25 percent, and 25 would be met by
    // any roll from 0 to 1.
    float m_chance = 1.0f; // 0 to 1
    bool m_cached = false; // rolls once, for all who hold the same asset

protected:
    using Condition::CheckCondition;
    bool CheckCondition() const override;

private:
    // Mutable because CheckCondition is const but has to store its roll. It is not named in
    // Describe, and nothing here sets it back to -1, so a cached roll lasts as long as the object.
    mutable float m_cachedResult = -1.0f; // −1: not rolled yet
};
