#include "ui/Facts.h"

#include "base/ValueAt.h"
#include "ui/RecordValues.h"

namespace ui {

void Facts::setLines(const std::vector<Fact>& lines) const
{
    QVariantList shown;
    for (const Fact& line : lines) {
        QVariantMap map{{"name", line.name},     {"value", line.value},      {"sprite", line.sprite},
                        {"note", line.note},     {"next", line.next},        {"isBad", line.isBad},
                        {"isGood", line.isGood}, {"link", bool(line.onTap)}, {"hint", line.hint}};
        if (line.god != SenateGods::none) map["god"] = toInt(line.god);
        shown << map;
    }
    set("lines", shown);
    onTapped("tapped(int)", [lines](int index) {
        if (const Action onTap = valueAt(lines, index).onTap) onTap();
    });
}

void NamedFigures::setItems(const std::vector<NamedFigure>& items) const
{
    QVariantList shown;
    for (const NamedFigure& item : items) shown << valuesOf(item);
    set("items", shown);
}

}
