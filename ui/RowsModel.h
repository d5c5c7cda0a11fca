#pragma once

#include "base/Record.h"
#include "ui/Item.h"

#include <QAbstractListModel>

#include <memory>
#include <string>
#include <vector>

namespace ui {

/// The model of lists in ui/controls, see Rows.h; in the delegate each record is `modelData`. New records are compared
/// with the old ones: rows that remain keep their controls, and only changed ones are updated.
class RowsModel : public QAbstractListModel {
    Q_OBJECT
public:
    struct Row {
        std::string id;
        const void* record;
    };
    struct Contents {
        std::shared_ptr<const void> records;  // owner of the data to which the rows point
        const RecordInfo* info = nullptr;
        bool (*isSame)(const void* record, const void* other) = nullptr;
        std::vector<Row> rows;
    };

    /// Returns a list's model, which is deleted with the list.
    static RowsModel& of(const Item& list);

    /// Replaces the rows, see above.
    void update(Contents next);
    const Contents& contents() const { return m_contents; }

    int rowCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    /// Delegates get the value of a model's only role as `modelData`, whatever its name.
    QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "record"}}; }

    Q_INVOKABLE QString idAt(int index) const;
    Q_INVOKABLE int indexOf(const QString& id) const;  // returns -1 if there is no such row

Q_SIGNALS:
    void aboutToChange();
    void changed();

private:
    using QAbstractListModel::QAbstractListModel;

    Contents m_contents;
};

}
