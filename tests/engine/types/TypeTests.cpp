/*
 * Checks that described types can be read, written, copied and called by name. Everything holds
 * the kinds of field that content uses, and one JSON text fills them; reading, writing and copying
 * are then compared as text, which covers all the described fields at once. Cart is a component
 * with a field left out of its description and with methods, and serves for inheritance, lookup by
 * name, conversion of arguments and copying of objects. It must be added to the registry before a
 * text that names it as a type is read.
 */
#include "engine/data/ObjectJson.h"
#include "engine/events/Binding.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Quaternion.h"
#include "engine/types/TypeBuilder.h"

#include "base/DateTime.h"
#include "base/Decimal.h"
#include "base/Errors.h"
#include "engine/Probe.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace
{

// Holds a negative value and fits in one byte, so reading and writing must respect both sign and
// size.
enum class Mood : int8_t
{
    Calm = 0,
    Angry = 1,
    Hungry = 2,
    Lost = -1,
};
ENUM_NAMES(Mood, Calm, Angry, Hungry, Lost)

/// One field of each kind that content can hold.
struct Everything
{
    ENGINE_RECORD(Everything)

    bool flag = false;
    uint8_t small = 0;
    int64_t large = 0;
    float number = 0;
    double exact = 0;
    std::string text;
    std::u16string wide;
    Mood mood = Mood::Calm;
    Vector3 place;
    Quaternion turn;
    Colour colour;
    Curve curve;
    base::DateTime moment;
    base::TimeSpan span;
    base::Decimal price;
    std::vector<bool> flags;
    std::array<float, 2> pair{};
    std::optional<int> maybe;
    base::OrderedMap<Mood, std::vector<int>> byMood;
    std::vector<Everything> inner;
    // Makes the struct impossible to copy by assignment; the tests copy it through its type
    // instead.
    std::unique_ptr<Everything> own;
    const Type* type = nullptr;
};

// Each name given here is the field's key in JSON. A new field needs its line here too, or it
// takes no part in reading, writing and copying.
void Everything::Describe(TypeBuilder<Everything>& type)
{
    type.Field("flag", &Everything::flag)
        .Field("small", &Everything::small)
        .Field("large", &Everything::large)
        .Field("number", &Everything::number)
        .Field("exact", &Everything::exact)
        .Field("text", &Everything::text)
        .Field("wide", &Everything::wide)
        .Field("mood", &Everything::mood)
        .Field("place", &Everything::place)
        .Field("turn", &Everything::turn)
        .Field("colour", &Everything::colour)
        .Field("curve", &Everything::curve)
        .Field("moment", &Everything::moment)
        .Field("span", &Everything::span)
        .Field("price", &Everything::price)
        .Field("flags", &Everything::flags)
        .Field("pair", &Everything::pair)
        .Field("maybe", &Everything::maybe)
        .Field("byMood", &Everything::byMood)
        .Field("inner", &Everything::inner)
        .Field("own", &Everything::own)
        .Field("type", &Everything::type);
}

/// Its base's fields come first, and nothing between described fields is copied.
class Cart : public test::Probe
{
    ENGINE_TYPE(Cart, Probe)

public:
    void SetMood(Mood mood) { m_mood = mood; }
    void Load(SceneObject* what) { m_load = what; }

    // Three single bytes in a row: a copy of the whole stretch from m_first to m_second would take
    // m_hidden along and be noticed.
    uint8_t m_first = 1;
    uint8_t m_hidden = 2; // not described
    uint8_t m_second = 3;
    Mood m_mood = Mood::Calm;
    Ref<SceneObject> m_load;
};

// Fields listed here are copied with the component; methods listed here can be called by their
// names.
void Cart::Describe(TypeBuilder<Cart>& type)
{
    type.Field("m_first", &Cart::m_first)
        .Field("m_second", &Cart::m_second)
        .Method("SetMood", &Cart::SetMood)
        .Method("Load", &Cart::Load);
}

using TypesInEngine = test::EngineTest;

// Values at the edges: 255 is the most that "small" holds, and -9007199254740993 is one beyond
// 2^53 in size, which a double cannot hold exactly. The price keeps its last zero by being a text,
// and "byMood" names Hungry before Angry to show that the order is kept.
constexpr const char* EverythingText = R"({
    "flag": true, "small": 255, "large": -9007199254740993, "number": 0.1, "exact": 0.1234567890123, "text": "Zoë",
    "wide": "Zoë", "mood": "Lost", "place": [1, 2.5, -3], "turn": [0, 90, 0], "colour": "#ff000080",
    "curve": {"linear": [[0, 0], [2, 4]]}, "moment": "2024-05-31T12:30:00Z", "span": 0.0000001, "price": "0.10",
    "flags": [true, false, true], "pair": [1, 2], "maybe": 5, "byMood": {"Hungry": [1], "Angry": []},
    "inner": [{"small": 1}, {"inner": [{"small": 2}]}], "own": {"small": 3}, "type": "Cart"})";

} // namespace

