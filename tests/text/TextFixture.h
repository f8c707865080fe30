/*
 * Gives text tests a running engine with the game's content, its main font and a canvas, and makes
 * texts of a known font and size on that canvas.
 */
#pragma once

#include "core/RegisterTypes.h"
#include "engine/Probe.h"
#include "engine/assets/Assets.h"
#include "engine/controls/Canvas.h"
#include "support/Folders.h"
#include "text/BidiMode.h"
#include "text/RegisterTypes.h"
#include "text/SmartText.h"

/// The game's own fonts, and a screen to write on.
class TextTest : public testing::Test
{
protected:
    // Called while m_engine is being made, so the types are registered before the engine starts.
    static engine::EngineSettings Settings()
    {
        RegisterTextTypes();
        Brenzo::Core::RegisterTypes();
        engine::EngineSettings settings;
        settings.contentFolder = (BuildRoot() / "content").string();
        return settings;
    }
    // The flag outlives the test and would turn the texts of the next one.
    ~TextTest() override { s_globalBidiMode = BidiMode::Off; }

    SmartText& MakeText(std::string text, engine::Vector2 size = {400, 100})
    {
        engine::SceneObject* object = engine::SceneObject::Create("Text", m_canvas->GetObject());
        object->AddComponent<engine::RectTransform>()->SetSizeDelta(size);
        auto* smartText = object->AddComponent<SmartText>();
        smartText->SetFont(m_font);
        smartText->SetFontSize(20);
        smartText->SetText(std::move(text));
        return *smartText;
    }

    // The order of these members matters: the font and the canvas need an engine that is already
    // there.
    engine::Engine m_engine{Settings()};
    engine::Font* m_font = engine::Resources::Load<engine::Font>("Fonts/Main");
    engine::Canvas* m_canvas = engine::SceneObject::Create("Canvas")->AddComponent<engine::Canvas>();
};
