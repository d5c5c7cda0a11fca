#include "ui/Controls.h"

#include <QQmlComponent>

namespace ui {

QVariantList listOf(const std::vector<Option>& options)
{
    QVariantList list;
    for (const auto& [text, sprite, hint, reason] : options)
        list << QVariantMap{{"text", text}, {"sprite", sprite}, {"hint", hint}, {"reason", reason}};
    return list;
}

Item Group::add() const
{
    auto* entry = value("entry").value<QQmlComponent*>();
    if (!entry) return {};
    auto* item = qobject_cast<QQuickItem*>(entry->beginCreate(entry->creationContext()));
    if (item) {
        item->setParent(get());
        item->setParentItem(get());
    }
    entry->completeCreate();
    return item;
}

Item Group::at(int index) const
{
    QQuickItem* entry = entries().value(index);
    return entry ? Item(entry) : add();
}

void Group::clear(int first) const
{
    for (auto* item : entries().mid(first)) {
        item->setVisible(false);  // hidden at once, even if the entry fades out
        item->setParentItem(nullptr);
        item->deleteLater();
    }
}

}