TEST(Types, EveryKindOfValueSurvivesJsonAndCopies)
{
    // The text names "Cart" as a type, which is looked up in the registry.
    TypeRegistry::Add<Cart>();
    const auto read = FromJson<Everything>(EverythingText);
    EXPECT_EQ(read.small, 255);
    EXPECT_EQ(read.large, -9007199254740993);
    EXPECT_EQ(read.wide, u"Zoë");
    EXPECT_EQ(read.mood, Mood::Lost);
    // A quarter turn about the upright axis takes forward to the right.
    EXPECT_EQ(read.turn * Vector3::Forward(), Vector3::Right());
    // The last pair of digits is alpha: hexadecimal 80 is 128 of 255.
    EXPECT_EQ(read.colour, Colour(1, 0, 0, 128 / 255.0f));
    // The line from (0, 0) to (2, 4) rises by 2 for each 1, so 0.5 gives 1.
    EXPECT_FLOAT_EQ(read.curve.Evaluate(0.5f), 1.0f);
    EXPECT_EQ(read.moment.Kind(), base::DateTimeKind::Utc);
    // Spans are written in seconds and a tick is a ten-millionth of one, so this is the smallest
    // span there is.
    EXPECT_EQ(read.span.Ticks(), 1);
    EXPECT_EQ(read.price.ToString(), "0.10");
    EXPECT_EQ(read.byMood.begin()->first, Mood::Hungry);
    EXPECT_EQ(read.inner[1].inner[0].small, 2);
    EXPECT_EQ(read.type, &Cart::StaticType());

    const std::string text = ToJson(read);
    EXPECT_EQ(ToJson(FromJson<Everything>(text)), text);
    Everything copy;
    Everything::StaticType().CopyFields(&copy, &read);
    EXPECT_EQ(ToJson(copy), text);
    // The texts are equal but the pointers differ: the owned object was copied, not shared.
    EXPECT_NE(copy.own, read.own);
}

