/*
 * Provides the asset types for the tests and Pack, which turns pairs of file name and text into
 * the bytes of a bundle. The types cover what loading has to deal with: plain values, nested
 * records, owned objects of varying type, references and bulk data. Their hooks write down when
 * they are called, so that tests can check the order. Pack registers the types itself, so they are
 * known before a bundle made by it is loaded.
 */
#pragma once

#include "engine/Probe.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Json.h"

#include <gmock/gmock.h>

namespace engine::test
{

struct Reward
{
    ENGINE_RECORD_ROOT(Reward)
    int m_amount = 1;
};

struct CoinReward : Reward
{
    ENGINE_TYPE(CoinReward, Reward)
public:
    float m_bonus = 0.5f;
};

struct Sighting
{
    ENGINE_RECORD(Sighting)
    std::string m_place;
    int m_count = 1;
    int m_loads = 0; // not described

    // Raises the counter instead of setting it, so a second call or a copied counter would show.
    void OnAfterLoad() { ++m_loads; }
};

/// A data asset with one field of each kind that matters.
class Creature : public DataAsset
{
    ENGINE_TYPE(Creature, DataAsset)

public:
    void OnBeforeSave() override { m_story += "save "; }
    void OnAfterLoad() override { m_story += "load " + std::to_string(m_sightings.size()) + " "; }
    void OnCreate() override { m_story += "create"; }
    // Goes to the shared story, because m_story ends with the object.
    void OnDestroy() override { Story().push_back(Name() + " ended"); }

    float m_speed = 2.0f;
    std::vector<Sighting> m_sightings;
    // Owned by this Creature. An element may be null or of a derived type.
    std::vector<std::unique_ptr<Reward>> m_rewards;
    Ref<Creature> m_leader;
    Ref<SceneObject> m_template;
    std::string m_story; // not described
};

/// Stands for textures, meshes and sounds.
class Noise : public BulkAsset
{
    ENGINE_TYPE_PLAIN(Noise, BulkAsset)

public:
    const std::string& Sound() const
    {
        // Reads the sound if it is not there, so the caller may have to wait for the disk.
        Need();
        return m_sound;
    }

    static inline std::function<void()> s_onRead; // on whatever thread

protected:
    void ReadBulk(std::span<const std::byte> file) override
    {
        // Called before the sound is stored, so a test can hold the read open or count it.
        if (s_onRead)
            s_onRead();
        m_sound.assign(reinterpret_cast<const char*>(file.data()), file.size());
        // Gives tests a content whose reading fails.
        if (m_sound == "broken")
            throw base::FormatError("it is broken");
    }
    void DropBulk() override { m_sound.clear(); }

private:
    std::string m_sound;
};

inline void Reward::Describe(TypeBuilder<Reward>& type)
{
    type.Field("amount", &Reward::m_amount);
}
inline void CoinReward::Describe(TypeBuilder<CoinReward>& type)
{
    type.Field("bonus", &CoinReward::m_bonus);
}
inline void Sighting::Describe(TypeBuilder<Sighting>& type)
{
    type.Field("place", &Sighting::m_place).Field("count", &Sighting::m_count);
}
// What is not listed here is neither read from JSON nor carried into a clone. The names are the
// keys in the file.
inline void Creature::Describe(TypeBuilder<Creature>& type)
{
    type.Field("speed", &Creature::m_speed)
        .Field("sightings", &Creature::m_sightings)
        .Field("rewards", &Creature::m_rewards)
        .Field("leader", &Creature::m_leader)
        .Field("template", &Creature::m_template);
}

inline void RegisterTestTypes()
{
    TypeRegistry::Add<Probe, CoinReward, Creature>();
    AssetKinds::Add("noise", Noise::StaticType());
}

/// "Wolf.asset" and its JSON, "Howl.noise" and its sound.
using Files = std::vector<std::pair<std::string, std::string>>;

inline std::vector<std::byte> Pack(std::string name, const Files& files)
{
    // Runs with each Pack, so registering the same types again must do no harm.
    RegisterTestTypes();
    BundleWriter writer(std::move(name), {"other"});
    for (const auto& [file, text] : files)
        if (file.ends_with(".noise"))
        {
            const auto bytes = std::as_bytes(std::span(text));
            writer.Add(file, {bytes.begin(), bytes.end()});
        }
        else
            writer.Add(file, ParseJson(text, ""));
    return writer.Finish();
}

} // namespace engine::test
