/*
 * Carries out the commands of a developers' menu: they change what the player owns, the stored
 * save and its cloud copy, and how the game runs, mostly by handing the work to the manager in
 * charge. Several commands change a state and then call a Refresh or Populate method, which reads
 * that state back and writes it to a label. Enabling the screen starts a routine that waits for a
 * signed-in user, while the mouse texts are renewed on every update. Edits to the profile are
 * collected first and flushed once at the end where a method flushes them.
 */
#include "devtools/menu/MenuDebugScreen.h"

#include "companions/CompanionQueries.h"
#include "content/weapons/WeaponDefinition.h"
#include "core/device/NetworkState.h"
#include "core/log/Log2.h"
#include "core/storage/DebugJournal.h"
#include "core/storage/KeyValueStorage.h"
#include "devtools/menu/DebugTexts.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "online/CloudSaveManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/orbalt/tasks/UserLoginTaskMachineFactory.h"
#include "online/promotion/CrossPromo.h"
#include "platform/NotificationsManager.h"
#include "platform/SocialManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileEditingDebug.h"
#include "profile/SpecialAmmoHelpers.h"
#include "profile/money/CurrencyHandler.h"
#include "text/Localisation.h"
#include "tutorial/NUFManager.h"
#include "ui/OnScreen.h"
#include "ui/UIManager.h"
#include "ui/widgets/Breadcrumbs.h"
#include "weapons/WeaponQueries.h"

using Brenzo::Core::NetworkState;
using Brenzo::Core::Storage::DebugJournal;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Orbalt::Services::PrivateUserStateService;

namespace
{

/// A version of the save that no device has.
constexpr const char* ForeignVersion = "c01df0071e5c01df0071e5c01df0071e";
// SetOrbaltID sleeps this long after a look that found no user, so a slow sign-in costs one cheap
// check per second instead of one per frame.
constexpr float PatienceWithTheBackend = 1.0f; // seconds between two looks

// Fetched anew on each call instead of being kept. The game context and its quality manager must
// already exist, as neither is checked here.
DeviceQuality& Quality()
{
    return GameContext::Instance()->DeviceQualityManager->DeviceQuality();
}

} // namespace

