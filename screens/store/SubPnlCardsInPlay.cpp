#include "screens/store/SubPnlCardsInPlay.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/GameTick.h"
#include "client/world/ServerClock.h"
#include "loc/texts/CardDescriptions.h"
#include "loc/texts/General.h"
#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "model/shard/PlayerSlots.h"
#include "ui/RecordValues.h"

using namespace Loc::General;

namespace {

std::optional<CardInPlayRow> rowOf(const Client& client, Cards type, DateTime until)
{
    const CardDefinitionData* card = getCardDefinition(type);
    if (!card) return {};
    CardInPlayRow row{cardRow(*card, kNoCount, client.user.researches)};
    if (waitsForUse(until - client.serverClock.getCurrentSystemTime())) return row;
    row.until = until;
    row.time.clear();  // the card's full duration; the panel shows the remaining time instead
    return row;
}

/// Returns the cards in play in the player's suburb.
std::vector<ShardInPlayCard> cardsOfSuburb(const Client& client)
{
    const auto slot = client.shards.citizen(client.user.userID);
    if (!slot) return {};
    return suburbCardsInPlay(*slot, client.shards.playingShard()->gameTick());
}

}

void SubPnlCardsInPlay::Init()
{
    Label(root, "txtHeader").setText(key_CardsInPlay());
    m_groups.setOptions({{key_Personal()}, {key_YourSuburb()}, {key_CityCenter()}});
    m_groups.onTap([this](int index) {
        m_group = ui::CardGroups(index);
        UpdateCardGroup();
    });
    // Start with the player's own cards, or if there are none, with the first group that has some.
    if (personalCards().empty()) {
        using enum ui::CardGroups;
        if (!suburbCards().empty()) m_group = suburb;
        else if (!cityLines().isEmpty()) m_group = cityCenter;
        m_groups.select(toInt(m_group));
    }
    m_cards.setEmptyText(key_NoCardsHere());
    m_note.setText(Loc::CardDescriptions::key_TimeRestsWithTheWorld());
    root.set("startsIn", key_QueuedIn());
    root.set("untilUsedText", Loc::CardDescriptions::key_WaitsForItsUse());
    onChange({Topic::Cards, Topic::City, Topic::CityShown}, [this] { UpdateCardGroup(); });
    UpdateCardGroup();
}

void SubPnlCardsInPlay::UpdateCardGroup()
{
    const QVariantList lines = m_group == ui::CardGroups::cityCenter ? cityLines() : QVariantList();
    root.setIfDifferent("lines", lines);
    m_note.show(m_group == ui::CardGroups::personal && !personalCards().empty());  // suburbs live on without the world
    if (m_group == ui::CardGroups::personal) m_cards.show(personalCards());
    else if (m_group == ui::CardGroups::suburb) m_cards.show(suburbCards());
    else m_cards.show(std::vector<CardInPlayRow>());
}

std::vector<CardInPlayRow> SubPnlCardsInPlay::personalCards() const
{
    std::vector<CardInPlayRow> rows;
    for (const InPlayAccountCard& card : client.user.AccountCardsActive())
        if (auto row = rowOf(client, card.cardType, card.endTime)) rows.push_back(std::move(*row));
    return rows;
}

std::vector<CardInPlayRow> SubPnlCardsInPlay::suburbCards() const
{
    std::vector<CardInPlayRow> rows;
    for (const ShardInPlayCard& card : cardsOfSuburb(client))
        if (auto row = rowOf(client, card.cardType, client.gameTick.timeOf(card.endTick())))
            rows.push_back(std::move(*row));
    return rows;
}

int SubPnlCardsInPlay::countOwn(const Client& client)
{
    return int(client.user.AccountCardsActive().size() + cardsOfSuburb(client).size());
}

QVariantList SubPnlCardsInPlay::cityLines() const
{
    const Shard* city = client.shards.playingShard();
    if (!city) return {};
    QVariantList lines;
    for (const CardCityCentreSections section : allCardSections()) {
        QVariantList cards;
        std::string name;  // of the card that works; it is the heading of the line
        for (int position = 0; const CityInPlayCard& card : getCityInPlayCards(*city, section)) {
            const bool isWaiting = position > 0;  // begins when the card before it ends
            const int64_t end = endOfCityCard(*city, section, isWaiting ? position - 1 : position);
            ++position;
            auto row = rowOf(client, card.cardType, client.gameTick.timeOf(end));
            if (!row) continue;
            row->isWaiting = isWaiting;
            if (!isWaiting) name = row->name;
            cards << ui::valuesOf(*row);
        }
        if (!cards.isEmpty()) lines << QVariantMap{{"name", Text(name)}, {"cards", cards}};
    }
    return lines;
}
