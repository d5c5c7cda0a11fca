#include "screens/store/SubPnlCardsInPlay.h"

#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/texts/CardDescriptions.h"
#include "loc/texts/General.h"
#include "model/city/CityCards.h"
#include "model/rules/Cards.h"
#include "model/shard/PlayerSlots.h"
#include "ui/RecordValues.h"

using namespace Loc::General;

namespace {

std::optional<CardInPlayRow> rowOf(Cards type, DateTime now, int64_t secondsLeft, ResearchList researches)
{
    const CardDefinitionData* card = getCardDefinition(type);
    if (!card) return {};
    CardInPlayRow row{cardRow(*card, kNoCount, researches)};
    const bool worksOnlyWhenUsed = secondsLeft * 1s >= kLongestCard;
    if (worksOnlyWhenUsed) return row;
    row.until = now + secondsLeft * 1s;
    row.time.clear();  // the card's full duration; the panel shows the remaining time instead
    return row;
}

/// Returns the cards in play in the player's suburb, with the seconds that they have left.
std::vector<std::pair<Cards, int64_t>> cardsOfSuburb(const Client& client)
{
    std::vector<std::pair<Cards, int64_t>> cards;
    const auto slot = client.shards.citizen(client.user.userID);
    if (!slot) return cards;
    const int64_t now = client.shards.playingShard()->gameTick();
    for (const ShardInPlayCard& card : cityCardsInPlay(*slot, now))
        cards.emplace_back(card.cardType, (card.endTick() - now) / 1000);
    return cards;
}

}

void SubPnlCardsInPlay::Init()
{
    m_heading.setText(key_CardsInPlay());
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
    onNews({Topic::Cards, Topic::City, Topic::CityShown}, [this] { UpdateCardGroup(); });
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
    const DateTime now = client.serverClock.getCurrentSystemTime();
    std::vector<CardInPlayRow> rows;
    for (const InPlayAccountCard& card : client.user.AccountCardsActive())
        if (auto row = rowOf(card.cardType, now, (card.endTime - now) / 1s, client.user.researches))
            rows.push_back(std::move(*row));
    return rows;
}

std::vector<CardInPlayRow> SubPnlCardsInPlay::suburbCards() const
{
    std::vector<CardInPlayRow> rows;
    for (const auto& [card, secondsLeft] : cardsOfSuburb(client))
        if (auto row = rowOf(card, client.serverClock.getCurrentSystemTime(), secondsLeft, client.user.researches))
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
    constexpr int kLastSection = toInt(CardCityCentreSections::CityCentre_Coliseum);
    QVariantList lines;
    for (int section = 0; section <= kLastSection; ++section) {
        QVariantList cards;
        int64_t secondsLeft = 0;  // of the first card until its end, of the others until their start
        std::string name;         // of the card that works; it is the heading of the line
        for (const CityInPlayCard& card : getCityInPlayCards(*city, CardCityCentreSections(section))) {
            const CardDefinitionData* definition = getCardDefinition(card.cardType);
            const bool isWaiting = !cards.isEmpty();  // only a section's first card works; the others follow it
            if (!isWaiting) secondsLeft = (card.endTick - city->gameTick()) / 1000;
            auto row =
                rowOf(card.cardType, client.serverClock.getCurrentSystemTime(), secondsLeft, client.user.researches);
            if (!row) continue;
            row->isWaiting = isWaiting;
            if (isWaiting) secondsLeft += definition->durationSecs;  // until the next card starts
            else name = row->name;
            cards << ui::valuesOf(*row);
        }
        if (!cards.isEmpty()) lines << QVariantMap{{"name", ui::Text(name)}, {"cards", cards}};
    }
    return lines;
}
