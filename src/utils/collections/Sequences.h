#pragma once

#include "utils/collections/Queries.h"

#include <functional>
#include <iterator>
#include <optional>
#include <type_traits>
#include <utility>

/// Sequences that are worked out while they are walked. Nothing is asked of the source before, nothing is kept, and
/// each walk starts anew. A sequence refers to a named list and keeps an unnamed one.
///
///     for (WeaponDefinition* weapon : weapons | Where(&WeaponDefinition::IsMounted) | Skip(1))
///     ToList(zombies | Select(&ZombieBehaviour::GetObject))
namespace ExtensionMethods
{

/// What a step of a walk gives: a reference or a value, or nothing at the end.
template <typename T>
using Element = std::conditional_t<std::is_lvalue_reference_v<T>, std::remove_reference_t<T>*,
                                   std::optional<std::remove_cvref_t<T>>>;

template <typename T, typename Item>
Element<T> MakeElement(Item&& item)
{
    if constexpr (std::is_lvalue_reference_v<T>)
        return &item;
    else
        return std::forward<Item>(item);
}

/// One walk through a list or another container.
template <typename Range>
class ListWalk
{
public:
    explicit ListWalk(Range& range) : m_next(std::begin(range)), m_end(std::end(range)) {}
    auto Next() -> Element<decltype(*std::begin(std::declval<Range&>()))>
    {
        if (m_next == m_end)
            return {};
        return MakeElement<decltype(*m_next)>(*m_next++);
    }

private:
    decltype(std::begin(std::declval<Range&>())) m_next;
    decltype(std::end(std::declval<Range&>())) m_end;
};

template <typename Range>
struct WalkThrough
{
    using Type = ListWalk<Range>;
};
template <typename Range>
    requires requires { typename Range::Walk; }
struct WalkThrough<Range>
{
    using Type = typename Range::Walk;
};
template <typename Range>
using WalkOf = typename WalkThrough<std::remove_reference_t<Range>>::Type;

/// A source and what to do with it. `Start` gets the walk through the source, and gives the function that makes the
/// next element of one walk.
template <typename Source, typename Start>
class Sequence
{
public:
    Sequence(Source&& source, Start start) : m_source(std::forward<Source>(source)), m_start(std::move(start)) {}

    class Walk
    {
    public:
        explicit Walk(const Sequence& sequence) : m_source(sequence.m_source), m_next(sequence.m_start(m_source)) {}
        Walk(const Walk&) = delete;
        Walk& operator=(const Walk&) = delete;
        auto Next() { return m_next(); }

    private:
        using SourceWalk = WalkOf<const Source>;
        SourceWalk m_source;
        std::invoke_result_t<const Start&, SourceWalk&> m_next;
    };

    class Iterator
    {
    public:
        explicit Iterator(const Sequence& sequence) : m_walk(sequence), m_element(m_walk.Next()) {}
        decltype(auto) operator*() { return *m_element; }
        Iterator& operator++()
        {
            m_element = m_walk.Next();
            return *this;
        }
        bool operator==(std::default_sentinel_t) const { return !m_element; }

    private:
        Walk m_walk;
        decltype(std::declval<Walk&>().Next()) m_element;
    };

