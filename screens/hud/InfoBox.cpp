/*
 * Fills the box from a CounterInfo and remembers which counter or commodity it describes, so that
 * its owner can refresh it with update() and recognise a second tap.
 */
#include "screens/hud/InfoBox.h"

#include "client/hud/TopBar.h"

void InfoBox::show(const CounterInfo& info, const ui::Item& anchor, InfoType type, Commodities commodity)
{
    m_shownType = type;
    m_shownCommodity = commodity;
    update(info);
    m_box.set("anchor", QVariant::fromValue(anchor.get()));
    m_box.show();
    m_box.call("followAnchor");
}

void InfoBox::update(const CounterInfo& info) const
{
    QVariantList rows;
    QStringList advice;
    for (const auto& [name, value] : info.rows)
        rows << QVariantMap{{"name", ui::Text(name)}, {"value", ui::Text(value)}};
    for (const std::string& line : info.advice) advice << ui::Text(line);
    m_box.set("title", info.title);
    m_box.setIfDifferent("rows", rows);
    m_box.setIfDifferent("advice", advice);
}

void InfoBox::hide()
{
    m_box.hide();
    // A shown commodity has the type none too, which is why isShowing() also tests visibility.
    m_shownType = InfoType::none;
    m_shownCommodity = Commodities::nothing;
}
