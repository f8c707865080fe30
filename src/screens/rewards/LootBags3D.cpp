/*
 * Stands loot bags on places in the world and keeps track of which can still be chosen. Init makes
 * one copy of each template, and PlaceBags then deals bags to the places of the layout that has
 * exactly the wanted number, choosy places first. m_lootBags holds all copies, while m_bagChoices
 * holds, by place, those still to choose; GetBag reads it and OnBagSelected empties a slot. Init
 * must come before PlaceBags(count), which deals again only what m_bagChoices still holds.
 */
#include "screens/rewards/LootBags3D.h"

#include "base/Sort.h"
#include "content/CharacterData.h"
#include "content/CharacterDataManager.h"
#include "core/text/StringUtils.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

constexpr std::string_view CopyMark = "(Clone)";

} // namespace

void LootBag::Describe(engine::TypeBuilder<LootBag>& type)
{
    type.Field("m_animator", &LootBag::m_animator)
        .Field("m_cameraRoot", &LootBag::m_cameraRoot)
        .Field("m_bag", &LootBag::m_bag)
        .Method("PlayOpenAudio", &LootBag::PlayOpenAudio);
}

void LootBag::TriggerBagOpen()
{
    m_animator->SetTrigger("Start");
}

// A character without audio of its own, or no current character, falls back to the default name.
void LootBag::PlayOpenAudio()
{
    const CharacterData* character = CharacterDataManager::Current();
    const bool hasOwn = character && character->m_hasLootBagAudio;
    Audio::PlaySoundEvent(StringUtils::Format(Audio::GachaBoxOpen,
                                              hasOwn ? GameContext::Instance()->CharacterDataManager->CharacterAudioID()
                                                     : std::string(CharacterDataManager::DEFAULT_CHARACTER_NAME)));
}

void LootBagNotAllowed::Describe(engine::TypeBuilder<LootBagNotAllowed>& type)
{
    type.Field("NotAllowedLootBag", &LootBagNotAllowed::NotAllowedLootBag);
}

bool LootBagNotAllowed::Refuses(std::string_view templateName) const
{
    return std::ranges::any_of(NotAllowedLootBag,
                               [&](const auto& original) { return original && original->Name() == templateName; });
}

void LootBags3D::PlacementDefintion::Describe(engine::TypeBuilder<PlacementDefintion>& type)
{
    type.Field("Placements", &PlacementDefintion::Placements);
}

void LootBags3D::Describe(engine::TypeBuilder<LootBags3D>& type)
{
    type.Field("m_rewardPlacements", &LootBags3D::m_rewardPlacements)
        .Field("m_lootBagTemplates", &LootBags3D::m_lootBagTemplates);
}

void LootBags3D::Init(int count)
{
    for (const auto& bag : m_lootBags)
        if (bag)
            engine::Destroy(bag->GetObject());
    m_lootBags.clear();
    for (const auto& original : m_lootBagTemplates)
        m_lootBags.emplace_back(engine::Instantiate(*original, GetObject())->GetComponent<LootBag>());
    PlaceBags(count, m_lootBags);
}

void LootBags3D::PlaceBags(int count)
{
    // Copied first, since the overload below resets m_bagChoices. Empty slots are bags already
    // chosen or places that got none.
    Bags left = m_bagChoices;
    std::erase(left, nullptr);
    PlaceBags(count, std::move(left));
}

void LootBags3D::PlaceBags(int count, Bags options)
{
    // All copies are hidden, so a chosen bag stays out of sight while the rest are shown again.
    ListUtils::SetActive(m_lootBags, false);
    const auto definition = std::ranges::find_if(
        m_rewardPlacements, [count](const auto& candidate) { return std::ssize(candidate.Placements) == count; });
    if (definition == m_rewardPlacements.end())
        return engine::Log::Error("LootBags3D: no placements defined for " + std::to_string(count) + " bags");

    const auto isChoosy = [&](size_t place) {
        const auto* rule = definition->Placements[place]->GetComponent<LootBagNotAllowed>();
        return rule && rule->RefusesAny();
    };
    std::vector<size_t> order(definition->Placements.size());
    for (size_t place = 0; place < order.size(); ++place)
        order[place] = place;
    // Choosy places pick while all bags are still free; otherwise an easy place could take the
    // only bag a choosy one accepts. If only place 2 of three has a rule, the order is 2, 0, 1.
    base::StableSort(order, [&](size_t a, size_t b) { return isChoosy(a) && !isChoosy(b); });

    m_bagChoices.assign(order.size(), nullptr);
    for (const size_t place : order)
    {
        SceneObject& placement = *definition->Placements[place];
        LootBag* bag = PickBag(placement, options);
        if (!bag)
            continue;
        std::erase(options, bag);
        m_bagChoices[place] = bag;
        bag->GetObject()->SetParent(&placement, engine::Keep::Local);
        // Clears the offset but keeps the bag's own scale.
        bag->Transform().SetLocal({}, {}, bag->Transform().LocalScale());
        bag->GetObject()->SetActive(true);
    }
}

/// By chance; any of them where the place refuses all.
LootBag* LootBags3D::PickBag(const SceneObject& placement, const Bags& options)
{
    const auto* rule = placement.GetComponent<LootBagNotAllowed>();
    Bags allowed = options;
    if (rule)
        std::erase_if(allowed, [rule](const auto& bag) {
            // Rules name templates but the bags are copies, so Crate(Clone) is compared as Crate.
            // A name without the mark is kept whole, as find then gives npos.
            const std::string& name = bag->Name();
            return rule->Refuses(std::string_view(name).substr(0, name.find(CopyMark)));
        });
    return ListUtils::RandomItem(allowed.empty() ? options : allowed).get();
}

LootBag* LootBags3D::GetBag(int index) const
{
    return index >= 0 && index < std::ssize(m_bagChoices) ? m_bagChoices[static_cast<size_t>(index)].get() : nullptr;
}

void LootBags3D::OnBagSelected(int index)
{
    // Only the slot is emptied; the bag itself lives in m_lootBags until the next Init.
    if (GetBag(index))
        m_bagChoices[static_cast<size_t>(index)] = nullptr;
}
