/*
 * Keeps a card collection for each canvas in a child object that is found by its name. keepCards()
 * has to run before cardsOf(), which dereferences what it finds.
 */
#include "screens/store/CardsHeld.h"

#include "client/Act.h"
#include "client/Notices.h"
#include "client/store/CardCollection.h"
#include "ui/UICanvasManager.h"

#include <QTimer>

namespace {

constexpr const char* keeperName = "cardsHeld";

class Keeper : public QObject {
public:
    explicit Keeper(ui::UICanvasManager& canvas)
        : QObject(&canvas),
          cards(canvas.client.user, canvas.client.deeds),
          m_client(canvas.client)
    {
        setObjectName(keeperName);
        m_client.notices.listen(Topic::CityShown, m_lifetime, [this] { cityShown(); });
        connect(&m_timer, &QTimer::timeout, this, [this] { cards.update(); });
        // In milliseconds, so the collection is updated every 10 seconds.
        m_timer.start(10'000);
    }

    CardCollection cards;

private:
    void cityShown()
    {
        const int64_t player = m_client.shards.playingShard() ? m_client.user.userID : 0;
        // Moving between cities as the same player changes nothing. Without a city the player
        // counts as 0, so the cards are forgotten and not asked for again.
        if (std::exchange(m_player, player) == player) return;
        cards.forget();
        if (player > 0 && !m_client.calls.accountToken.empty()) cards.refresh();
    }

    Client& m_client;
    int64_t m_player = 0;
    QTimer m_timer;
    Lifetime m_lifetime;
};

}

CardCollection& cardsOf(const ui::UICanvasManager& canvas)
{
    return static_cast<Keeper*>(canvas.findChild<QObject*>(keeperName))->cards;
}

void keepCards(ui::UICanvasManager& canvas) { new Keeper(canvas); }