TEST(Types, JsonLeavesAbsentFieldsAndPassesOverMisfits)
{
    auto object = FromJson<Everything>(EverythingText);
    const std::string before = ToJson(object);
    std::vector<std::string> warnings;
    const int listener =
        Log::AddListener(Log::Thread::Any, [&](const LogLine& line) { warnings.push_back(line.text); });
    Log::SetEcho(false);
    // Each of the eleven entries is wrong in its own way: out of range, of another kind, of the
    // wrong length, or unknown like "new". With the two moods below that makes the 13 warnings.
    OverwriteFromJson(R"({"small": 256, "flag": 1, "mood": "Glad", "place": [1, 2], "number": 1e300, "new": 1,
                          "pair": [1, 2, 3], "text": 5, "colour": "reddish", "moment": "soon", "byMood": {"Glad": [1]}})",
                      object);
    for (const char* noMood : {R"({"mood": -20})", R"({"mood": "Angry, Hungry"})"})
        OverwriteFromJson(noMood, object);
    Log::RemoveListener(listener);
    EXPECT_EQ(warnings.size(), 13u);
    EXPECT_THAT(warnings[0], HasSubstr("JSON:1: Everything: a whole number within its range is needed here"));
    // The map is put back before comparing, so the test makes no claim about what a misfitting key
    // leaves in it. The other fields must be as they were.
    object.byMood = FromJson<Everything>(EverythingText).byMood;
    EXPECT_EQ(ToJson(object), before);

    // The closing brace is missing. Such a text throws before any field is written, so "small" is
    // still 255.
    EXPECT_THROW(OverwriteFromJson(R"({"small": 7)", object), base::FormatError);
    EXPECT_EQ(object.small, 255);
    OverwriteFromJson(R"({"small": 7, "own": {"large": 1}})", object);
    EXPECT_EQ(object.small, 7);
    // The owned object is written into, not replaced: it keeps the 3 it had, since the text gives
    // only "large".
    EXPECT_EQ(object.own->small, 3);
}

TEST(Types, TypesKnowTheirFamily)
{
    TypeRegistry::Add<Cart>();
    const Type& cart = Cart::StaticType();
    EXPECT_EQ(TypeRegistry::Find("Cart"), &cart);
    // The full name works as well, with a dot after the namespace.
    EXPECT_EQ(TypeRegistry::Find("(anonymous namespace).Cart"), &cart);
    EXPECT_TRUE(cart.IsOrDerivesFrom(test::Probe::StaticType()));
    EXPECT_FALSE(test::Probe::StaticType().IsOrDerivesFrom(cart));
    EXPECT_EQ(cart.Fields().front().name, "m_number") << "the base's come first";
    EXPECT_TRUE(cart.Has(Callback::Update)) << "inherited callbacks count";
    // Cart describes neither of these two methods; they are found through its bases.
    EXPECT_TRUE(cart.FindMethod("Hear"));
    EXPECT_TRUE(cart.FindMethod("SetEnabled"));
    // A type can be known and still not be one to create.
    EXPECT_THROW(Component::StaticType().Create(), base::InvalidOperationError);
}

TEST_F(TypesInEngine, CallsByNameConvertTheirArgument)
{
    auto* cart = SceneObject::Create("Cart")->AddComponent<Cart>();
    EXPECT_TRUE(CallByName(*cart, "SetMood", 1.0f));
    // The float 1.0 is converted to the enum's value 1, which is Angry.
    EXPECT_EQ(cart->m_mood, Mood::Angry);
    EXPECT_TRUE(CallByName(*cart, "Load", cart->GetObject()));
    EXPECT_EQ(cart->m_load, cart->GetObject());
    // Without an argument the reference is emptied.
    EXPECT_TRUE(CallByName(*cart, "Load"));
    EXPECT_FALSE(cart->m_load);
    // An unknown method is told by the result alone; no error is logged, as the next check shows.
    EXPECT_FALSE(CallByName(*cart, "Fly"));
    EXPECT_TRUE(m_errors.empty());
    // From here on the method exists, so the result is true, but the argument does not fit: each
    // of the three calls logs one error.
    EXPECT_TRUE(CallByName(*cart, "Load", "a text"));
    EXPECT_TRUE(CallByName(*cart, "Load", cart)) << "a component is no object";
    EXPECT_TRUE(CallByName(*cart, "SetMood", 1e20f));
    EXPECT_EQ(m_errors.size(), 3u);
}

TEST_F(TypesInEngine, CopiesTakeDescribedFieldsOnly)
{
    auto* cart = SceneObject::Create("Cart")->AddComponent<Cart>();
    cart->m_first = cart->m_hidden = cart->m_second = 9;
    const Cart* copy = Instantiate(*cart);
    // The copy's hidden field has its initial 2, not the 9 of the original.
    EXPECT_THAT((std::vector{copy->m_first, copy->m_hidden, copy->m_second}), ElementsAre(9, 2, 9));
}
