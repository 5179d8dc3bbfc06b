/*
 * Keeps an editable tree of named texts, with a change flag in each node and one in the store.
 * IsDirty gathers these flags from the tree. Since nodes live in linked lists, a reference to one
 * stays valid while its siblings are added or removed. For files, BeforeWrite flattens copies of
 * the nodes into two vectors, and AfterRead rebuilds the tree from them, so Flatten and Unpack
 * must agree on the order.
 */
#include "spare/options/ValueStore.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Describe.h"
#include "options/Texts.h"

namespace quib {

using Node = ValueStore::Node;

template <class AnyNode>
AnyNode* ValueStore::Find(std::list<AnyNode>& list, std::string_view name) {
    // An empty name matches nothing, so the GetOrCreate methods add a new node for it each time.
    if (name.empty()) return nullptr;
    for (AnyNode& node : list)
        if (EqualsIgnoreCase(node.Name(), name)) return &node;
    return nullptr;
}

template <class AnyNode>
bool ValueStore::Remove(std::list<AnyNode>& list, std::string_view name) {
    const AnyNode* removed = Find(list, name);
    // Compares addresses, so only the first of several nodes with the same name is removed. The
    // count from remove_if then tells whether anything changed.
    return removed && list.remove_if([&](const AnyNode& node) { return &node == removed; });
}

Node::Node(const OptionNode& option) : name(option.name), value(option.value) {
    // Filled directly instead of through AddVariant, so a tree made from options starts without
    // changes.
    for (const OptionNode& variant : option.variants)
        variants.emplace_back(variant);
    for (const OptionNode& child : option.children)
        children.emplace_back(child);
}

OptionNode Node::Option() const {
    OptionNode option{name, value, {}, {}};
    for (const Node& variant : variants)
        option.variants.push_back(variant.Option());
    for (const Node& child : children)
        option.children.push_back(child.Option());
    return option;
}

void Node::Set(std::string& text, std::string_view to) {
    // Unlike Find, this heeds capitals, so renaming "high" to "High" counts as a change.
    if (text == to) return;
    text = to;
    isDirty = true;
}

Node* Node::GetVariant(std::string_view wanted) {
    return Find(variants, wanted);
}

Node& Node::AddVariant(std::string_view added, std::string_view with) {
    isDirty = true;
    return variants.emplace_back(added, with);
}

Node& Node::GetOrCreateVariant(std::string_view wanted) {
    Node* known = GetVariant(wanted);
    return known ? *known : AddVariant(wanted);
}

void Node::RemoveVariant(std::string_view removed) {
    isDirty |= Remove(variants, removed);
}

void Node::RemoveVariant(int index) {
    // Removal by name passes over unknown names, but a wrong index throws.
    if (index < 0 || index >= VariantCount()) throw std::out_of_range("index");
    variants.erase(std::next(variants.begin(), index));
    isDirty = true;
}

void Node::NumberVariantsSequentially() {
    // Variants named 10, 2 and 1 are sorted to 1, 2, 10 and then become 0, 1, 2. Each keeps its
    // value and children.
    variants.sort(
        [](const Node& one, const Node& other) { return CompareNaturally(one.name, other.name) < 0; });
    int number = 0;
    for (Node& variant : variants)
        variant.name = std::to_string(number++);
}

Node* Node::GetChild(std::string_view wanted) {
    return Find(children, wanted);
}

Node& Node::AddChild(std::string_view added, std::string_view with) {
    isDirty = true;
    return children.emplace_back(added, with);
}

Node& Node::GetOrCreateChild(std::string_view wanted) {
    Node* known = GetChild(wanted);
    return known ? *known : AddChild(wanted);
}

void Node::RemoveChild(std::string_view removed) {
    isDirty |= Remove(children, removed);
}

std::string Node::Contents() const {
    return fmt::format("{} = {}, children = {}, variants = {}, isDirty = {}]", name, value, ChildCount(),
                       VariantCount(), isDirty);
}

bool Node::IsDirty(bool clear) {
    bool dirty = isDirty;
    if (clear) isDirty = false;
    for (std::list<Node>* list : {&variants, &children})
        for (Node& node : *list) {
            // Without clearing, one change settles the answer. With it, the walk must go on, or
            // flags further down would stay set.
            if (dirty && !clear) return true;
            dirty |= node.IsDirty(clear);
        }
    return dirty;
}

ValueStore::ValueStore(const std::vector<OptionNode>& options) {
    for (const OptionNode& option : options)
        nodes.emplace_back(option);
}

std::vector<OptionNode> ValueStore::Options() const {
    std::vector<OptionNode> options;
    for (const RootNode& node : nodes)
        options.push_back(node.Option());
    return options;
}

ValueStore::RootNode* ValueStore::GetRoot(std::string_view name) {
    return Find(nodes, name);
}

ValueStore::RootNode& ValueStore::AddRoot(std::string_view name, std::string_view value) {
    isDirty = true;
    return nodes.emplace_back(name, value);
}

ValueStore::RootNode& ValueStore::GetOrCreateRoot(std::string_view name) {
    RootNode* known = GetRoot(name);
    return known ? *known : AddRoot(name);
}

void ValueStore::RemoveRoot(std::string_view name) {
    isDirty |= Remove(nodes, name);
}

bool ValueStore::IsDirty(bool clear) {
    bool dirty = isDirty;
    if (clear) isDirty = false;
    for (RootNode& node : nodes)
        dirty |= node.IsDirty(clear);
    return dirty;
}

ValueStore ValueStore::Clone() const {
    ValueStore clone = *this;
    // The copy takes over the change flags, so they are cleared there. This store keeps its own.
    clone.IsDirty(true);
    return clone;
}

void ValueStore::BeforeWrite() {
    // Works on copies, because Flatten empties the lists of the nodes it is given.
    serializedRootNodes.assign(nodes.begin(), nodes.end());
    serializedNodes.clear();
    numNodes = RootCount();
    for (RootNode& root : serializedRootNodes)
        Flatten(root);
}

void ValueStore::Flatten(Node& node) {
    node.numVariants = node.VariantCount();
    node.numChildren = node.ChildCount();
    for (std::list<Node>* list : {&node.variants, &node.children}) {
        // Appends a whole list as one block before going deeper. A root with the variants A and B
        // and the child C, where A has a child D, gives A, B, D, C.
        const size_t first = serializedNodes.size(), count = list->size();
        serializedNodes.insert(serializedNodes.end(), list->begin(), list->end());
        // The counts set above now stand for the lists, so the flat nodes hold no others.
        list->clear();
        for (size_t i = first; i < first + count; ++i) {
            Node below = std::move(serializedNodes[i]);  // the list grows meanwhile
            Flatten(below);
            serializedNodes[i] = std::move(below);
        }
    }
}

void ValueStore::AfterRead() {
    nodes.assign(serializedRootNodes.begin(), serializedRootNodes.end());
    // One position serves all roots, since the nodes below one root follow those of the root
    // before.
    size_t next = 0;
    for (RootNode& root : nodes)
        Unpack(root, next, 0);
}

/// Damaged counts end with the list. Nothing real is nested as deeply as the limit.
void ValueStore::Unpack(Node& node, size_t& next, int depth) const {
    if (depth > 100) return;
    // Mirrors Flatten: takes a block, fills each node in it, and only then turns to the children.
    // From A, B, D, C, a root with 2 variants and 1 child takes A and B, then A takes D, and the
    // root takes C.
    for (auto [list, count] :
         {std::pair(&node.variants, node.numVariants), {&node.children, node.numChildren}}) {
        for (int i = 0; i < count && next < serializedNodes.size(); ++i)
            list->push_back(serializedNodes[next++]);
        for (Node& below : *list)
            Unpack(below, next, depth + 1);
    }
}

}  // namespace quib
