#include "telemetry/log/BrenzoLog.h"

#include "engine/Probe.h"

#include <gmock/gmock.h>

#include <thread>

using engine::Log;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

class LogCapture : public engine::test::EngineTest
{
protected:
    LogCapture() : m_log(*engine::SceneObject::Create("Log")->AddComponent<BrenzoLog>()) {}

    static std::vector<std::string> Texts(const std::vector<BrenzoLogMessageSet::MessagePtr>& messages)
    {
        std::vector<std::string> texts;
        for (const auto& message : messages)
            texts.push_back(message->Message());
        return texts;
    }
    std::vector<std::string> AllTexts() const { return Texts(m_log.Messages().GetMessages(true, true, true)); }

    BrenzoLog& m_log;
};

TEST_F(LogCapture, KeepsTheNewestOfEachSeverity)
{
    Log::Plain("said");
    Log::Error("wrong");
    for (int i = 0; i < 129; ++i)
        Log::Warning(std::to_string(i));
    const BrenzoLogMessageSet messages = m_log.Messages();
    EXPECT_EQ(messages.WarningMessageCount(), 128);
    EXPECT_EQ(messages.WarningMessages.front()->Message(), "1");
    EXPECT_EQ(messages.LogMessageCount(), 1);
    EXPECT_EQ(messages.ErrorMessageCount(), 1);
}

TEST_F(LogCapture, MergesAndFiltersACopy)
{
    Log::Error("first");
    Log::Warning("Second");
    Log::Write(engine::LogType::Exception, "third");
    const BrenzoLogMessageSet messages = m_log.Messages();
    const int lastId = messages.ErrorMessages.back()->Id();
    m_log.ClearMessages();
    Log::Plain("later");
    EXPECT_THAT(AllTexts(), ElementsAre("later"));
    EXPECT_EQ(m_log.Messages().LogMessages.front()->Id(), lastId + 1);

    EXPECT_THAT(Texts(messages.GetMessages(true, true, true)), ElementsAre("first", "Second", "third"));
    EXPECT_THAT(Texts(messages.GetMessages(true, false, true)), ElementsAre("first", "third"));
    const auto filtered = [&messages](auto text, auto categories) {
        return Texts(messages.FilterMessages(text, categories).GetMessages(true, true, true));
    };
    EXPECT_THAT(filtered("sEcOnD", std::nullopt), ElementsAre("Second"));
    EXPECT_THAT(filtered(std::nullopt, std::vector<std::string>{"Default"}), IsEmpty());
    EXPECT_THAT(filtered("third", std::vector<std::string>{"Default", "Krell"}), ElementsAre("third"));
}

TEST_F(LogCapture, HearsAllThreadsAtOnce)
{
    std::vector<std::thread> writers;
    for (int writer = 0; writer < 4; ++writer)
        writers.emplace_back([] {
            for (int i = 0; i < 30; ++i)
                Log::Plain("line");
        });
    for (int i = 0; i < 50; ++i)
        m_log.Messages().GetMessages(true, true, true);
    for (std::thread& writer : writers)
        writer.join();
    EXPECT_EQ(m_log.Messages().LogMessageCount(), 120);
}

} // namespace
