// Every weapon that ships, through all that a player can do to it. A new weapon is tested by lying in its folder.

#include "GoalOfKills.h"

#include "engine/assets/AssetBundle.h"
#include "engine/data/ObjectJson.h"
#include "engine/input/InputEvents.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Grade.h"
#include "engine/picture/Light.h"
#include "engine/picture/Material.h"
#include "engine/picture/Picture.h"
#include "engine/picture/SceneLook.h"
#include "engine/picture/Shader.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundSet.h"
#include "engine/time/Time.h"
#include "graphics/camera/BloomData.h"
#include "graphics/camera/BloomOptimized.h"
#include "player/dying/PlayerDeath.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerStats.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "run/ArmedRun.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponQueries.h"
#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/ammo/AmmoComponent.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <set>

namespace
{

std::vector<std::string> WeaponsThatAttack()
{
    std::vector<std::string> names;
    for (const auto& file : std::filesystem::directory_iterator(SourceRoot() / "assets/definitions/Weapons"))
        if (const std::string name = file.path().stem().stem(); !name.starts_with("Unarmed"))
            names.push_back(name);
    std::ranges::sort(names);
    return names;
}

struct Form
{
    std::string name;
    int level = 0;
    int skin = -1;
};

/// The first level, the last, and each skin that changes more than the look.
std::vector<Form> FormsOf(const WeaponDefinition& weapon)
{
    std::vector<Form> forms = {{"first level"}};
    if (weapon.NumWeaponLevels() > 1)
        forms.push_back({"last level", weapon.NumWeaponLevels() - 1});
    if (weapon.m_skinsDefinition)
        for (const WeaponSkinData& skin : weapon.m_skinsDefinition->m_skins)
            if (!skin.m_modificationElement.empty())
                forms.push_back({skin.m_name, 0, skin.m_id});
    return forms;
}

using Facts = std::set<std::string>;

Facts Without(const Facts& these, const Facts& those)
{
    Facts rest;
    std::ranges::set_difference(these, those, std::inserter(rest, rest.end()));
    return rest;
}

/// Those of weapons that would go on for ever.
void AddLoopingSounds(Facts& facts)
{
    std::vector<const engine::SceneObject*> sources = {nullptr, SteppedGame::World()->m_playerPhysics.get()};
    for (const auto* part : engine::FindComponents<WeaponComponent>(engine::Inactive::Include))
        sources.push_back(part->GetObject());
    for (const auto* sounds : engine::AssetBundle::Find("weapons")->LoadAll<engine::SoundSet>())
        for (const auto& event : sounds->GetEvents())
            if (event->Loops())
                for (const engine::SceneObject* source : sources)
                    if (engine::Sound::IsActive(event->name, source))
                        facts.insert("the sound " + event->name);
}

/// All that a weapon may change for a while, and has to give back.
Facts Surroundings()
{
    using std::to_string;
    const GameContext& game = *GameContext::Instance();
    Facts facts = {
        "time scale " + to_string(engine::Time::Scale()),
        "pitch " + to_string(game.AudioManager->GetPitch()),
        "air " + engine::ToJson(engine::Picture::Look()),
        "grade " + engine::ToJson(engine::Picture::Grade()),
        "bloom " + game.PlayerCamera->Camera()->GetComponent<BloomOptimized>()->Data()->Name(),
        "invincible " + to_string(PlayerCollisionHandler::BonusInvincible()),
        "noticed " + to_string(game.ZombieManager->CanDetectPlayer()),
        "speed " + to_string(game.PlayerMovement->SpeedOverride()),
    };
    for (const engine::Light* light : engine::Light::All())
        if (const std::string path = light->GetObject()->Path(); path.find("Tile") == path.npos) // lamps pass by
            facts.insert("light " + path + engine::ToJson(*light));
    for (const engine::Camera* camera : engine::Camera::All())
        facts.insert("camera " + camera->GetObject()->Path() + " sees " + to_string(camera->CullingMask()) + " at " +
                     to_string(camera->FieldOfView()) + (camera->TargetTexture() ? " into a texture" : ""));
    for (const auto* effect : game.PlayerCamera->Camera()->GetObject()->GetComponents<engine::Component>())
        if (effect->Enabled() && effect->GetType().Name() != "ScopeRenderingMixer") // on while the player has a sight
            facts.insert("on the camera " + effect->GetType().Name());
    AddLoopingSounds(facts);
    return facts;
}

/// What the living wear, layer by layer.
Facts ZombieMaterials()
{
    Facts facts;
    for (const GameObjectPoolReference& zombie : GameContext::Instance()->ZombieManager->Zombies())
        for (const auto* renderer : zombie.Instance()->GetComponentsInChildren<engine::SkinnedMeshRenderer>())
        {
            const auto& layers = renderer->SharedMaterials();
            for (size_t layer = 0; layer < std::max<size_t>(layers.size(), 1); ++layer)
            {
                const auto& worn =
                    layer < layers.size() && layers[layer] ? *layers[layer] : engine::Material::Default();
                facts.insert("layer " + std::to_string(layer) + " " + worn.GetShader().Name() + ", keywords " +
                             std::to_string(worn.KeywordBits()) + ", highlight " +
                             std::to_string(worn.Values().GetFloat("_HighlightStrength")));
            }
        }
    return facts;
}

/// The player runs along the first level with a plain gun in hand and the weapon on their back. The test presses keys;
/// beyond that it only puts walkers and crates in their way, and takes rounds from them to save time.
class Arsenal : public ArmedRunTest, public testing::WithParamInterface<std::string>
{
protected:
    using Key = engine::Key;
    using Condition = std::function<bool()>;

