#include "screens/store/SubPnlCardStrip.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/texts/General.h"
#include "ui/CardRow.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

void SubPnlCardStrip::Init(std::vector<Cards> offered)
{
    m_offered = std::move(offered);
    root.set("emptyText", Loc::General::key_NoCardsHere());
    root.onTapped("chosen(int)", [this](int index) {
        if (size_t(index) < m_held.size()) canvas.to<ui::ways::Store>().OpenCardInfoPanel(m_held[index]);
    });
    onChange({Topic::Cards}, [this] { refresh(); });
    refresh();
}

void SubPnlCardStrip::refresh()
{
    m_held.clear();
    QVariantList cards;
    for (const Cards card : m_offered) {
        const int count = client.cardCollection.GetCardCount(card);
        if (count < 1) continue;
        cards << ui::valuesOf(cardRow(*getCardDefinition(card), count, client.user.researches));
        m_held.push_back(card);
    }
    root.setIfDifferent("cards", cards);
}
