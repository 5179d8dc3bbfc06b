#pragma once

#include <initializer_list>
#include <list>
#include <unordered_map>

#include "engine/fields/Field.h"

namespace engine {

/// A map that data can hold. Iterates in the order in which keys were added, so that every run is the same.
/// Entries keep their address until they are removed.
///
///     StoredDictionary<std::string, int> stars;
///     stars["cellar"] = 3;
///     for (auto& [level, count] : stars) ...
///
/// Files may say {"cellar": 3} or {"serializedData": [{"key": "cellar", "value": 3}]}. The second form is the
/// one that is written.
template <class Key, class Value>
class StoredDictionary {
public:
    using Entry = std::pair<const Key, Value>;

    StoredDictionary() = default;
    StoredDictionary(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries)
            (*this)[entry.first] = entry.second;
    }
    StoredDictionary(const StoredDictionary& other) {
        for (const Entry& entry : other)
            (*this)[entry.first] = entry.second;
    }
    StoredDictionary(StoredDictionary&& other) noexcept { Swap(other); }
    StoredDictionary& operator=(StoredDictionary other) noexcept {
        Swap(other);
        return *this;
    }

    size_t Size() const { return entries.size(); }
    bool IsEmpty() const { return entries.empty(); }
    bool Contains(const Key& key) const { return places.contains(key); }

    /// Null if there is no such key.
    Value* Find(const Key& key) {
        auto place = places.find(key);
        return place == places.end() ? nullptr : &place->second->second;
    }
    const Value* Find(const Key& key) const { return const_cast<StoredDictionary*>(this)->Find(key); }

    /// Adds the entry if it is missing.
    Value& operator[](const Key& key) { return Place(key)->second; }

    bool Remove(const Key& key) {
        auto place = places.find(key);
        if (place == places.end()) return false;
        entries.erase(place->second);
        places.erase(place);
        return true;
    }
    void Clear() {
        entries.clear();
        places.clear();
    }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

    /// The same entries in the same order.
    bool operator==(const StoredDictionary& other) const { return entries == other.entries; }

private:
    template <class, class>
    friend class MapFieldOf;

    auto Place(const Key& key) {
        auto place = places.find(key);
        if (place != places.end()) return place->second;
        entries.emplace_back(key, Value());
        return places[key] = std::prev(entries.end());
    }
    void Swap(StoredDictionary& other) noexcept {
        entries.swap(other.entries);
        places.swap(other.places);
    }

    std::list<Entry> entries;
    std::unordered_map<Key, typename std::list<Entry>::iterator> places;
};

template <class Key, class Value>
class MapFieldOf final : public MapField {
public:
    explicit MapFieldOf(StoredDictionary<Key, Value>& map) : map(map), current(map.end()) {}

    size_t Size() const override { return map.Size(); }
    void Clear() override {
        map.Clear();
        current = map.end();
    }

    bool MoveNext() override {
        current = current == map.end() ? map.begin() : std::next(current);
        return current != map.end();
    }
    void VisitCurrentKey(FieldVisitor& visitor) override {
        Key key = current->first;
        VisitValue(key, visitor);
    }
    void VisitCurrentValue(FieldVisitor& visitor) override { VisitValue(current->second, visitor); }

    void VisitNewKey(FieldVisitor& visitor) override {
        newKey = Key();
        VisitValue(newKey, visitor);
    }
    void AddNewKey() override { current = map.Place(newKey); }
    void ClearCurrentValue() override { current->second = Value(); }

private:
    StoredDictionary<Key, Value>& map;
    typename std::list<typename StoredDictionary<Key, Value>::Entry>::iterator current;
    Key newKey{};
};

template <class Key, class Value>
void VisitValue(StoredDictionary<Key, Value>& value, FieldVisitor& visitor) {
    MapFieldOf<Key, Value> field(value);
    visitor.Visit(field);
}

}  // namespace engine
