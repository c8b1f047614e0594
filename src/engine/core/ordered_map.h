/*
 * Keeps pairs in a vector in the order of their arrival and finds them by key. A small map is
 * searched from the front; once it grows past 32 entries, a sorted index leads from key to
 * position. Lookups go through PlaceOf, which takes an empty index as the sign to search the
 * vector, so whatever shifts entries must also renew an index that is in use.
 */
#pragma once

#include <cstddef>
#include <functional>
#include <initializer_list>
#include <map>
#include <stdexcept>
#include <utility>
#include <vector>

namespace engine {

// A map that keeps its entries in the order in which they came, for what is sent or stored in that order. Its
// operations are named as std::map's. A key must not be changed in its place.
template <typename Key, typename Value>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;
    using value_type = std::pair<Key, Value>;

    OrderedMap() = default;
    // A repeated key keeps its first place and takes the last value: a=1, b=2, a=3 becomes a=3,
    // b=2.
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
    void clear() { *this = {}; }

    // For a missing key PlaceOf gives the number of entries, which makes this end().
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
        if (found != end()) return found->second;
        // May move all entries, so earlier iterators and references no longer hold.
        entries.emplace_back(key, Value());
        // The 33rd entry builds the index for all of them; the 34th only adds its own place, 33.
        if (!places.empty()) {
            places.emplace(key, entries.size() - 1);
        } else if (entries.size() > mostWithoutPlaces) {
            NotePlaces();
        }
        return entries.back().second;
    }
    size_t erase(const auto& key) {
        const auto found = find(key);
        if (found == end()) return 0;
        entries.erase(found);
        // The entries behind the erased one have moved up by one. The index stays in use below 33
        // entries too, until the map is empty.
        if (!places.empty()) NotePlaces();
        return 1;
    }

    // Leaves out places: a map that shrank from 40 entries to 10 has an index, one that grew to 10
    // has none.
    bool operator==(const OrderedMap& other) const { return entries == other.entries; }

private:
    // Searched from the front, a few entries are found faster.
    static constexpr size_t mostWithoutPlaces = 32;

    std::ptrdiff_t PlaceOf(const auto& key) const {
        size_t place = 0;
        if (!places.empty()) {
            const auto found = places.find(key);
            place = found == places.end() ? entries.size() : found->second;
        } else {
            while (place < entries.size() && entries[place].first != key)
                ++place;
        }
        return static_cast<std::ptrdiff_t>(place);
    }
    void NotePlaces() {
        places.clear();
        for (size_t place = 0; const value_type& entry : entries)
            places.emplace(entry.first, place++);
    }

    std::vector<value_type> entries;
    // With std::less<> a string_view can be looked up without making a string of it.
    std::map<Key, size_t, std::less<>> places;
};

}  // namespace engine