    ~Arsenal() override { engine::Log::RemoveListener(m_warningListener); }

    static const std::string& Name() { return GetParam(); }
    static std::string Plain() { return std::string(Name() == Pistol ? Shotgun : Pistol); }
    static WeaponBehaviour& Weapon() { return *Attack().SecondaryWeapon(); }
    static bool IsReady(const std::string& name) { return InHand() == name && !Attack().IsSwapping(); }
    static bool RunsDry() { return Weapon().AmmoComponent() && !Weapon().AmmoComponent()->UnlimitedAmmo(); }
    static bool Reloads() { return RunsDry() && Weapon().AmmoComponent()->ModifiedMaxStoredAmmo() > 0; }
    static bool HasAbility() { return Weapon().SecondaryFireWeaponComponent() != nullptr; }

    // The road

    static void CallWalker(float ahead, float aside = 0.0f)
    {
        ZombieSpawnData walker;
        walker.NewZombiePos = World()->m_playerPhysics->Transform().Position() + engine::Vector3(aside, 0.0f, ahead);
        walker.ZombieProx = ZombieProxy::Easy;
        walker.LyingDownChanceOverride = walker.EatingChanceOverride = 0.0f;
        Game().ZombieManager->SpawnZombie(walker);
    }
    static void CallCrowd()
    {
        for (int walker = 0; walker < 24; ++walker)
            CallWalker(40.0f + static_cast<float>(walker), walker % 2 ? 9.0f : -9.0f);
    }
    static void FindCrate()
    {
        CrateContents crate;
        crate.m_crateItem = CrateItem::AmmoLarge;
        Attack().CratePickedUp(&crate, Name(), false);
    }
    /// Plays a frame at a time until it is so. Throws when that takes longer.
    void Until(const std::string& what, float seconds, const Condition& isSo, const std::function<void()>& play = {})
    {
        for (m_frames = 0; !isSo(); ++m_frames)
        {
            if (static_cast<float>(m_frames) * 0.02f > seconds)
                throw std::runtime_error(m_step + ": waited in vain until " + what + "; in hand is " + InHand());
            if (play)
                play();
            StayOnTheRoad();
            Step();
            if (!World())
                throw std::runtime_error(m_step + ": the road ended before " + what);
        }
    }

    // The hands

    void Hold(Key key, bool down)
    {
        if (down ? m_held.insert(key).second : m_held.erase(key) > 0)
            engine::InputQueue::Add(engine::KeyEvent{key, down});
    }
    /// Whoever cannot be hurt is pushed aside by a crowd, up to a wall that kills anybody.
    void StayOnTheRoad()
    {
        const float aside = World()->m_playerPhysics->Transform().Position().x;
        Hold(Key::A, aside > 1.0f);
        Hold(Key::D, aside < -1.0f);
    }
    void Tap(Key key)
    {
        for (const bool down : {true, false})
        {
            Hold(key, down);
            Step(2);
        }
    }
    /// Leaves the finger where it is.
    void FireUntil(const std::string& what, const Condition& isSo)
    {
        Until(what, 30.0f, isSo, [this] {
            const int framesOfAPull = Weapon().FiringType() == WeaponFireType::AUTOMATIC ? 150 : 6;
            Hold(Key::Space, m_frames % framesOfAPull < framesOfAPull - 2);
            if (m_frames % 40 == 0)
                CallWalker(12.0f);
        });
    }
    /// What an ability has put into the hand cannot be put away. Else the finger leaves the trigger.
    void UseUpWhatWasBroughtOut()
    {
        const bool isOut = InHand() != Name() && !Attack().AnyNonSpecialWeaponEquipped() && !Attack().IsUnarmed();
        if (isOut && Attack().EquippedWeapon()->AmmoCount() > 1)
            Attack().EquippedWeapon()->AmmoComponent()->SetAmmoCount(1);
        Hold(Key::Space, isOut);
    }
    void Take(const std::string& name)
    {
        Until(
            name + " is in hand", 15.0f, [&] { return IsReady(name); },
            [&] {
                Hold(Key::R, m_frames % 4 == 0 && !Attack().IsSwapping());
                if (m_frames >= 10)
                    UseUpWhatWasBroughtOut();
            });
        Hold(Key::R, false);
        Hold(Key::Space, false);
    }
    void TakeItLoaded()
    {
        FindCrate();
        Take(Name());
    }

