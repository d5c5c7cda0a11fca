#pragma once

#include "base/Record.h"
#include "ui/Item.h"

#include <QAbstractListModel>

#include <memory>
#include <string>
#include <vector>

namespace ui {

/// The records behind a list of ui/controls, see Rows.h; in the list's delegate each is `modelData`. New records are
/// compared with the old ones: rows that stay keep their controls, and only those that differ are drawn anew.
class RowsModel : public QAbstractListModel {
    Q_OBJECT
public:
    struct Row {
        std::string id;
        const void* record;
    };
    struct Rows {
        std::shared_ptr<const void> records;  // whoever holds what the rows point to
        const RecordInfo* info = nullptr;
        bool (*isSame)(const void* record, const void* other) = nullptr;
        std::vector<Row> rows;
    };

    /// The one of a list; it ends with it.
    static RowsModel& of(const Item& list);

    void take(Rows next);
    const Rows& rows() const { return m_rows; }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "record"}}; }

    Q_INVOKABLE QString idAt(int index) const;
    Q_INVOKABLE int indexOf(const QString& id) const;  // -1: there is none

Q_SIGNALS:
    void aboutToChange();
    void changed();

private:
    using QAbstractListModel::QAbstractListModel;

    Rows m_rows;
};

}
