#pragma once

#include "data/Columns.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <unordered_map>

namespace DB {

/// The rows of one kind that a table owns: found by a key, and iterated in the order in which they were added.
/// If a key appears twice, the first row counts. A row keeps its address until clear(). The key is a member of the row, or a function of
/// it.
template <class Row, auto KeyOf = &Row::Id>
class Rows {
public:
    using Key = std::decay_t<std::invoke_result_t<decltype(KeyOf), const Row&>>;

    // Can't be copied: the index of a copy would point to the rows of the original.
    Rows() = default;
    Rows(Rows&&) = default;
    Rows& operator=(Rows&&) = default;

    bool load(const TSqliteConnection& connection, std::string_view sql, Columns<Row> columns)
    {
        return readRows<Row>(connection, sql, columns, [this](Row&& row) { add(std::move(row)); });
    }

    /// Null if the key is already in use.
    Row* add(Row row)
    {
        const auto [entry, isNew] = index_.try_emplace(std::invoke(KeyOf, row));
        return isNew ? entry->second = &rows_.emplace_back(std::move(row)) : nullptr;
    }

    Row* find(const Key& key) const
    {
        const auto entry = index_.find(key);
        return entry == index_.end() ? nullptr : entry->second;
    }

    /// The first row with this value in a member other than the key.
    template <class Member, class T>
    Row* findBy(Member member, const T& value)
    {
        const auto row = std::ranges::find(rows_, value, member);
        return row == rows_.end() ? nullptr : &*row;
    }

    template <class Test>
    std::vector<Row*> where(Test test)
    {
        std::vector<Row*> rows;
        for (Row& row : rows_) {
            if (std::invoke(test, row)) rows.push_back(&row);
        }
        return rows;
    }

    std::vector<Row*> all()
    {
        return where([](const Row&) { return true; });
    }

    auto begin() { return rows_.begin(); }
    auto end() { return rows_.end(); }
    std::size_t size() const { return rows_.size(); }

    void clear()
    {
        index_.clear();
        rows_.clear();
    }

private:
    std::deque<Row> rows_;
    std::unordered_map<Key, Row*> index_;
};

/// Ascending by a member, or descending with std::greater(). Equal rows keep their order.
template <class Row, class Member, class Order = std::less<>>
std::vector<Row*> sortedBy(std::vector<Row*> rows, Member member, Order order = {})
{
    std::stable_sort(rows.begin(), rows.end(), [&](Row* a, Row* b) { return order(std::invoke(member, a), std::invoke(member, b)); });
    return rows;
}

}  // namespace DB
