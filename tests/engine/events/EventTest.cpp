/*
 * Checks the two ways to call listeners. An Event calls handlers added in code, and a BindingList
 * first calls methods found by name and then its own listeners. Listener writes each call with its
 * object's name into the story, which TakeStory hands over and empties, so the tests compare both
 * who was called and in what order. Handlers also change the list, fail or die while it is being
 * raised.
 */
#include "engine/Probe.h"

#include "engine/events/Binding.h"
#include "engine/events/Event.h"

namespace engine::test
{

class Listener : public Component
{
    ENGINE_TYPE(Listener, Component)

public:
    void First(int value) { Story().push_back(Name() + " first " + std::to_string(value)); }
    void Second(int value) { Story().push_back(Name() + " second " + std::to_string(value)); }
    void Fail(int) { throw base::InvalidOperationError("broken"); }
    void Raise(int& value) { ++value; }
    void Click() { Story().push_back(Name() + " click"); }
    void Slide(float value) { Story().push_back(Name() + " slide " + std::to_string(value)); }
};

// Names the methods that bindings can find. The others are reached through member pointers alone.
void Listener::Describe(TypeBuilder<Listener>& type)
{
    type.Method("First", &Listener::First).Method("Click", &Listener::Click).Method("Slide", &Listener::Slide);
}

class EventTest : public EngineTest
{
protected:
    static Listener* Make(const std::string& name) { return SceneObject::Create(name)->AddComponent<Listener>(); }
    Event<int> m_event;
};

TEST_F(EventTest, HandlersRunInOrderOnceForEachSubscription)
{
    Listener* a = Make("a");
    Listener* b = Make("b");
    // With nobody subscribed Raise returns false.
    EXPECT_FALSE(m_event.Raise(0));
    m_event.Add(a, &Listener::First);
    m_event.Add(b, &Listener::First);
    m_event.Add(a, &Listener::Second);
    m_event.Add(a, &Listener::First);
    EXPECT_TRUE(m_event.Raise(1));
    EXPECT_EQ(TakeStory(), (Lines{"a first 1", "b first 1", "a second 1", "a first 1"}));
    // Of the two equal subscriptions, first and fourth in the list, the fourth goes. Had the first
    // gone, "a first 2" would come last.
    m_event.Remove(a, &Listener::First);
    m_event.Remove(b, &Listener::Second); // never added
    m_event.Raise(2);
    EXPECT_EQ(TakeStory(), (Lines{"a first 2", "b first 2", "a second 2"})) << "the last equal one went";
}

// The first handler changes the list in the middle of a call. The removed b is still called, the
// handler added for a has to wait for another Raise, and c is skipped because its object is
// already destroyed.
TEST_F(EventTest, RaiseCallsWhoWasThereWhenItBeganButNotTheDead)
{
    Listener* a = Make("a");
    Listener* b = Make("b");
    Listener* c = Make("c");
    m_event.Add(a, [&](int) {
        m_event.Remove(b, &Listener::First);
        m_event.Add(a, &Listener::First);
        DestroyNow(c->GetObject());
    });
    m_event.Add(b, &Listener::First);
    m_event.Add(c, &Listener::First);
    m_event.Raise(1);
    EXPECT_EQ(TakeStory(), (Lines{"b first 1"}));
}

TEST_F(EventTest, ErrorOfOneHandlerDoesNotStopTheNext)
{
    m_event.Add(Make("a"), &Listener::Fail);
    m_event.Add(Make("b"), &Listener::First);
    m_event.Raise(1);
    EXPECT_EQ(TakeStory(), (Lines{"b first 1"}));
    // The error is caught for each handler and collected in the fixture, so Raise itself does not
    // throw.
    EXPECT_EQ(m_errors.size(), 1u);
}

// The argument is passed on by reference from handler to handler: 1 + 1 = 2, then 2 * 10 = 20.
// When the Subscription leaves its scope its handler goes too, and the next Raise just adds one.
TEST_F(EventTest, HandlersMayChangeAnArgumentAndPlainClassesKeepASubscription)
{
    Event<int&> event;
    event.Add(Make("a"), &Listener::Raise);
    int value = 1;
    {
        const Subscription subscription = event.Add([](int& number) { number *= 10; });
        event.Raise(value);
        EXPECT_EQ(value, 20);
    }
    event.Raise(value);
    EXPECT_EQ(value, 21);

    Subscription outlives;
    {
        Event<int> gone;
        outlives = gone.Add([](int) {});
    }
    // The event is destroyed by now, so ending the subscription must not touch it.
    outlives.End();
}

// A binding holds a target, a method name, a fixed argument and a flag that says whether the
// raised value is passed instead. Thus one Slide gets 0.5 and the other 2.0. Destroyed targets and
// unknown methods are passed over without stopping the rest.
TEST_F(EventTest, BindingsCallByNameInOrderBeforeListenersAndSkipTheDead)
{
    Listener* a = Make("a");
    Listener* dead = Make("dead");
    BindingList list;
    list.Append({dead, "Click", {}, false});
    list.Append({a, "Slide", 0.5f, false});
    list.Append({a, "Slide", {}, true});
    list.Append({a, "Missing", {}, false});
    list.Append({a->GetObject(), "SetActive", false, false});
    list.AddListener(a, &Listener::Click);
    DestroyNow(dead->GetObject());
    list.Raise(2.0f);
    // The click comes after SetActive(false) has run, so listeners on an inactive object are still
    // called.
    EXPECT_EQ(TakeStory(), (Lines{"a slide 0.500000", "a slide 2.000000", "a click"}));
    EXPECT_FALSE(a->GetObject()->ActiveSelf());
    list.RemoveListener(a, &Listener::Click);
    list.Raise(3.0f);
    EXPECT_EQ(TakeStory(), (Lines{"a slide 0.500000", "a slide 3.000000"}));
}

} // namespace engine::test
