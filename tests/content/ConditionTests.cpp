/*
 * Checks how conditions answer: alone, inverted, combined, with a context, as options of a tree,
 * and after a journey through JSON text. Callers ask ConditionMet, which turns to the protected
 * CheckCondition and then applies m_inverse. Two small conditions defined here make visible how
 * often and with what they are asked. The tests share nothing but the type registry, to which a
 * type must be added before JSON can create it by name.
 */
#include "Make.h"
#include "content/companions/CompanionSkills.h"
#include "content/conditions/ConditionDataHelper.h"
#include "content/conditions/ConditionTree.h"
#include "content/conditions/ConditionWithContext.h"

using namespace testing;

namespace
{

// Gives a fixed answer and counts how often it is asked. The counter lies outside, so one can
// serve several members.
class CountingCondition : public Condition
{
    ENGINE_TYPE_PLAIN(CountingCondition, Condition)

public:
    explicit CountingCondition(bool isMet = false, int* asked = nullptr) : m_isMet(isMet), m_asked(asked) {}

protected:
    using Condition::CheckCondition;
    // An override hides the base's other overloads of the same name; the using declaration above
    // keeps them visible. The method is const, yet may raise the counter, which is not part of the
    // object.
    bool CheckCondition() const override
    {
        if (m_asked)
            ++*m_asked;
        return m_isMet;
    }

private:
    bool m_isMet;
    // Not owned, and null when nobody counts. It must outlive the condition.
    int* m_asked;
};

/// About a data asset with at least two skills.
class SkilledCondition : public ConditionWithContext<CompanionSkills>
{
    ENGINE_TYPE_PLAIN(SkilledCondition, ConditionWithContext<CompanionSkills>)

protected:
    // Takes a reference, so a missing context has to be dealt with before the call gets here.
    bool CheckCondition(CompanionSkills& skills) const override { return skills.m_skills.size() > 1; }
};

// Has the same data under a type of its own, to show that even a derived type is refused.
class OtherSkills : public CompanionSkills
{
    ENGINE_TYPE_PLAIN(OtherSkills, CompanionSkills)
};

TEST(Condition, ThatTestsNothingIsMetEitherWayRound)
{
    Condition condition;
    EXPECT_TRUE(condition.ConditionMet());
    // A plain condition has nothing to invert. An empty And is different: it is met, but inverted
    // it is not.
    condition.m_inverse = true;
    EXPECT_TRUE(condition.ConditionMet());
}

TEST(Condition, IsShownToAuthorsAsWords)
{
    for (const auto& [name, words] :
         std::map<std::string, std::string>{{"AppVersionCondition", "App Version"},
                                            {"NufStepCompleteCondition", "Nuf Step Complete"},
                                            {"Condition", "Condition"}})
    {
        std::string formatted = name;
        // Changes the string in place: the ending "Condition" goes and the words are parted. A
        // name that is nothing but "Condition" stays whole.
        Condition::FormatComponentName(formatted);
        EXPECT_EQ(formatted, words);
    }
}

TEST(MultipleConditions, AskEveryMember)
{
    using Compare = MultipleConditions::Compare;
    // Without members, And is met and Or is not.
    struct Case
    {
        Compare compare;
        std::vector<bool> members;
        bool isMet;
    };
    for (const Case& test : {Case{Compare::And, {}, true}, Case{Compare::Or, {}, false},
                             Case{Compare::And, {true, false, true}, false}, Case{Compare::And, {true, true}, true},
                             Case{Compare::Or, {true, false, false}, true}, Case{Compare::Or, {false}, false}})
    {
        int asked = 0;
        MultipleConditions conditions;
        conditions.m_compare = test.compare;
        for (const bool member : test.members)
            conditions.m_conditions.push_back(std::make_shared<CountingCondition>(member, &asked));
        EXPECT_EQ(conditions.ConditionMet(), test.isMet) << test.members.size();
        // Nothing is cut short: {true, false, true} under And is settled by the second member, but
        // all 3 are asked. This check has to come before the inverted call, which asks them again.
        EXPECT_EQ(asked, test.members.size());
        conditions.m_inverse = true;
        EXPECT_EQ(conditions.ConditionMet(), !test.isMet);
    }
}

TEST(ConditionWithContext, WantsExactlyItsKind)
{
    // Both have two skills, so a different answer can come only from the type.
    const auto skills = Make<CompanionSkills>(R"({"m_skills": [{}, {}]})");
    const auto others = Make<OtherSkills>(R"({"m_skills": [{}, {}]})");
    SkilledCondition condition;
    EXPECT_TRUE(condition.ConditionMet(skills.get()));
    EXPECT_FALSE(condition.ConditionMet(others.get()));
    EXPECT_FALSE(condition.ConditionMet());
    // The inversion also covers a missing context, so the plain "no" becomes "yes".
    condition.m_inverse = true;
    EXPECT_TRUE(condition.ConditionMet());

    condition.m_inverse = false;
    // The condition's own context replaces the one passed in, so "others", refused above, now
    // passes.
    condition.m_optionalContext = skills.get();
    EXPECT_TRUE(condition.ConditionMet(others.get())) << "what content names wins";
}

TEST(GenericIntCompareConditions, CompareWithNothingAsWithZero)
{
    const auto atLeast30 = engine::FromJson<GenericIntCompareConditions>(
        R"({"m_compare": {"m_target": 30, "m_compare": "GreaterEquals"}})");
    EXPECT_TRUE(atLeast30.ConditionMet(30));
    EXPECT_FALSE(atLeast30.ConditionMet(29));
    // No value counts as 0, and 0 is less than 30.
    EXPECT_FALSE(atLeast30.ConditionMet());

    // A comparison that is not known gives false instead of an error.
    ComparableCondition unknown{.m_compare = static_cast<ComparableCondition::Compare>(7)};
    EXPECT_FALSE(unknown.EvaluateValue(0.0f));
}

TEST(ConditionTree, ChoosesTheFirstThatIsMet)
{
    // The third option inverts an empty Or and so is met by anything, which makes it the fallback.
    // The second is met by 30 and by 60, but not without a value, which counts as zero.
    const char* const content = R"({"m_options": [
        {"Condition": {"m_conditions": [{"type": "GenericIntCompareConditions", "m_compare": {"m_target": 60}}]}, "Result": 1},
        {"Condition": {"m_conditions": [{"type": "GenericIntCompareConditions", "m_inverse": true}]}, "Result": 2},
        {"Condition": {"m_compare": "Or", "m_inverse": true}, "Result": 3}]})";
    engine::TypeRegistry::Add<GenericIntCompareConditions>();
    const auto tree = engine::FromJson<ConditionTree<int>>(content);
    EXPECT_EQ(tree.Evaluate(60), 1);
    EXPECT_EQ(tree.Evaluate(30), 2);
    EXPECT_EQ(tree.Evaluate({}), 3);
    // Evaluate stops at the first match, 1 for 60, while EvaluateAll collects every option that is
    // met, in order.
    EXPECT_THAT(tree.EvaluateAll(60), ElementsAre(1, 2, 3));
    // Without options the result is the default of its type, 0 for an int.
    EXPECT_EQ(ConditionTree<int>().Evaluate(60), 0);
}

