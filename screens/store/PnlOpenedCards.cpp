#include "screens/store/PnlOpenedCards.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "screens/store/PacksOnSale.h"
#include "ui/CardRow.h"
#include "ui/RecordValues.h"
#include "ui/UICanvasManager.h"

#include <algorithm>
#include <utility>

using namespace Loc::General;

namespace {

constexpr struct {
    const char* name;
    TextFunction text;
    int count;
} kButtons[] = {{"btnOpenOneMore", key_OpenOneMore, 1},
                {"btnOpenThreeMore", key_OpenThreeMore, 3},
                {"btnOpenTenMore", key_OpenTenMore, 10}};

}

void PnlOpenedCards::Init(const std::vector<Cards>& cards, int packID)
{
    for (const auto& [name, text, count] : kButtons) {
        const Button button(m_buttons, name);
        button.setText(text());
        button.onSilentClick([this, count = count] { OpenMorePacks(count); });
    }
    onChange({Topic::Cards}, [this] { showPacksLeft(); });
    SetupGrid(cards, packID);
}

void PnlOpenedCards::SetupGrid(const std::vector<Cards>& cards, int packID)
{
    m_packID = packID;
    root.set("isOpeningMore", false);
    // The cards of another pack may arrive before the player has seen these: then all are shown together.
    const bool hasUnseenCards = root.value("numFaceDown").toInt() > 0;
    if (!hasUnseenCards) m_cards.clear();
    for (const Cards card : cards)
        if (const CardDefinitionData* definition = getCardDefinition(card)) m_cards.push_back(definition);
    // From common to rare: the last card is turned over first. Within a tier they are ordered by type, so that equal
    // cards lie side by side.
    std::ranges::sort(m_cards, {},
                      [](const CardDefinitionData* card) { return std::pair(card->tier, -toInt(card->cardType)); });
    QVariantList shown;
    for (const CardDefinitionData* card : m_cards)
        shown << ui::valuesOf(cardRow(*card, kNoCount, client.user.researches));
    root.set("numFaceDown", int(shown.size()));  // before the cards, so that none appears face up
    root.set("cards", shown);
    showPacksLeft();
}

void PnlOpenedCards::showPacksLeft()
{
    const int packsLeft = client.cardCollection.getNumCardPacks(m_packID);
    heading.setText(key_CardsFromPack() + " (" +
                    fill(key_CardPacksLeft(), {FormatNumberToStringWithCommas(packsLeft)}) + ")");
    // The number falls as soon as packs are sent for opening, and rises again if the server refuses.
    if (packsLeft > std::exchange(m_packsLeft, packsLeft)) root.set("isOpeningMore", false);
    for (const auto& button : kButtons) Item(m_buttons, button.name).enable(packsLeft >= button.count);
}

void PnlOpenedCards::OpenMorePacks(int count)
{
    if (openPacks(canvas, m_packID, count)) root.set("isOpeningMore", true);
}
