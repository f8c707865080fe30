#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "ui/widgets/texts/TextDataLoader.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Font;
class RectTransform;
} // namespace engine

/// The credits: lines below each other that scroll up and begin anew when all have passed.
class TextList : public engine::Component
{
    ENGINE_TYPE(TextList, engine::Component)

public:
    /// All lines have passed once more.
    engine::Event<> OnTextLooped;

    /// None when no font has this name.
    engine::Font* GetFont(std::string_view name) const;
    void ResetTextList();
    void UpdateScrolling(float timeScale);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void PopulateTextList();
    /// Returns where the next one begins.
    float AddLine(const TextDataLoader::TextEntry& entry, float y);
    void PlaceLogo();

    float m_scrollSpeed = 1.0f; // units per second
    float m_yGapOffset = 500.0f;
    float m_yStartOffset = 0.0f;
    bool m_autoScroll = true;
    std::string m_filePrefix; // see TextDataLoader
    std::string m_fileName;
    bool m_translated = false;
    engine::Ref<engine::SceneObject> m_entryPrefab;
    engine::Ref<engine::RectTransform> m_container;
    std::vector<engine::Ref<engine::Font>> m_fonts;
    engine::Ref<engine::RectTransform> m_logo; // below the last line, if there is one
    float m_maxYOffset = 0.0f;                 // where the list ends; negative
    std::unique_ptr<TextDataLoader> m_textData;
};
