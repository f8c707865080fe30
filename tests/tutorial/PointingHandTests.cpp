// Whoever is shown what to press can also read what it is called, in every language.

#include "engine/controls/Canvas.h"
#include "engine/controls/ScreenBox.h"
#include "engine/objects/Objects.h"
#include "support/MenuTour.h"
#include "support/NewPlayer.h"
#include "support/Shipped.h"
#include "support/ShownTexts.h"
#include "support/StartedGame.h"
#include "text/SmartText.h"
#include "tutorial/prompts/ControlPointer.h"
#include "tutorial/prompts/PointingFinger.h"

#include <gmock/gmock.h>

#include <set>

using engine::Rect;
using engine::SceneObject;

namespace
{

/// Finger, thumb and palm, as shares of the hand's picture.
constexpr Rect PartsOfHand[] = {{0.33f, 0.5f, 0.19f, 0.5f}, {0.08f, 0.0f, 0.25f, 0.52f}, {0.33f, 0.0f, 0.57f, 0.7f}};

std::set<const SmartText*> TextsUnder(const SceneObject& hand)
{
    const engine::ScreenBox box(hand);
    const engine::Vector2 size = box.opposite - box.corner;
    const ShownTexts shown;
    std::set<const SmartText*> texts;
    for (const Rect& part : PartsOfHand)
        texts.merge(shown.In({box.corner.x + part.x * size.x, box.corner.y + part.y * size.y, part.width * size.x,
                              part.height * size.y}));
    return texts;
}

/// The largest of the words on it. Smaller ones tell more about it.
std::vector<const SmartText*> NameOf(const SceneObject& control)
{
    std::vector<SmartText*> texts = control.GetComponentsInChildren<SmartText>();
    int largest = 0;
    for (const SmartText* text : texts)
        largest = std::max(largest, text->FontSize());
    std::erase_if(texts, [&](const SmartText* text) { return text->FontSize() < largest; });
    return {texts.begin(), texts.end()};
}

const SceneObject& WhatIsMeantBy(const PointingFinger& finger)
{
    const auto* pointer = finger.GetComponentInParents<ControlPointer>();
    return pointer ? *pointer->Control() : *finger.GetObject()->Parent()->Parent(); // which pulses by itself
}

/// From the end of one run to the beginning of the next.
class PointingHand : public StartedGameTest, public testing::WithParamInterface<NUFStep>
{
protected:
    PointingHand() : StartedGameTest({.online = true, .tutorial = true}) {}

    void Look()
    {
        for (const PointingFinger* finger : engine::FindComponents<PointingFinger>())
        {
            if (engine::CanvasGroup::Above(*finger->GetObject()).alpha < 0.5f)
                continue;
            const SceneObject& control = WhatIsMeantBy(*finger);
            const std::set<const SmartText*> hidden = TextsUnder(*finger->GetObject()->FindChild("Hand"));
            for (const SmartText* name : NameOf(control))
                (hidden.contains(name) ? m_hidden : m_read).insert(control.Path() + ": " + name->GetText());
        }
    }

    std::set<std::string> m_read, m_hidden;
};

TEST_P(PointingHand, LeavesTheNameOfWhatItPointsAtInSight)
{
    NewPlayer::BeginAt(*this, GetParam());
    NewPlayer player(*this);
    player.OnRead = [this](const std::string&) {
        Step(30); // with the prompt's way in
        for (const std::string& language : ShippedLanguages())
        {
            MenuTour::Use(language);
            for (int look = 0; look < 11; ++look) // it taps once a second
            {
                Step(5);
                Look();
            }
        }
        MenuTour::Use("english");
    };
    player.WinRun();
    for (const bool isRunning : {false, true})
        for (int frame = 0; frame < 6000 && (TopScreen() == "Game") != isRunning; ++frame)
            player.Play();
    EXPECT_EQ(TopScreen(), "Game");
    EXPECT_THAT(m_hidden, testing::IsEmpty());
    EXPECT_THAT(m_read, testing::SizeIs(testing::Ge(ShippedLanguages().size())));
}

INSTANTIATE_TEST_SUITE_P(After, PointingHand,
                         testing::Values(NUFStep::PlayFirstStage, NUFStep::PlaySecondStage, NUFStep::UnlockCompanion,
                                         NUFStep::PreRunEquipSelectDog, NUFStep::ShowSideStoryMode),
                         [](const auto& step) { return std::string(base::EnumToText(step.param)); });

} // namespace
