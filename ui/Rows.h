#pragma once

#include "ui/Controls.h"
#include "ui/RowsModel.h"

#include <concepts>
#include <utility>

namespace ui {

/// A list of any length that creates only its visible rows. The contents of a row are a record:
///     RECORD(MemberRow, Record, (int64_t, id), (std::string, name), (int, rank), (std::string, seal))
/// The QML template draws it:
///     Rows {
///         objectName: "members"
///         delegate: PersonRow { required property var modelData; text: modelData.name }
///     }
/// The class fills the list as often as necessary, since only changed rows are updated:
///     ui::Rows<MemberRow> m_members{content, "members"};
///     m_members.show(memberRows(alliance));
///     m_members.onTap([this](const MemberRow& member) { … });
/// Rows are identified by `id`, so that visible, chosen and hovered rows stay in place while others are added or
/// removed. Tiles are filled in the same way. So is a CellTable, whose rows have the path "table/rows".
template <class Record> class Rows : public Kind<"emptyText"> {
public:
    using Kind::Kind;

    void show(std::vector<Record> records) const { RowsModel::of(*this).update(rowsOf(std::move(records))); }
    /// Shows another list, as for a new tab or filter: it starts at the top without a chosen row.
    void showAnew(std::vector<Record> records) const
    {
        call("startAnew");
        show(std::move(records));
    }
    void showEnd() const { call("showEnd"); }
    /// Shows that rows are being loaded. The current ones stay visible.
    void setLoading(bool isLoading = true) const { set("loading", isLoading); }
    /// Sets the text for an empty list, and a button below it.
    void setEmptyText(const Text& text, const Text& button = {}, Action action = {}) const
    {
        set("emptyText", text);
        set("emptyButton", button);
        if (action) onTapped("emptyButtonTapped()", std::move(action));
    }

    void onTap(std::function<void(const Record& row)> action) const
    {
        onTapped("tapped(int)", [action = std::move(action), list = *this](int index) { list.with(index, action); });
    }
    /// Runs when a button within a row calls `list.act(index, "accept")`.
    void onAct(std::function<void(const Record& row, const QString& option)> action) const
    {
        // Item::onTapped() passes on a single index at most, so the row and the option are read from the list.
        onTapped("acted(int,QString)", [action = std::move(action), list = *this] {
            list.with(list.value("currentIndex").toInt(),
                      [&](const Record& row) { action(row, list.value("lastOption").toString()); });
        });
    }

    /// Chooses the row with this `id`, until it disappears.
    template <class Id> void choose(const Id& id) const
    {
        set("selectedIndex", RowsModel::of(*this).indexOf(Text(textOf(id))));
    }
    void chooseNone() const { set("selectedIndex", -1); }
    /// Scrolls to a row and lets it light up once.
    template <class Id> void pulse(const Id& id) const
    {
        call("pulse", RowsModel::of(*this).indexOf(Text(textOf(id))));
    }

private:
    static std::string textOf(std::integral auto id) { return std::to_string(id); }
    static std::string textOf(std::string id) { return id; }

    static RowsModel::Contents rowsOf(std::vector<Record> records)
    {
        const auto owner = std::make_shared<const std::vector<Record>>(std::move(records));
        const auto isSame = [](const void* a, const void* b) {
            return *static_cast<const Record*>(a) == *static_cast<const Record*>(b);
        };
        RowsModel::Contents contents{owner, &kRecordInfo<Record>, isSame};
        contents.rows.reserve(owner->size());
        for (const Record& record : *owner) contents.rows.push_back({textOf(record.id), &record});
        return contents;
    }
    void with(int index, const std::function<void(const Record& row)>& action) const
    {
        const auto keepAlive = RowsModel::of(*this).contents().records;  // the action may replace the rows
        const auto& rows = RowsModel::of(*this).contents().rows;
        if (size_t(index) < rows.size()) action(*static_cast<const Record*>(rows[index].record));
    }
};

}
