#pragma once

#include "engine/layout/Values.h"
#include "engine/scene/Node.h"

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

/// A kind of node that layout files can describe: how an element becomes such a node. Kinds.cpp lists all kinds.
class NodeKind {
public:
    using Setter = std::function<void(Node&)>;

    struct Attribute {
        std::string name;
        /// Reads the value, and returns what sets it on a node. Throws std::invalid_argument when the value cannot be
        /// read.
        std::function<Setter(const std::string& value)> read;
        bool isPicture = false;
    };

    static const NodeKind* find(const std::string& element);

    std::unique_ptr<Node> make() const { return make_(); }
    void adopt(Node& parent, std::unique_ptr<Node> child) const { adopt_(parent, std::move(child)); }
    /// The attributes in the order in which they are to be set, whatever their order in the file.
    const std::vector<Attribute>& attributes() const { return attributes_; }
    bool hasAttribute(const std::string& name) const;

protected:
    std::string name_;
    std::function<std::unique_ptr<Node>()> make_;
    std::function<void(Node& parent, std::unique_ptr<Node> child)> adopt_;
    std::vector<Attribute> attributes_;
};

/// Describes the kind for nodes of class T:
///
///     KindOf<Label>("Label").with("text", &Label::setText).with("bold", &Label::setBold).like(plainNode())
template <class T> class KindOf : public NodeKind {
public:
    explicit KindOf(const std::string& name) : KindOf(name, [] { return std::make_unique<T>(); }) {}
    KindOf(const std::string& name, std::function<std::unique_ptr<Node>()> make)
    {
        name_ = name;
        make_ = std::move(make);
        adopt_ = [](Node& parent, std::unique_ptr<Node> child) { parent.add(std::move(child)); };
    }

    /// Adds an attribute. `set` gives a node its value: a method of T, or a function that takes a T& and the value.
    template <class F> KindOf& with(const std::string& attribute, F set)
    {
        using Value = typename ArgumentOf<F>::Type;
        auto read = [set](const std::string& text) -> Setter {
            return [set, value = valueOf<Value>(text)](Node& node) { std::invoke(set, static_cast<T&>(node), value); };
        };
        attributes_.push_back({attribute, read, std::is_same_v<Value, PictureName>});
        return *this;
    }

    KindOf& like(const NodeKind& base)
    {
        attributes_.insert(attributes_.end(), base.attributes().begin(), base.attributes().end());
        return *this;
    }

    KindOf& adoptWith(std::function<void(T& parent, std::unique_ptr<Node> child)> adopt)
    {
        adopt_ = [adopt](Node& parent, std::unique_ptr<Node> child) {
            adopt(static_cast<T&>(parent), std::move(child));
        };
        return *this;
    }

private:
    template <class F> struct ArgumentOf : ArgumentOf<decltype(&F::operator())> {
    };
    template <class N, class V> struct ArgumentOf<void (*)(N&, V)> {
        using Type = std::decay_t<V>;
    };
    template <class C, class V> struct ArgumentOf<void (C::*)(V)> {
        using Type = std::decay_t<V>;
    };
    template <class C, class N, class V> struct ArgumentOf<void (C::*)(N&, V) const> {
        using Type = std::decay_t<V>;
    };
};
