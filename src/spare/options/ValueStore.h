#pragma once

#include <boost/describe/class.hpp>
#include <list>
#include <string>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "options/OptionStore.h"

namespace quib {

/// Build options that are being edited: a tree of texts that knows whether it was changed.
///
///     store.GetOrCreateRoot("Quality").GetOrCreateVariant("High").SetValue("2");
///     if (store.IsDirty(true)) Save(store);
///
/// Names ignore case. Files hold the tree as two lists, for programs that can't read a nested one.
class ValueStore {
public:
    class Node {
    public:
        explicit Node(std::string_view name = {}, std::string_view value = {}) : name(name), value(value) {}
        explicit Node(const OptionNode& option);

        const std::string& Name() const { return name; }
        void SetName(std::string_view to) { Set(name, to); }
        const std::string& Value() const { return value; }
        void SetValue(std::string_view to) { Set(value, to); }

        int VariantCount() const { return int(variants.size()); }
        const std::list<Node>& Variants() const { return variants; }
        Node* GetVariant(std::string_view wanted);
        Node& AddVariant(std::string_view added, std::string_view with = {});
        Node& GetOrCreateVariant(std::string_view wanted);
        void RemoveVariant(std::string_view removed);
        void RemoveVariant(int index);
        void ClearVariants() { variants.clear(); }
        /// Numbers them from 0, in natural order: 10 comes after 2.
        void NumberVariantsSequentially();

        int ChildCount() const { return int(children.size()); }
        const std::list<Node>& Children() const { return children; }
        Node* GetChild(std::string_view wanted);
        Node& AddChild(std::string_view added, std::string_view with = {});
        Node& GetOrCreateChild(std::string_view wanted);
        void RemoveChild(std::string_view removed);
        void ClearChildren() { children.clear(); }

        OptionNode Option() const;
        std::string ToString() const { return "[Node " + Contents(); }

    protected:
        std::string Contents() const;

    private:
        friend class ValueStore;

        void Set(std::string& text, std::string_view to);
        bool IsDirty(bool clear);

        std::string name;
        std::string value;
        std::list<Node> variants;
        std::list<Node> children;
        int numVariants = 0;  // these two are only set in files
        int numChildren = 0;
        bool isDirty = false;

        BOOST_DESCRIBE_CLASS(Node, (), (), (), (name, value, numVariants, numChildren))
    };

    class RootNode : public Node {
    public:
        using Node::Node;
        std::string ToString() const { return "[RootNode " + Contents(); }
        BOOST_DESCRIBE_CLASS(RootNode, (Node), (), (), ())
    };

    ValueStore() = default;
    explicit ValueStore(const std::vector<OptionNode>& options);

    int RootCount() const { return int(nodes.size()); }
    const std::list<RootNode>& Roots() const { return nodes; }
    /// Null if there is none.
    RootNode* GetRoot(std::string_view name);
    RootNode& AddRoot(std::string_view name, std::string_view value = {});
    RootNode& GetOrCreateRoot(std::string_view name);
    void RemoveRoot(std::string_view name);
    void Clear() { nodes.clear(); }

    /// Whether values were changed, or nodes added or removed, since the last call with `clear`. Clearing a
    /// whole list doesn't count.
    bool IsDirty(bool clear);

    /// Without any changes.
    ValueStore Clone() const;
    /// In the form that a RuntimeProfile loads.
    std::vector<OptionNode> Options() const;

    void BeforeWrite();
    void AfterRead();

private:
    template <class AnyNode>
    static AnyNode* Find(std::list<AnyNode>& list, std::string_view name);
    template <class AnyNode>
    static bool Remove(std::list<AnyNode>& list, std::string_view name);
    void Flatten(Node& node);
    void Unpack(Node& node, size_t& next, int depth) const;

    std::list<RootNode> nodes;
    bool isDirty = false;

    // Filled for writing: the roots, and after them all others, each with its variants before its children.
    std::vector<RootNode> serializedRootNodes;
    std::vector<Node> serializedNodes;
    int numNodes = 0;

    BOOST_DESCRIBE_CLASS(ValueStore, (), (), (), (serializedRootNodes, serializedNodes, numNodes))
};

}  // namespace quib