    // What the player can be in the middle of

    void BeginFiring()
    {
        const int before = m_shots;
        FireUntil("it fires", [&] { return m_shots > before; });
        Step(3);
    }
    void BeginReloading()
    {
        Weapon().AmmoComponent()->SetAmmoCount(std::min(Weapon().AmmoCount(), 1));
        FireUntil("it reloads", [] { return Weapon().Reloading(); });
        Hold(Key::Space, false);
        Wait(0.3f);
    }
    void BeginAbility()
    {
        Until(
            "the ability is there", 15.0f,
            [] { return !Weapon().Reloading() && Weapon().SecondaryFireWeaponComponent()->SecondaryFireAvailable(); },
            [this] { UseUpWhatWasBroughtOut(); });
        CallWalker(8.0f, 1.0f);
        CallWalker(20.0f);
        Tap(Key::E);
        Wait(0.2f);
    }
    struct Activity
    {
        std::string name;
        void (Arsenal::*begin)();
    };
    static std::vector<Activity> Activities()
    {
        std::vector<Activity> activities = {{"firing", &Arsenal::BeginFiring}};
        if (Reloads())
            activities.push_back({"reloading", &Arsenal::BeginReloading});
        if (HasAbility())
            activities.push_back({"the ability", &Arsenal::BeginAbility});
        return activities;
    }

    // The steps

    void Arrive()
    {
        m_dead = m_countedDead = 0;
        Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        Attack().OnBulletFiredEvent.Add(&Attack(), [this](auto&&...) { ++m_shots; });
        Game().ZombieManager->OnZombieDamaged.Add(&Attack(), [this](ZombieBehaviour&, bool dead) {
            m_kills += dead;
            m_dead += dead;
        });
        PlayerStats::ZombieKilled.Add(&Attack(), [this](int) { ++m_countedDead; });
        m_goal = GoalOfKills();
        Wait(1.5f);
    }
    void EmptyTheClipAndReload()
    {
        m_kills = 0;
        FireUntil("the clip is empty",
                  [this] { return RunsDry() ? Weapon().AmmoCount() == 0 || Weapon().Reloading() : m_frames > 150; });
        Hold(Key::Space, false);
        if (Reloads())
            Until("it is loaded", 10.0f, [] { return Weapon().AmmoCount() > 0 && !Weapon().Reloading(); });
        FireUntil("it has killed", [this] { return m_kills > 0; });
        Hold(Key::Space, false);
        EXPECT_EQ(InHand(), Name()) << m_step;
    }
    void UseTheAbility()
    {
        BeginAbility();
        Wait(1.0f);
        BeginFiring();
        Hold(Key::Space, false);
        Wait(1.0f);
    }
    void Pause()
    {
        Tap(Key::Escape);
        ASSERT_TRUE(Game().HUD->IsPaused()) << m_step;
        Hold(Key::Space, false);
        const int shots = m_shots;
        for (int frame = 0; frame < 40; ++frame, Step())
            ASSERT_EQ(engine::Time::Scale(), 0.0f) << m_step;
        EXPECT_EQ(m_shots, shots) << m_step;
        Tap(Key::Escape);
        Until("the run goes on", 15.0f, [] { return engine::Time::Scale() == 1.0f; });
    }
    void RunDry()
    {
        Weapon().AmmoComponent()->SetAmmoStored(0);
        Weapon().AmmoComponent()->SetAmmoCount(1);
        FireUntil("all is spent", [] { return Weapon().AmmoCount() == 0; });
        Hold(Key::Space, false);
        Wait(0.5f);
    }
    void Die()
    {
        Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(false);
        Until(
            "the player is dead", 30.0f, [] { return !Game().PlayerDeath->IsAlive(); },
            [this] {
                if (m_frames % 10 == 0 && m_frames % 200 < 50) // each that touches a hidden player hides them longer
                    CallWalker(1.2f);
                if (m_frames == 50) // some weapons let nobody near
                    Hold(Key::Space, false);
            });
        Hold(Key::Space, false);
        Until("the game asks", 20.0f, [] { return engine::FindComponent<RetryPopup>() != nullptr; });
    }
    void Retry()
    {
        const engine::Ref<WorldManager> lost = World();
        Click("Retry/First");
        ASSERT_TRUE(StepUntil([&] { return !lost; }));
        WaitForLevel();
        Arrive();
    }

