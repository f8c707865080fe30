/*
 * Tests PermissionsManager on a phone and on a desktop. On the phone, a FakePhone's activity
 * answers in place of the real one, and the test itself hands in the player's decision through
 * OnPermissionsRequestReturned. On the desktop there is no bridge, and requests are granted
 * straight away.
 */
#include "engine/objects/Objects.h"
#include "platform/FakePhone.h"
#include "platform/PermissionsManager.h"
#include "support/SteppedGame.h"

#include <gmock/gmock.h>

namespace
{

using enum PermissionsManager::Permission;

class PermissionTest : public testing::Test, public SteppedGame
{
protected:
    static PermissionsManager& Make()
    {
        // The name of the object matters: the phone is told it through SetPermissionsListener, as
        // the first call below checks.
        return *engine::SceneObject::Create("Permissions")->AddComponent<PermissionsManager>();
    }
};

TEST_F(PermissionTest, APhoneIsAskedOnceAndItsAnswerCounts)
{
    FakePhone phone;
    // The Android version that the manager reads. It is raised from 28 to 29 below, from where on
    // the permissions are no longer needed.
    const auto version = std::make_shared<FakeObject>(std::map<std::string, Android::Value>{{"SDK_INT", 28}});
    phone.classes["android.os.Build$VERSION"] = version;
    phone.activity->Answer("SetPermissionsListener", {});
    phone.activity->Answer("RequestPermissions", {});
    phone.activity->Answer("ShouldShowRequestPermissionRationale", false);
    phone.activity->methods["IsPermissionAllowed"] = [](const Android::Arguments& name) {
        return name.at(0).As<std::string>() == "android.permission.READ_EXTERNAL_STORAGE";
    };
    PermissionsManager& permissions = Make();
    EXPECT_EQ(phone.activity->calls.at(0), (FakeObject::Call{"SetPermissionsListener", {"Permissions"}}));
    EXPECT_TRUE(permissions.IsPermissionAllowed({READ_EXTERNAL_STORAGE}));
    // One that is refused is enough to refuse the whole list.
    EXPECT_FALSE(permissions.IsPermissionAllowed({READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE}));
    EXPECT_FALSE(permissions.ShouldShowRequestPermissionRationale({WRITE_EXTERNAL_STORAGE}));
    EXPECT_TRUE(permissions.NeedsPermissions());
    version->fields["SDK_INT"] = 29;
    EXPECT_FALSE(permissions.NeedsPermissions());

    std::vector<bool> answers;
    // The leading space and the capital are part of the test: the answer counts as a yes all the
    // same.
    for (const char* result : {" True", "false"})
    {
        // Answers are noted in a list and not in a flag, so a callback that ran twice would show
        // as an extra entry.
        permissions.RequestPermissions([&](bool allowed) { answers.push_back(allowed); }, {WRITE_EXTERNAL_STORAGE});
        permissions.OnPermissionsRequestReturned(result);
        permissions.OnPermissionsRequestReturned("true"); // nobody waits any more
    }
    EXPECT_THAT(answers, testing::ElementsAre(true, false));
}

TEST_F(PermissionTest, ADesktopAllowsEverything)
{
    PermissionsManager& permissions = Make();
    bool isAllowed = false;
    // The callback has run by the time the call returns, so the next line can read the answer
    // without a step between.
    permissions.RequestPermissions([&](bool allowed) { isAllowed = allowed; }, {WRITE_EXTERNAL_STORAGE});
    EXPECT_TRUE(isAllowed && permissions.IsPermissionAllowed({WRITE_EXTERNAL_STORAGE}));
    EXPECT_FALSE(permissions.NeedsPermissions());
    // Nothing to compare here: the call has to get through without a phone.
    permissions.SendUserToSettings();
}

} // namespace