    Iterator begin() const { return Iterator(*this); }
    std::default_sentinel_t end() const { return {}; }

private:
    Source m_source; // a reference when the source has a name
    Start m_start;
};

/// What stands behind a `|`.
template <typename Start>
struct Operator
{
    Start start;
};

template <typename Source, typename Start>
Sequence<Source, Start> operator|(Source&& source, Operator<Start> operation)
{
    return {std::forward<Source>(source), std::move(operation.start)};
}

/// The elements that satisfy the predicate.
template <typename Predicate>
auto Where(Predicate predicate)
{
    return Operator([predicate](auto& source) {
        return [&]() -> decltype(source.Next()) {
            while (auto item = source.Next())
                if (std::invoke(predicate, *item))
                    return item;
            return {};
        };
    });
}

/// What the selector gives for each element.
template <typename Selector>
auto Select(Selector selector)
{
    return Operator([selector](auto& source) {
        using Item = decltype(source.Next());
        using Selected = std::invoke_result_t<const Selector&, decltype(*std::declval<Item&>())>;
        // A part of an element that passes by must be copied.
        using Result = std::conditional_t<std::is_pointer_v<Item>, Selected, std::remove_cvref_t<Selected>>;
        return [&]() -> Element<Result> {
            if (auto item = source.Next())
                return MakeElement<Result>(std::invoke(selector, *item));
            return {};
        };
    });
}

/// The elements of what the selector gives for each element, one after the other.
template <typename Selector>
auto SelectMany(Selector selector)
{
    return Operator([selector](auto& source) {
        using Outer = decltype(source.Next());
        using Inner = std::invoke_result_t<const Selector&, decltype(*std::declval<Outer&>())>;
        using InnerWalk = WalkOf<Inner>;
        struct Part
        {
            explicit Part(Inner&& elements_) : elements(std::forward<Inner>(elements_)), walk(elements) {}
            Inner elements;
            InnerWalk walk;
        };
        return [&, outer = Outer(), part = std::optional<Part>()]() mutable -> decltype(part->walk.Next()) {
            while (true)
            {
                if (part)
                    if (auto item = part->walk.Next())
                        return item;
                part.reset();
                outer = source.Next();
                if (!outer)
                    return {};
                part.emplace(std::invoke(selector, *outer));
            }
        };
    });
}

/// References to a base become such to T, and numbers values of an enumeration. None stays none; an object of another
/// type is an InvalidCastError.
template <typename T>
auto Cast()
{
    return Select([](const auto& item) -> T {
        if constexpr (!std::is_pointer_v<T>)
            return static_cast<T>(item);
        else if (!item)
            return nullptr;
        else if (T object = dynamic_cast<T>(&*item))
            return object;
        else
            throw base::InvalidCastError("An object is not of the type that the list is read as.");
    });
}

/// The objects that are of this type: `components | OfType<Renderer*>()`.
template <typename T>
auto OfType()
{
    return Operator([](auto& source) {
        return [&]() -> std::optional<T> {
            while (auto item = source.Next())
                if (T object = *item ? dynamic_cast<T>(&**item) : nullptr)
                    return object;
            return {};
        };
    });
}

/// All but the first elements.
inline auto Skip(int count)
{
    return Operator([count](auto& source) {
        return [&, left = count]() mutable {
            for (; left > 0; --left)
                source.Next();
            return source.Next();
        };
    });
}

/// The first elements. The source is not asked for more.
inline auto Take(int count)
{
    return Operator([count](auto& source) {
        return [&, left = count]() mutable -> decltype(source.Next()) {
            if (left <= 0)
                return {};
            --left;
            return source.Next();
        };
    });
}

/// From the first element on that fails the predicate.
template <typename Predicate>
auto SkipWhile(Predicate predicate)
{
    return Operator([predicate](auto& source) {
        return [&, skipping = true]() mutable {
            auto item = source.Next();
            while (skipping && item && std::invoke(predicate, *item))
                item = source.Next();
            skipping = false;
            return item;
        };
    });
}

/// Holds a range that an operation was given: a reference when it has a name.
template <typename Range>
struct Given
{
    Range range;
};

/// The elements of the source, then those of the other.
template <typename Other>
auto Concat(Other&& concatWith)
{
    return Operator([other = Given<Other>{std::forward<Other>(concatWith)}](auto& source) {
        using OtherWalk = WalkOf<decltype((other.range))>;
        using Item = std::common_type_t<decltype(source.Next()), decltype(std::declval<OtherWalk&>().Next())>;
        return [&, rest = std::optional<OtherWalk>()]() mutable -> Item {
            if (!rest)
            {
                if (auto item = source.Next())
                    return item;
                rest.emplace(other.range);
            }
            return rest->Next();
        };
    });
}

/// The elements that match none of the others; those that occur twice stay so. `equals` gets the other one first.
template <typename Others, typename Equals = std::equal_to<>>
auto Except(Others&& exceptFor, Equals equals = {})
{
    return Operator([others = Given<Others>{std::forward<Others>(exceptFor)}, equals](auto& source) {
        return [&]() -> decltype(source.Next()) {
            while (auto item = source.Next())
                if (!Contains(others.range, *item, equals))
                    return item;
            return {};
        };
    });
}

} // namespace ExtensionMethods