// Ties members to the names under which they are looked up. The compiler checks the member
// pointers but not the strings, so a renamed member needs its string kept in step with whatever
// uses it. IncrementSpecialAmmo is left out, being reached through PlusSpecialAmmo and
// MinusSpecialAmmo, and so is the chosen weapon class, which starts at NONE and lives only as long
// as the object.
void MenuDebugScreen::Describe(engine::TypeBuilder<MenuDebugScreen>& type)
{
    using Self = MenuDebugScreen;
    type.Field("m_specialAmmoWeaponClassButtonText", &Self::m_specialAmmoWeaponClassButtonText)
        .Field("m_orbaltInfo", &Self::m_orbaltInfo)
        .Field("m_qualityText", &Self::m_qualityText)
        .Field("m_unreliableServerTimeText", &Self::m_unreliableServerTimeText)
        .Field("m_languageButtonText", &Self::m_languageButtonText)
        .Field("m_notificationLinkText", &Self::m_notificationLinkText)
        .Field("m_compactText", &Self::m_compactText)
        .Field("m_soakToText", &Self::m_soakToText)
        .Field("m_soakFromText", &Self::m_soakFromText)
        .Field("m_soakEnabledText", &Self::m_soakEnabledText)
        .Field("m_soakHasResults", &Self::m_soakHasResults)
        .Field("m_clearSoakButton", &Self::m_clearSoakButton)
        .Field("m_hasSafeArea", &Self::m_hasSafeArea)
        .Field("m_hasMouseText", &Self::m_hasMouseText)
        .Field("m_mousePos", &Self::m_mousePos)
        .Field("m_skinsInfo", &Self::m_skinsInfo)
        .Method("AddPremiumCurrency", &Self::AddPremiumCurrency)
        .Method("DebugIncrementAllWeaponLevels", &Self::DebugIncrementAllWeaponLevels)
        .Method("DebugIncrementAllCompanionLevels", &Self::DebugIncrementAllCompanionLevels)
        .Method("DebugSetAllCompanionsReadyToAdopt", &Self::DebugSetAllCompanionsReadyToAdopt)
        .Method("DebugSetAllWeaponsReadyToBuild", &Self::DebugSetAllWeaponsReadyToBuild)
        .Method("UnlockEverything", &Self::UnlockEverything)
        .Method("CycleSpecialAmmoWeaponClass", &Self::CycleSpecialAmmoWeaponClass)
        .Method("PlusSpecialAmmo", &Self::PlusSpecialAmmo)
        .Method("MinusSpecialAmmo", &Self::MinusSpecialAmmo)
        .Method("OnUnlockAllSkinsClicked", &Self::OnUnlockAllSkinsClicked)
        .Method("OnRemoveAllSkinsClicked", &Self::OnRemoveAllSkinsClicked)
        .Method("UpdateSkinsInfoPanel", &Self::UpdateSkinsInfoPanel)
        .Method("OnAchievementsClick", &Self::OnAchievementsClick)
        .Method("OnIncrementAchievementClicked", &Self::OnIncrementAchievementClicked)
        .Method("LaunchRateGamePopup", &Self::LaunchRateGamePopup)
        .Method("ClearKVS", &Self::ClearKVS)
        .Method("ClearTutorialManagerCache", &Self::ClearTutorialManagerCache)
        .Method("ClearCloudProfile", &Self::ClearCloudProfile)
        .Method("GeneratePrivateCloudSave", &Self::GeneratePrivateCloudSave)
        .Method("GenerateProfileConflict", &Self::GenerateProfileConflict)
        .Method("SignInAgain", &Self::SignInAgain)
        .Method("ShowPromotion", &Self::ShowPromotion)
        .Method("ClickCompact", &Self::ClickCompact)
        .Method("PopulateCompact", &Self::PopulateCompact)
        .Method("CycleQualitySettingUp", &Self::CycleQualitySettingUp)
        .Method("CycleQualitySettingDown", &Self::CycleQualitySettingDown)
        .Method("RefreshQualityButton", &Self::RefreshQualityButton)
        .Method("ToggleUnreliableServerTime", &Self::ToggleUnreliableServerTime)
        .Method("RefreshUnreliableServerTime", &Self::RefreshUnreliableServerTime)
        .Method("CycleLanguage", &Self::CycleLanguage)
        .Method("RefreshLanguageButton", &Self::RefreshLanguageButton)
        .Method("PopulateNotificationLinkText", &Self::PopulateNotificationLinkText)
        .Method("ShowDebugLoggingScreen", &Self::ShowDebugLoggingScreen)
        .Method("PopulateSoak", &Self::PopulateSoak)
        .Method("SoakToChanged", &Self::SoakToChanged)
        .Method("SoakToEdited", &Self::SoakToEdited)
        .Method("SoakFromChanged", &Self::SoakFromChanged)
        .Method("SoakFromEdited", &Self::SoakFromEdited)
        .Method("ToggleDoSoak", &Self::ToggleDoSoak)
        .Method("SendResults", &Self::SendResults)
        .Method("SoakOnClearClicked", &Self::SoakOnClearClicked)
        .Method("ShowServerTimes", &Self::ShowServerTimes)
        .Method("ToggleSendingReceipts", &Self::ToggleSendingReceipts)
        .Method("OnTestNotificationsClicked", &Self::OnTestNotificationsClicked)
        .Method("SetSkinGoalsToAlmostComplete", &Self::SetSkinGoalsToAlmostComplete)
        .Method("ShowDebugPricingText", &Self::ShowDebugPricingText)
        .Method("OnABClicked", &Self::OnABClicked)
        .Method("RefreshABTest", &Self::RefreshABTest)
        .Method("ToggleDebugUI", &Self::ToggleDebugUI)
        .Method("ToggleStaticBackgroundRenderState", &Self::ToggleStaticBackgroundRenderState)
        .Method("RefreshStaticBackgroundRenderState", &Self::RefreshStaticBackgroundRenderState)
        .Method("AddServerTimeOffset", &Self::AddServerTimeOffset)
        .Method("SetServerTimeOffset", &Self::SetServerTimeOffset)
        .Method("ShowServerTimeDebugOffset", &Self::ShowServerTimeDebugOffset);
}

// Lets the base screen enter first. The safe area is written once here, unlike the mouse texts,
// which OnUpdate keeps current.
void MenuDebugScreen::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    DebugTexts::Show(m_hasSafeArea, StringUtils::Format("Has Safe Area: {0}", Utils::HasSafeArea()));
    engine::Log::Plain(StringUtils::Format("Entered debug screen at {0} x {1}for QualityLevel {2}",
                                           engine::Screen::Width(), engine::Screen::Height(),
                                           base::EnumToText(Quality().CurrentQualitySetting())));
}

