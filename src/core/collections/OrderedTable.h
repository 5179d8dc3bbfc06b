#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "core/Engine.h"

namespace quib {

/// Entries that are found by their key and iterated in insertion order, so that every run is the same. They
/// keep their address until they are removed. A cleared table fills up again without allocating. Base of
/// PooledDictionary and PooledHashSet.
template <class Key, class Entry>
class OrderedTable {
public:
    /// Stays valid while entries are added.
    class Iterator {
    public:
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;
        using pointer = Entry*;
        using reference = Entry&;
        using iterator_category = std::forward_iterator_tag;

        Iterator() = default;
        Iterator(const OrderedTable& table, size_t index) : table(&table), index(index) {}

        Entry& operator*() const { return *table->entries[index]; }
        Entry* operator->() const { return &**this; }
        Iterator& operator++() {
            ++index;
            return *this;
        }
        Iterator operator++(int) { return Iterator(*table, index++); }
        bool operator==(const Iterator&) const = default;

    private:
        const OrderedTable* table = nullptr;
        size_t index = 0;
    };

    Iterator begin() const { return Iterator(*this, 0); }
    Iterator end() const { return Iterator(*this, entries.size()); }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    size_t capacity() const { return slots.size() / 2; }

    Iterator find(const Key& key) const {
        const uint32_t number = slots.empty() ? 0 : slots[SlotOf(key)];
        return number ? Iterator(*this, number - 1) : end();
    }
    bool contains(const Key& key) const { return find(key) != end(); }

    /// Returns whether the key was there. Takes longer the more entries there are.
    bool erase(const Key& key) {
        if (!contains(key)) return false;
        auto place = entries.begin() + (slots[SlotOf(key)] - 1);
        Keep(std::move(*place));
        entries.erase(place);
        FillSlots(slots.size());
        return true;
    }

    void clear() {
        if (empty()) return;
        for (auto& entry : entries)
            Keep(std::move(entry));
        entries.clear();
        FillSlots(slots.size());
    }

protected:
    /// The table must not have this key yet.
    Iterator Add(Entry entry) {
        if (spare.empty()) spare.push_back(std::make_unique<Entry>());
        *spare.back() = std::move(entry);
        entries.push_back(std::move(spare.back()));
        spare.pop_back();
        if (entries.size() > capacity())
            FillSlots(slots.empty() ? 16 : slots.size() * 2);
        else
            slots[SlotOf(KeyOf(*entries.back()))] = uint32_t(entries.size());
        return Iterator(*this, entries.size() - 1);
    }

private:
    static const Key& KeyOf(const Key& entry) { return entry; }
    template <class Value>
    static const Key& KeyOf(const std::pair<Key, Value>& entry) {
        return entry.first;
    }

    /// The slot that holds the key, or the free one where it belongs.
    size_t SlotOf(const Key& key) const {
        // Hashes of pointers and numbers differ in few bits: this spreads them.
        const uint64_t hash = std::hash<Key>()(key) * 0x9E3779B97F4A7C15;
        size_t slot = (hash >> 32) & (slots.size() - 1);
        while (slots[slot] && !(KeyOf(*entries[slots[slot] - 1]) == key))
            slot = (slot + 1) & (slots.size() - 1);
        return slot;
    }

    void FillSlots(size_t count) {
        slots.assign(count, 0);
        for (size_t i = 0; i < entries.size(); ++i)
            slots[SlotOf(KeyOf(*entries[i]))] = uint32_t(i + 1);
    }

    /// Keeps the entry's memory for the next one, but not its contents.
    void Keep(std::unique_ptr<Entry> entry) {
        *entry = Entry();
        spare.push_back(std::move(entry));
    }

    std::vector<std::unique_ptr<Entry>> entries;
    std::vector<std::unique_ptr<Entry>> spare;
    // By hash: the index of an entry plus 1, or 0 if free. At least half of them are free.
    std::vector<uint32_t> slots;
};

}  // namespace quib
