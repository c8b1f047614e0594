#pragma once

#include "services/leaderboard/rows/marquel_item_data.h"

namespace services::marquel {

// The rows of one list, the best first, whatever their kind: what a screen needs.
class MarquelRows {
public:
    using Row = std::shared_ptr<const MarquelItemData>;
    using List = std::vector<Row>;

    // Walks the list that the collection had when it was made.
    class CustomEnumerator {
    public:
        explicit CustomEnumerator(std::shared_ptr<const List> datas) : datas(std::move(datas)) {}

        bool MoveNext() { return datas && ++position < std::ssize(*datas); }
        // Throws unless the last MoveNext has found a row.
        const Row& Current() const;
        void Reset() { position = -1; }
        CustomEnumerator& getEnumerator() { return *this; }

    private:
        std::shared_ptr<const List> datas;
        std::ptrdiff_t position = -1;
    };

    virtual ~MarquelRows() = default;

    // None until a reply has brought a list. The next update empties it: a table copies what it shows, and so
    // shares the rows.
    std::shared_ptr<const List> Datas() const { return datas; }
    CustomEnumerator GetEnumerator() const { return CustomEnumerator(datas); }
    // None when the player isn't listed.
    const Row& MyRow() const { return myRow; }
    bool HasData() const { return datas != nullptr; }
    bool HasRank() const { return myRow != nullptr; }

    void Reset();

protected:
    std::shared_ptr<List> datas;
    Row myRow;
};

template <typename T>
class MarquelItemDataCollection : public MarquelRows {
public:
    // Of several, the last.
    std::shared_ptr<const T> MyItemData() const { return std::static_pointer_cast<const T>(myRow); }

    // The rank is the place in the service's list; no score is compared.
    template <typename Item>
    void Update(const RankedList<Item>& items) {
        Reset();
        datas = items ? std::make_shared<List>() : nullptr;
        if (!items) return;
        datas->reserve(items->size());
        for (const auto& item : *items)
            datas->push_back(CreateItemDataAndCheckMine(item, static_cast<int>(datas->size()) + 1));
    }

protected:
    virtual bool IsMine(const T& row) const = 0;

private:
    Row CreateItemDataAndCheckMine(const MarquelItemData::ResponseItem& item, int rank) {
        const auto row = std::make_shared<T>();
        row->SetData(item, rank);
        if (IsMine(*row)) myRow = row;
        return row;
    }
};

class MarquelPlayerItemDataCollection final : public MarquelItemDataCollection<MarquelPlayerItemData> {
    bool IsMine(const MarquelPlayerItemData& row) const override;
};

class MarquelFriendItemDataCollection final : public MarquelItemDataCollection<MarquelFriendItemData> {
    bool IsMine(const MarquelFriendItemData& row) const override;
};

class MarquelTeamItemDataCollection final : public MarquelItemDataCollection<MarquelTeamItemData> {
    bool IsMine(const MarquelTeamItemData& row) const override;
};

}  // namespace services::marquel