/// One page back, and from the first to the hub.
void MenuDebugScreen::OnBackButtonHit()
{
    // The current page has to be read before GoBack, because the comparison below needs the page
    // from before the step.
    BreadcrumbManager* pages = BreadcrumbManager::Instance();
    const engine::SceneObject* page = pages ? pages->CurrentPage() : nullptr;
    if (pages)
        pages->GoBack();
    // GoBack's effect is judged by its outcome: if the page is the same as before, there was
    // nothing to go back to and the screen itself is left. Without a breadcrumb manager the screen
    // is left at once, and the null test comes first so that the comparison never touches a
    // missing manager.
    if (!pages || page == pages->CurrentPage())
        Trigger("ContinueOnClick");
}

// OnDisable stops all routines, so each enabling starts the wait afresh, and the text begins at
// "Offline" again until a user is found.
void MenuDebugScreen::OnEnable()
{
    StartRoutine(SetOrbaltID());
}

void MenuDebugScreen::OnUpdate()
{
    const engine::Vector3 mouse(engine::Input::MousePosition());
    DebugTexts::Show(m_mousePos, "Mouse Position: " + DebugTexts::Of(mouse));
    // Presence is inferred from the position: exactly zero on all axes reads as no mouse, anything
    // else as one.
    DebugTexts::Show(m_hasMouseText, StringUtils::Format("Mouse Present: {0}", mouse != engine::Vector3::Zero()));
}

// Polls until ShowOrbaltUser succeeds, then ends. The text is therefore a snapshot from that
// moment; a later change of user or network state shows only after the screen has been disabled
// and enabled again.
engine::Routine MenuDebugScreen::SetOrbaltID()
{
    // ShowOrbaltUser writes to this label without a test of its own, so the routine must not go on
    // without it.
    if (!m_orbaltInfo)
        co_return;
    m_orbaltInfo->SetText("Offline");
    while (!ShowOrbaltUser())
        co_await engine::Seconds(PatienceWithTheBackend);
}

/// False while nobody has signed in.
bool MenuDebugScreen::ShowOrbaltUser() const
{
    // The manager, its readiness and the user are tested in this order, as each test relies on the
    // one before. Any of them failing means "not yet", and the caller tries again.
    const auto online = GameContext::Instance()->OnlineServiceManager;
    if (!online || !online->Ready() || !online->User())
        return false;
    const Brenzo::Orbalt::User& user = *online->User();
    m_orbaltInfo->SetText(StringUtils::Format("OBX ID: {0}\nAlias: {1}\nServer: {2}\n{3}", user.OrbaltID, user.Alias,
                                              online->OrbaltServer()->GetServerURL(),
                                              base::EnumToText(NetworkState::CurrentState())));
    return true;
}

// What the player has

void MenuDebugScreen::AddPremiumCurrency(int amount)
{
    // Booked under the Debug context, the same one that IncrementSpecialAmmo uses.
    m_currencyHandler->Increment(CurrencyType::Premium, amount, IncrementContext::Debug, true);
}

// Raises the weapons that can be equipped and leaves the others alone. The profile is flushed once
// after the loop, not once per weapon.
void MenuDebugScreen::DebugIncrementAllWeaponLevels(int increment)
{
    for (const auto& weapon : Utils::GetWeaponList({.equippableOnly = true}))
        Utils::DebugIncrementWeaponLevel(*weapon, increment, *m_playerProfile);
    m_playerProfile->Flush();
}

// Works like its counterpart for weapons, but over the whole companion list, without a filter.
void MenuDebugScreen::DebugIncrementAllCompanionLevels(int increment)
{
    for (const auto& companion : Utils::GetCompanionList())
        Utils::DebugIncrementCompanionLevel(*companion, increment, *m_playerProfile);
    m_playerProfile->Flush();
}

// The edit is made by ProfileEditingDebug, which is not handed the profile; the flush afterwards
// goes through this screen's own reference to it.
void MenuDebugScreen::DebugSetAllCompanionsReadyToAdopt()
{
    engine::Log::Plain("Setting all companions as ready to adopt.");
    ProfileEditingDebug::SetAllCompanionsReadyToAdopt();
    m_playerProfile->Flush();
}

void MenuDebugScreen::DebugSetAllWeaponsReadyToBuild()
{
    engine::Log::Plain("Setting all weapons ready to build.");
    ProfileEditingDebug::SetAllWeaponsReadyToBuild();
}

void MenuDebugScreen::UnlockEverything()
{
    ProfileEditingDebug::UnlockEverything();
    m_playerProfile->Flush();
}

