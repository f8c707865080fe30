/*
 * Declares a panel that pairs log files with toggles, and a singleton that has no members of its
 * own here. The list of files lasts no longer than the panel stays enabled.
 */
#pragma once

#include "core/components/Singleton.h"
#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class TextField;
class TextLabel;
class Toggle;
} // namespace engine

/// For log files that testers send by e-mail. Nothing writes such files.
class QAFileLogHandler : public Brenzo::Core::Singleton<QAFileLogHandler>
{
    ENGINE_TYPE_PLAIN(QAFileLogHandler, engine::Component)
};

/// The panel for them.
class QAFileLogUI : public engine::Component
{
    ENGINE_TYPE(QAFileLogUI, engine::Component)

public:
    static constexpr std::string_view QA_LOG_EMAIL_KEY = "qa:filelog:email";

    // Keeps a file's path together with the toggle that stands for it. The toggle may be empty.
    struct FileItem
    {
        std::string path;
        engine::Ref<engine::Toggle> toggle;
    };

    void DeleteSelectedOnClick() {}
    void DeleteAllOnClick() {}
    void SendOnClick() {}
    void SaveLogOnToggle(bool) {}

protected:
    void OnDisable() override;

private:
    engine::Ref<engine::TextField> m_emailInput;
    engine::Ref<engine::Toggle> m_cloudDataToggle;
    engine::Ref<engine::Toggle> m_saveLogToggle;
    engine::Ref<engine::TextLabel> m_saveLogInfo;
    std::string m_senderAddress;
    std::string m_subject;
    // OnDisable destroys the toggles' objects before emptying this, so no entry outlives its
    // toggle.
    std::vector<FileItem> m_fileItems;
};