TEST(ConditionDataHelper, CarriesAConditionAsText)
{
    // CompanionSkills is registered on purpose: the refusal below then shows that it is turned
    // down for not being a condition, not for being unknown.
    engine::TypeRegistry::Add<GenericIntCompareConditions, MultipleConditions, CompanionSkills>();
    GenericIntCompareConditions condition;
    condition.m_inverse = true;
    condition.m_compare.m_target = 12;
    const std::string text = ConditionDataHelper::ToJson(condition);
    const auto read = ConditionDataHelper::FromJson(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->GetType(), condition.GetType());
    EXPECT_TRUE(read->m_inverse);
    // The cast relies on the type compared above.
    EXPECT_EQ(static_cast<const GenericIntCompareConditions&>(*read).m_compare.m_target, 12);

    // The data is JSON within a JSON string, hence the escaped quotes. The unknown member must not
    // simply be dropped: that would leave an empty And, which is met.
    const auto fromALaterVersion = ConditionDataHelper::FromJson(
        R"({"m_conditionType": "MultipleConditions", "m_conditionData": "{\"m_conditions\": [{\"type\": \"Unknown\"}]}"})");
    ASSERT_TRUE(fromALaterVersion);
    EXPECT_FALSE(fromALaterVersion->ConditionMet()) << "nobody can tell whether it holds";

    // What comes from the web makes conditions and nothing else.
    for (const char* refused :
         {R"({"m_conditionType": "CompanionSkills", "m_conditionData": "{}"})",
          R"({"m_conditionType": "Unknown", "m_conditionData": "{}"})",
          R"({"m_conditionType": "GenericIntCompareConditions", "m_conditionData": "{"})", "nonsense", "{}"})
        EXPECT_FALSE(ConditionDataHelper::FromJson(refused)) << refused;
}

} // namespace
