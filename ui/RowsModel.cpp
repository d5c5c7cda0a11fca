#include "ui/RowsModel.h"

#include "base/Find.h"
#include "base/ValueAt.h"
#include "ui/RecordValues.h"

#include <algorithm>
#include <ranges>
#include <unordered_map>

namespace ui {
namespace {

// If more groups of neighbouring rows than this are added and removed, the whole list is reset instead.
constexpr size_t kMaxChanges = 64;

using Row = RowsModel::Row;

/// Tells for each old and each new row whether it is kept.
struct KeptRows {
    std::vector<char> old;
    std::vector<char> next;
};

/// Finds the longest sequence of rows that have the same order in both lists, by the algorithm for the longest
/// increasing subsequence. All other rows are removed and inserted again, so that a row under a finger is never
/// replaced by its neighbour.
KeptRows findKeptRows(const std::vector<Row>& old, const std::vector<Row>& next)
{
    std::unordered_map<std::string_view, int> oldIndexOfID;
    for (size_t i = 0; i < old.size(); ++i) oldIndexOfID.emplace(old[i].id, int(i));

    // For each length, the last row (an index in `next`) of a sequence: the one that ends earliest in `old`, since it
    // can be continued by the most rows.
    std::vector<int> ends;
    // For each row of `next`: its index in `old`, and the row before it in its sequence.
    std::vector<int> oldIndex(next.size(), -1);
    std::vector<int> previous(next.size(), -1);
    for (size_t i = 0; i < next.size(); ++i) {
        oldIndex[i] = valueFor(oldIndexOfID, next[i].id, -1);
        if (oldIndex[i] < 0) continue;
        const auto end = std::ranges::lower_bound(ends, oldIndex[i], {}, [&](int row) { return oldIndex[row]; });
        if (end != ends.begin()) previous[i] = *std::prev(end);
        if (end == ends.end()) ends.push_back(int(i));
        else *end = int(i);
    }
    KeptRows kept{std::vector<char>(old.size()), std::vector<char>(next.size())};
    for (int i = ends.empty() ? -1 : ends.back(); i >= 0; i = previous[i]) {
        kept.next[i] = true;
        kept.old[oldIndex[i]] = true;
    }
    return kept;
}

/// Neighbouring rows, by the indexes of the first and the last.
struct Run {
    int first;
    int last;
};

template <class Condition> std::vector<Run> runs(size_t count, Condition matches)
{
    std::vector<Run> found;
    for (int i = 0; i < int(count); ++i) {
        if (!matches(size_t(i))) continue;
        if (!found.empty() && found.back().last == i - 1) found.back().last = i;
        else found.push_back({i, i});
    }
    return found;
}

}

RowsModel& RowsModel::of(const Item& list)
{
    static RowsModel nowhere;  // returned if the template has no such list
    if (!list) return nowhere;
    auto* model = list.get()->findChild<RowsModel*>(QString(), Qt::FindDirectChildrenOnly);
    if (!model) {
        model = new RowsModel(list.get());
        list.set("model", QVariant::fromValue<QObject*>(model));
    }
    return *model;
}

void RowsModel::update(Contents next)
{
    const KeptRows kept = findKeptRows(m_contents.rows, next.rows);
    const auto removed = runs(kept.old.size(), [&](size_t i) { return !kept.old[i]; });
    const auto added = runs(kept.next.size(), [&](size_t i) { return !kept.next[i]; });

    Q_EMIT aboutToChange();
    if (removed.size() + added.size() > kMaxChanges) {
        beginResetModel();
        m_contents = std::move(next);
        endResetModel();
        Q_EMIT changed();
        return;
    }
    const auto oldRecords = m_contents.records;  // kept alive, since rows that are compared below point to them
    auto& rows = m_contents.rows;
    for (const auto& run : removed | std::views::reverse) {
        beginRemoveRows({}, run.first, run.last);
        rows.erase(rows.begin() + run.first, rows.begin() + run.last + 1);
        endRemoveRows();
    }
    m_contents.info = next.info;  // null in a new model, but used as soon as a row is inserted
    for (const auto& run : added) {
        beginInsertRows({}, run.first, run.last);
        rows.insert(rows.begin() + run.first, next.rows.begin() + run.first, next.rows.begin() + run.last + 1);
        endInsertRows();
    }
    const auto changedRows =
        runs(rows.size(), [&](size_t i) { return kept.next[i] && !next.isSame(rows[i].record, next.rows[i].record); });
    m_contents = std::move(next);
    for (const auto& run : changedRows) Q_EMIT dataChanged(index(run.first), index(run.last));
    Q_EMIT changed();
}

int RowsModel::rowCount(const QModelIndex& parent) const { return parent.isValid() ? 0 : int(m_contents.rows.size()); }

QVariant RowsModel::data(const QModelIndex& index, int role) const
{
    if (!index.isValid() || role != Qt::UserRole) return {};
    return valuesOf(*m_contents.info, m_contents.rows[index.row()].record);
}

QString RowsModel::idAt(int index) const { return QString::fromStdString(valueAt(m_contents.rows, index).id); }

int RowsModel::indexOf(const QString& id) const { return indexIn(m_contents.rows, id.toStdString(), &Row::id); }

}
