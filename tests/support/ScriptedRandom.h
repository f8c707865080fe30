#pragma once

#include "engine/maths/Random.h"

#include <deque>
#include <string>
#include <utility>
#include <vector>

/// Takes the place of the random generator: gives the numbers it was told, and notes what was asked. A draw beyond the
/// script gives the smallest number.
class ScriptedRandom final : public engine::Random::Source
{
public:
    explicit ScriptedRandom(std::deque<float> script = {}) : m_script(std::move(script))
    {
        engine::Random::SetSource(this);
    }
    ~ScriptedRandom() override { engine::Random::SetSource(nullptr); }

    void Add(std::deque<float> script) { m_script.insert(m_script.end(), script.begin(), script.end()); }
    /// "int 0 5", "float 0 3", in order; forgotten afterwards.
    std::vector<std::string> TakeDraws() { return std::exchange(m_draws, {}); }

    int Range(int min, int max) override
    {
        m_draws.push_back("int " + std::to_string(min) + " " + std::to_string(max));
        return static_cast<int>(Next(static_cast<float>(min)));
    }
    float Range(float min, float max) override
    {
        m_draws.push_back("float " + Short(min) + " " + Short(max));
        return Next(min);
    }
    float Value() override
    {
        m_draws.push_back("value");
        return Next(0.0f);
    }

private:
    static std::string Short(float number)
    {
        std::string text = std::to_string(number);
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.')
            text.pop_back();
        return text;
    }
    float Next(float smallest)
    {
        if (m_script.empty())
            return smallest;
        const float next = m_script.front();
        m_script.pop_front();
        return next;
    }

    std::deque<float> m_script;
    std::vector<std::string> m_draws;
};