    void ExpectAllAsBefore()
    {
        for (int wait = 0; wait < 30 && Surroundings() != m_surroundings; ++wait)
            Wait(0.5f);
        EXPECT_THAT(Without(Surroundings(), m_surroundings), testing::IsEmpty()) << "new after " << m_step;
        EXPECT_THAT(Without(m_surroundings, Surroundings()), testing::IsEmpty()) << "lost after " << m_step;
        CallCrowd(); // some have been here before
        for (int wait = 0; wait < 12 && !Without(ZombieMaterials(), m_materials).empty(); ++wait)
            Wait(0.5f);
        EXPECT_THAT(Without(ZombieMaterials(), m_materials), testing::IsEmpty()) << "after " << m_step;
        ClearTheRoad();
        EXPECT_THAT(std::exchange(m_errors, {}), testing::IsEmpty()) << "up to " << m_step;
    }

    void PlayUntilDead(const std::string& form, bool diesFiring)
    {
        const auto step = [&](const std::string& name) {
            m_step = form + ", " + name;
            TakeItLoaded();
        };
        step("a clip");
        EmptyTheClipAndReload();
        for (const Activity& activity : Activities())
        {
            step("a swap during " + activity.name);
            (this->*activity.begin)();
            Take(Plain());
            step("a pause during " + activity.name);
            (this->*activity.begin)();
            Pause();
        }
        if (HasAbility())
        {
            step("the ability");
            UseTheAbility();
        }
        if (RunsDry())
        {
            step("the last round");
            RunDry();
        }
        Take(Plain());
        ExpectAllAsBefore();
        EXPECT_EQ(m_countedDead, m_dead) << "scores and the display count each of the dead once, " << form;
        EXPECT_EQ(m_goal->Progress(), m_dead) << "and so do stars and daily goals";

        const Activity last = diesFiring ? Activities().front() : Activities().back();
        step("death during " + last.name);
        (this->*last.begin)();
        Die();
    }

    Facts m_surroundings;
    Facts m_materials;

private:
    std::string m_step;
    std::set<Key> m_held;
    int m_frames = 0; // of the present wait
    int m_shots = 0;
    int m_kills = 0;
    int m_dead = 0;
    int m_countedDead = 0; // by what tells the player of kills
    std::unique_ptr<Challenge> m_goal;
    const int m_warningListener =
        engine::Log::AddListener(engine::Log::Thread::Any, [this](const engine::LogLine& line) {
            if (line.type == engine::LogType::Warning)
                m_errors.push_back(line.text);
        });
};

} // namespace

TEST_P(Arsenal, KillsAndLeavesAllAsItWas)
{
    StartMenus();
    const WeaponDefinition& weapon = *Utils::GetWeaponDefinitionFromName(Name());
    const std::vector<Form> forms = FormsOf(weapon);
    const auto choose = [&](const Form& form) {
        Profile().SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex), form.level);
        Profile().SetValue(ProfileKeys::RunWeaponSkin(weapon.m_weaponIndex), form.skin);
    };
    choose(forms.front());
    EnterRun("Country", [] {
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), Plain());
        Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), Name());
    });
    Arrive();
    m_surroundings = Surroundings();
    CallCrowd();
    m_materials = ZombieMaterials();
    ClearTheRoad();

    for (size_t run = 0; run < forms.size(); ++run)
    {
        ASSERT_EQ(Weapon().WeaponLevel(), forms[run].level);
        PlayUntilDead(forms[run].name, run == 1);
        choose(forms[(run + 1) % forms.size()]);
        Retry();
        ExpectAllAsBefore();
    }
    EXPECT_GT(Utils::GetWeaponCurrentKills(weapon.m_weaponIndex, Profile()), 0) << "its kills count for its levels";
}

INSTANTIATE_TEST_SUITE_P(Long, Arsenal, testing::ValuesIn(WeaponsThatAttack()),
                         [](const auto& weapon) { return weapon.param; });