// Steps to the next class and from the last one, WRAITHBANE, back to NONE, which stands for all
// classes. The step adds one to the enum's number, so the classes must be numbered without gaps
// and WRAITHBANE must stay the highest; a class added after it would never be reached.
void MenuDebugScreen::CycleSpecialAmmoWeaponClass()
{
    // A reference, so the assignment below changes the member that IncrementSpecialAmmo reads
    // later.
    WeaponClass& chosen = m_currentSpecialAmmoWeaponClass;
    chosen =
        chosen >= WeaponClass::WRAITHBANE ? WeaponClass::NONE : static_cast<WeaponClass>(static_cast<int>(chosen) + 1);
    DebugTexts::Show(m_specialAmmoWeaponClassButtonText,
                     chosen == WeaponClass::NONE ? "All\nClasses" : base::EnumToText(chosen));
}

// Turns the choice into an inclusive range of classes. With NONE it runs from ASSAULT_RIFLE to
// WRAITHBANE; with one class chosen, first equals last and the loop runs once.
// MinusSpecialAmmo(2), for example, adds -1 to ammo type 2 of each class in the range. The index
// is cast to AmmoType unchecked, so the caller must pass a valid one.
void MenuDebugScreen::IncrementSpecialAmmo(int ammoIndex, int increment)
{
    const WeaponClass chosen = m_currentSpecialAmmoWeaponClass;
    const bool all = chosen == WeaponClass::NONE;
    const int first = static_cast<int>(all ? WeaponClass::ASSAULT_RIFLE : chosen);
    const int last = static_cast<int>(all ? WeaponClass::WRAITHBANE : chosen);
    for (int weaponClass = first; weaponClass <= last; ++weaponClass)
        SpecialAmmoHelpers::IncrementAmmoCount(static_cast<WeaponClass>(weaponClass), static_cast<AmmoType>(ammoIndex),
                                               increment, IncrementContext::Debug);
    m_playerProfile->Flush();
}

void MenuDebugScreen::OnAchievementsClick()
{
    GameContext::Instance()->SocialManager->ShowAchievements();
}

void MenuDebugScreen::OnIncrementAchievementClicked()
{
    engine::Log::Plain("OnIncrementAchievementClicked: Incremented achievements to 99%");
    // The achievements may be absent, in which case nothing is set.
    if (const auto* achievements = GameContext::Instance()->SocialManager->Achievements())
        achievements->DebugSetAchievementsAlmostComplete();
}

void MenuDebugScreen::LaunchRateGamePopup()
{
    // Exists is asked before Instance is used. Without a context or a UI manager the request is
    // dropped silently.
    if (GameContext::Exists() && GameContext::Instance()->UIManager)
        Trigger("LaunchRateGamePopup");
}

// The save, here and in the cloud

void MenuDebugScreen::ClearKVS()
{
    // The order matters: flushing after the clearing is what carries the emptied state through.
    KeyValueStorage::Clear();
    KeyValueStorage::Flush();
}

void MenuDebugScreen::ClearTutorialManagerCache()
{
    NUFManager::ClearTutorialManagerCache();
}

// Clears by saving an empty profile over the cloud copy, not by deleting it. Nothing in this
// method touches the local profile.
void MenuDebugScreen::ClearCloudProfile()
{
    CloudSaveManager::Instance()->SaveEmptyProfile();
}

// Builds the save and only logs it; nothing is sent from here. The number of entries goes out as a
// line of its own, and the contents follow as a single message, so that other log lines cannot
// fall between the entries.
void MenuDebugScreen::GeneratePrivateCloudSave()
{
    const Brenzo::Core::JsonMap save = CloudSaveHelper::GeneratePrivateCloudSave();
    engine::Log::Plain(StringUtils::Format("Cloud save generated with {0} entries", save.size()));
    std::string text = "[CloudSave] Private cloud save:";
    // Each entry takes one line, as key, colon, tab and value. An empty save leaves the heading
    // alone.
    for (const auto& [key, value] : save)
        text += StringUtils::Format("\n{0}:\t{1}", key, value.ToString());
    Log2::Log(LogLevel::Info, Log2::Core, text);
}

void MenuDebugScreen::GenerateProfileConflict()
{
    // The service may be missing, and then nothing happens. The online manager itself must exist,
    // as it is not tested here.
    if (auto* saves = GameContext::Instance()->OnlineServiceManager->GetService<PrivateUserStateService>())
        saves->GenerateProfileConflict(ForeignVersion);
}

