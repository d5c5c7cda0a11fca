#pragma once

#include "ui/Controls.h"

#include <vector>

namespace ui {

/// Pictures in a row, of which the middle one is chosen.
struct AlbumFlow : Kind<"items"> {
    struct Entry {
        Text text{};
        Text sprite{};
    };

    using Kind::Kind;

    void UpdateData(const std::vector<Entry>& entries) const
    {
        QVariantList shown;
        for (const Entry& entry : entries) shown << QVariantMap{{"text", entry.text}, {"sprite", entry.sprite}};
        set("items", shown);
    }
    int GetCurrentlySelectedCellIndex() const { return std::max(0, value("at").toInt()); }
    /// -1 means the first.
    void ScrollToTargetIndex(int index, bool instant) const
    {
        QMetaObject::invokeMethod(get(), "show", Q_ARG(QVariant, std::max(0, index)), Q_ARG(QVariant, instant));
    }
    /// A tap on the middle one.
    void onChoose(std::function<void(int index)> action) const
    {
        on("chosen()", [action = std::move(action), album = *this] { action(album.GetCurrentlySelectedCellIndex()); });
    }
};

}
