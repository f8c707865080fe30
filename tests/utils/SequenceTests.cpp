/*
 * Tests lazy sequences chained with | and the queries that walk them. Building a chain touches no
 * item; ToList, Count, First and the like pull the items through it, and a new walk starts at the
 * source again. A named list is referred to, while an unnamed one is kept inside the sequence.
 * Counters captured by reference record how often a source or a condition is asked, which pins the
 * laziness as well as the results.
 */
#include "utils/collections/Sequences.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

using namespace ExtensionMethods;

namespace
{

using Numbers = std::vector<int>;
using Texts = std::vector<std::string>;

/// A source that tells how far it was walked.
auto Watched(const Numbers& numbers, int& steps)
{
    // The sequence refers to the list and the counter, so both must outlive it.
    return numbers | Select([&steps](int number) {
               ++steps;
               return number;
           });
}

bool IsOdd(int number)
{
    // Comparing with 1 would miss negative odd numbers, since -3 % 2 is -1.
    return number % 2 != 0;
}

// The virtual destructor makes the type polymorphic, which dynamic_cast needs to tell a Dog from a
// Cat behind an Animal pointer.
struct Animal
{
    virtual ~Animal() = default;
    std::string name;
    Texts tricks;
};
struct Dog : Animal
{};
struct Cat : Animal
{};

TEST(Sequences, KeepWhatTheyPromise)
{
    const Numbers numbers{1, 5, 2, 7, 2};
    const Numbers two{2};
    const Numbers empty;

    EXPECT_EQ(ToList(numbers | Where(IsOdd)), (Numbers{1, 5, 7}));
    EXPECT_EQ(ToList(numbers | Select([](int n) { return std::to_string(n); })), (Texts{"1", "5", "2", "7", "2"}));
    EXPECT_EQ(ToList(numbers | Skip(3)), (Numbers{7, 2}));
    // Negative counts act like 0: Skip lets everything through, Take nothing.
    EXPECT_EQ(ToList(numbers | Skip(-3)), numbers);
    EXPECT_EQ(ToList(numbers | Skip(9)), empty);
    EXPECT_EQ(ToList(numbers | Take(2)), (Numbers{1, 5}));
    EXPECT_EQ(ToList(numbers | Take(-1)), empty);
    // The condition counts only until it first fails, so the 2s behind the 5 stay although they
    // are below 3.
    EXPECT_EQ(ToList(numbers | SkipWhile([](int n) { return n < 3; })), (Numbers{5, 2, 7, 2}));
    EXPECT_EQ(ToList(two | Concat(numbers)), (Numbers{2, 1, 5, 2, 7, 2}));
    EXPECT_EQ(ToList(empty | Concat(two)), two);
    // Repeated items are kept: both 1s remain, where a set difference would leave one.
    EXPECT_EQ(ToList(Numbers{1, 1, 2, 3} | Except(two)), (Numbers{1, 1, 3}));
    // 5 < 7 drops the 7, while the 5 stays because neither 5 < 5 nor 7 < 5 holds.
    EXPECT_EQ(ToList(numbers | Except(Numbers{5, 7}, std::less<>())), (Numbers{1, 5, 2, 2}))
        << "the excluded number comes first in the comparison";
}

TEST(Sequences, WaitUntilTheyAreWalked)
{
    Numbers numbers{1, 2, 3};
    int steps = 0;
    const auto odd = Watched(numbers, steps) | Where(IsOdd);
    EXPECT_EQ(steps, 0);

    // Appending may move the vector's storage, so the sequence must hold on to the list and not to
    // iterators into it.
    numbers.push_back(5);
    EXPECT_EQ(ToList(odd), (Numbers{1, 3, 5}));
    EXPECT_EQ(steps, 4);
    EXPECT_EQ(Count(odd), 3) << "a second walk starts anew";
    EXPECT_EQ(steps, 8);
}

TEST(Sequences, AskTheSourceForNoMoreThanNeeded)
{
    const Numbers numbers{1, 2, 3};
    int steps = 0;
    const auto firstTwo = Watched(numbers, steps) | Take(2);
    EXPECT_EQ(ToList(firstTwo), (Numbers{1, 2}));
    // Having delivered its second item, Take must not step the source on to the third.
    EXPECT_EQ(steps, 2);
    EXPECT_EQ(ToList(firstTwo), (Numbers{1, 2})) << "the count starts anew as well";

    steps = 0;
    EXPECT_TRUE(Any(Watched(numbers, steps)));
    EXPECT_EQ(steps, 1);
    EXPECT_FALSE(Any(Watched(numbers, steps) | Take(0)));
    EXPECT_EQ(steps, 1);

    int asked = 0;
    const auto few = [&asked](int number) {
        ++asked;
        return number < 2;
    };
    EXPECT_EQ(Count(numbers | SkipWhile(few)), 2);
    EXPECT_EQ(asked, 2) << "once an element came through, no further one is tested";
}

TEST(Sequences, CompareWithEveryExcludedItemAnew)
{
    const Numbers numbers{1, 2, 3};
    int walked = 0, compared = 0;
    const auto excluded = Watched(numbers, walked) | Take(2);
    const auto never = [&compared](int, int) {
        ++compared;
        return false;
    };
    EXPECT_EQ(Count(numbers | Except(excluded, never)), 3);
    // Three numbers times two excluded items make six comparisons and six steps, as the excluded
    // items are not stored between numbers. An empty source adds none.
    EXPECT_EQ(compared, 6);
    EXPECT_EQ(Count(Numbers() | Except(excluded, never)), 0);
    EXPECT_EQ(walked, 6);
}

TEST(Sequences, ReferToTheItemsOfAList)
{
    std::vector<Animal> animals(2);
    for (Animal& animal : animals | Skip(1))
        animal.name = "Rex";
    EXPECT_EQ(animals[1].name, "Rex");
    // Equal addresses show that the function gets the list's own item and not a copy.
    EXPECT_EQ(&First(animals | Select([](Animal& animal) { return &animal; }))->name, &animals[0].name);
    // An unnamed list lives as long as the sequence, and so do copies of its items' parts.
    EXPECT_EQ(ToList(std::vector<Animal>(animals) | Select(&Animal::name) | Where(&std::string::size)), (Texts{"Rex"}));
}

TEST(Sequences, FlattenLists)
{
    std::vector<Animal> animals(3);
    animals[0].tricks = {"sit", "roll"};
    animals[2].tricks = {"bark"};
    EXPECT_EQ(ToList(animals | SelectMany(&Animal::tricks)), (Texts{"sit", "roll", "bark"}));
    // The parentheses matter: Numbers(2, 2) is two 2s. Each list is a temporary and has to survive
    // while its items are walked.
    EXPECT_EQ(ToList(Numbers{2, 0, 1} | SelectMany([](int count) { return Numbers(size_t(count), count); })),
              (Numbers{2, 2, 1}));
    // The parameter must be a reference, since the returned sequence refers to the animal's tricks
    // and a copy would be gone before the walk.
    const auto firstOfEach = [](const Animal& animal) { return animal.tricks | Take(1); };
    EXPECT_EQ(ToList(animals | SelectMany(firstOfEach)), (Texts{"sit", "bark"}));
}

TEST(Sequences, ReadObjectsAsWhatTheyAre)
{
    Dog dog;
    Cat cat;
    const std::vector<Animal*> animals{&dog, nullptr, &cat};
    EXPECT_EQ(ToList(animals | OfType<Cat*>()), std::vector<Cat*>{&cat});

    // Casting happens item by item: null passes, and the cat throws only when a walk reaches it,
    // which Take(2) prevents.
    const auto dogs = animals | Cast<Dog*>();
    EXPECT_EQ(ToList(dogs | Take(2)), (std::vector<Dog*>{&dog, nullptr}));
    EXPECT_THROW(ToList(dogs), base::InvalidCastError);

    enum class Size
    {
        Small,
        Large,
    };
    EXPECT_EQ(ToList(Numbers{1, 0} | Cast<Size>()), (std::vector{Size::Large, Size::Small}));
}

TEST(Queries, KnowWhatNothingMeans)
{
    const Numbers none;
    const auto self = [](int n) { return n; };
    EXPECT_FALSE(Any(none));
    EXPECT_TRUE(All(none, IsOdd));
    EXPECT_EQ(Sum(none, self), 0);
    // With nothing to compare, the largest int comes back, and for Max the smallest, so a caller
    // cannot tell this from a real result.
    EXPECT_EQ(Min(none, self), 2147483647);
    EXPECT_EQ(Max(none, self), -2147483648);
    EXPECT_EQ(FirstOrDefault(none), 0);
    EXPECT_EQ(LastOrDefault(Numbers{1, 3}, [](int n) { return n > 3; }), 0);
    EXPECT_THROW(First(none), base::InvalidOperationError);
    EXPECT_THROW(Last(Numbers{2}, IsOdd), base::InvalidOperationError);
}

TEST(Queries, PickItems)
{
    const Numbers numbers{4, 1, 6, 3};
    EXPECT_EQ(First(numbers, IsOdd), 1);
    EXPECT_EQ(Last(numbers), 3);
    EXPECT_EQ(Single(numbers, [](int n) { return n > 4; }), 6);
    EXPECT_THROW(Single(numbers, IsOdd), base::InvalidOperationError);
    // Two items match: Single throws, but this one answers with the default.
    EXPECT_EQ(SingleOrDefault(numbers, IsOdd), 0);
    EXPECT_EQ(ElementAt(numbers, 2), 6);
    EXPECT_THROW(ElementAt(numbers | Where(IsOdd), 2), base::OutOfRangeError);
    EXPECT_THROW(ElementAt(numbers, -1), base::OutOfRangeError);
    EXPECT_TRUE(Contains(numbers, 6));
    EXPECT_FALSE(Contains(numbers, 5));
    EXPECT_EQ(Count(numbers, IsOdd), 2);
    // The sum wraps around instead of reporting an overflow.
    EXPECT_EQ(Sum(Numbers{2147483647, 1}, [](int n) { return n; }), -2147483648);
}

TEST(Queries, JoinTexts)
{
    // The first item is the starting value, so there is no leading comma and a single item comes
    // back unchanged.
    const auto comma = [](const std::string& all, const std::string& next) { return all + "," + next; };
    EXPECT_EQ(Aggregate(Texts{"a", "b", "c"}, comma), "a,b,c");
    EXPECT_EQ(Aggregate(Texts{"a"}, comma), "a");
    EXPECT_EQ(Aggregate(Texts(), comma), "");
}

TEST(Queries, FindItemsByKey)
{
    const Texts texts{"one", "three"};
    const auto byLength = ToDictionary(texts, &std::string::size);
    EXPECT_EQ(byLength.At(5u), "three");
    // Both words have the length 3; a repeated key throws instead of replacing the earlier entry.
    EXPECT_THROW(ToDictionary(Texts{"one", "two"}, &std::string::size), base::DuplicateKeyError);
}

} // namespace