// Needs a user who is already signed in, since that user is handed to the login task; otherwise it
// logs a line and leaves. The outcome arrives through the callback and is only logged. The
// callback captures nothing, so it stays valid even if this screen is gone by then.
void MenuDebugScreen::SignInAgain()
{
    using namespace Brenzo::Orbalt::Tasks;
    const auto online = GameContext::Instance()->OnlineServiceManager;
    if (!online || !online->User())
        return engine::Log::Plain("Nobody is signed in");
    UserLoginTaskMachineFactory::CreateAutoLogin()->Begin(
        [](const ServerTaskMachine& conversation) {
            const bool isIn = conversation.TaskResult == ServerTaskMachine::Result::Success;
            engine::Log::Plain(isIn ? "Signed in again" : "Signing in again failed");
        },
        {online->User(), {}, {}});
}

void MenuDebugScreen::ShowPromotion()
{
    // The routine belongs to this screen, so disabling the screen before the wait is over also
    // ends the request.
    StartRoutine(AskForPromotion());
}

// Starts the promotion if it exists and is not ready yet, waits a frame, then resumes it. Without
// a CrossPromo both steps are skipped. It is static and uses nothing of the screen.
engine::Routine MenuDebugScreen::AskForPromotion()
{
    using Brenzo::Core::CrossPromo;
    if (CrossPromo::Exists() && !CrossPromo::Instance()->Ready())
        CrossPromo::Instance()->Start();
    const engine::Ref<CrossPromo> promotion = CrossPromo::Instance();
    co_await engine::NextFrame(); // it begins by waiting
    if (promotion)
        promotion->Resume();
}

void MenuDebugScreen::ClickCompact()
{
    // The flag is static in the journal, so the choice outlasts this screen and holds for the rest
    // of the run unless it is changed again.
    DebugJournal::CompactOnPause = !DebugJournal::CompactOnPause;
    PopulateCompact();
}

void MenuDebugScreen::PopulateCompact()
{
    DebugTexts::Show(m_compactText,
                     DebugJournal::CompactOnPause ? "Compact Pause True (default)" : "Compact Pause False (testmode)");
}

// How the game runs

void MenuDebugScreen::CycleQualitySettingUp()
{
    // The label is written from the setting read back afterwards, so it stays true even if the
    // step changed nothing.
    Quality().IncrementQualityLevel();
    RefreshQualityButton();
}

void MenuDebugScreen::CycleQualitySettingDown()
{
    Quality().DecrementQualityLevel();
    RefreshQualityButton();
}

void MenuDebugScreen::RefreshQualityButton()
{
    DebugTexts::Show(m_qualityText, "Quality:\n" + base::EnumToText(Quality().CurrentQualitySetting()));
}

void MenuDebugScreen::ToggleUnreliableServerTime()
{
    // A static flag shared with whoever reads it in Utils, not a state of this screen. The label
    // is refreshed from the flag itself.
    Utils::s_debugUnreliableServerTime = !Utils::s_debugUnreliableServerTime;
    RefreshUnreliableServerTime();
}

void MenuDebugScreen::RefreshUnreliableServerTime()
{
    DebugTexts::Show(m_unreliableServerTimeText,
                     StringUtils::Format("Unreliable Server Time:\n{0}", Utils::s_debugUnreliableServerTime));
}

void MenuDebugScreen::CycleLanguage()
{
    // The language must be loaded first, because the label asks Localisation for the current one.
    Localisation::Instance()->LoadNextLanguage();
    RefreshLanguageButton();
}

void MenuDebugScreen::RefreshLanguageButton()
{
    DebugTexts::Show(m_languageButtonText, "Language:\n" + Localisation::Instance()->CurrentLanguage());
}

// Writes the count, then one link per line: two links give "2 Notification links received:" and
// two lines below it. The list is borrowed from the manager and not changed, so calling this again
// repeats the same links.
void MenuDebugScreen::PopulateNotificationLinkText()
{
    const std::vector<std::string>& links = GameContext::Instance()->NotificationsManager->NotificationLinksReceived;
    std::string text = StringUtils::Format("{0} Notification links received:", links.size());
    for (const std::string& link : links)
        text += "\n" + link;
    DebugTexts::Show(m_notificationLinkText, std::move(text));
}

void MenuDebugScreen::ShowDebugLoggingScreen()
{
    // As with the other triggers here, the string is the whole contract: it must match the name
    // that the receiving side expects.
    Trigger("LaunchDebugLogging");
}
