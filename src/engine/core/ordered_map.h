#pragma once

#include <cstddef>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

// A map that keeps its entries in the order in which they came, for what is sent or stored in that order. It
// searches from the front, so it is for small maps. Its operations are named as std::map's.
template <typename Key, typename Value>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) {
        for (const value_type& entry : list)
            (*this)[entry.first] = entry.second;
    }

    auto begin() { return entries.begin(); }
    auto end() { return entries.end(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    void clear() { entries.clear(); }

    auto find(const auto& key) { return begin() + PlaceOf(key); }
    auto find(const auto& key) const { return begin() + PlaceOf(key); }
    bool contains(const auto& key) const { return find(key) != end(); }
    const Value& at(const auto& key) const {
        const auto found = find(key);
        if (found == end()) throw std::out_of_range("the map has no such key");
        return found->second;
    }
    Value& operator[](const Key& key) {
        const auto found = find(key);
        return found != end() ? found->second : entries.emplace_back(key, Value()).second;
    }
    size_t erase(const auto& key) {
        const auto found = find(key);
        if (found == end()) return 0;
        entries.erase(found);
        return 1;
    }

    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    std::ptrdiff_t PlaceOf(const auto& key) const {
        size_t place = 0;
        while (place < entries.size() && entries[place].first != key)
            ++place;
        return static_cast<std::ptrdiff_t>(place);
    }

    std::vector<value_type> entries;
};

}  // namespace engine
