#pragma once

#include "client/Client.h"
#include "client/ClientEnums.h"
#include "client/Guide.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "model/rules/BattleEnums.h"
#include "model/shard/Shard.h"
#include "ui/Item.h"

#include <QElapsedTimer>

#include <memory>
#include <set>

class LayerData;
struct TutorialPrize;

namespace ui {
class UICanvasManager;
}

/// What the guide says at a moment, and where he points.
struct Advice {
    AdvType advisor = AdvType::none;
    std::string words{};
    Dircs corner = Dircs::South;  // of the screen, where he stands
    std::string button{};         // puts the words away; then:
    ui::Action deed{};
    bool isOneOfMany = false;  // a number in it has changed: it is said at once

    ui::Item control{};                                       // to be tapped …
    ui::Item figures{};                                       // that he speaks of: he doesn't stand on them
    std::optional<IPoint> spot{};                             // … or a tile of the city, or a cell of the battlefield
    bool isOnGoods = false;                                   // the sign over that tile
    bool isFlat = false;                                      // hardly anything stands there: it needs a ring
    std::optional<IPoint> drawnFrom{};                        // something is drawn to the spot from there
    std::optional<IPoint> sight{};                            // a tile that he speaks of, and only shows
    Dircs arrow = Dircs::South;                               // which way he points
    std::optional<std::pair<buildingTypes, IPoint>> place{};  // the only one where something may be built
    bool isWatching = false;                                  // what comes of his deed, before the next one
    bool isFree = false;                                      // whatever else the player does is right, too

    bool leads() const { return deed || control || spot; }
    /// Nothing else can be tapped.
    bool holds() const { return (leads() || isWatching) && !isFree; }
};

/// The newcomers' lessons. They keep nothing but what the player has read: asked several times a second, they go by
/// what stands in his city and what is open, so whatever he does instead, the next answer leads on from there.
class Lessons {
public:
    explicit Lessons(ui::UICanvasManager& canvas);
    ~Lessons();

    Advice next();
    void happened(GuideEvent event, IPoint at);
    /// A control by its name, wherever it lies in an open panel. None while it can't be seen.
    ui::Item control(std::string_view panel, const QString& name) const;

private:
    // ---- What the player sees
    const Shard* city() const { return m_client.shards.playingShard(); }
    bool isAtHome() const;
    std::optional<Building> forum() const;
    std::optional<EPtr> legion() const;
    bool hasLostMen() const;
    ui::Item onMap(const QString& name) const;
    /// The highest panel that keeps taps from the map.
    ui::Item cover() const;
    bool isCovered(const Advice& advice) const;
    int stock(Commodities commodity) const;
    IPoint spotFor(buildingTypes type, const char* place) const;
    /// Something of his will stand in a few seconds: he watches, and hears about the next thing afterwards.
    bool isAboutToStand() const;

    Advice lesson();

    // ---- Ways to say it
    Advice say(const std::string& words) const;
    Advice point(const std::string& words, const ui::Item& at, Dircs arrow, Dircs corner = Dircs::South) const;
    Advice point(const std::string& words, IPoint tile) const;
    /// Texts that he puts away one by one; nothing when he has read them all.
    std::optional<Advice> tell(std::initializer_list<std::string> words);
    Advice askToGoOn(const std::string& words, AdvType advisor);
    Advice reward(const TutorialPrize& prize);
    void goOn();
    void putAway(const char* panel) const;
    /// He has led there, and leads away again.
    void putAwayPages() const;
    Advice leave(const QQuickItem& panel) const;

    // ---- The fight
    Advice TASKFirstBattle();
    Advice TASKGoToBarracksAndRefreshTroops();
    Advice TASKSecondBattle();
    Advice TASKRankUp();
    Advice attack(IPoint goal, const std::string& words);
    Advice march(IPoint goal, const std::string& words);
    Advice choose(const QString& button, const std::string& wordsForLegion, const std::string& wordsForButton) const;
    std::optional<IPoint> standBeside(IPoint goal);

    // ---- The battles
    Advice fight();
    Advice countDeploys(Advice advice) const;
    Advice usePower(eTacticalPowers power, IPoint spot, const std::string& words);
    Advice placeTroops(const char* spots);
    void letRun(int ticks);
    void watchTheFight();

    // ---- Building
    Advice TASKBuildAHouse();
    Advice TASKBuildAWell();
    Advice TASKPlaceRoad();
    Advice TASKUnderstandCollectingWater();
    Advice TASKUpgradeHouse();
    Advice TASKResearchFishStorage();
    Advice TASKBuildAFishFarm();
    Advice TASKLearnAboutForumAndWorkers();
    Advice TASKUpgradeForum();
    Advice build(buildingTypes type, const char* place, const std::string& words);
    ui::Item openMenuAt(buildingTypes type);
    Advice collect(Commodities commodity, int needed, const std::string& words);
    std::optional<Advice> clearScrub(int woodNeeded, std::string (*words)());
    bool isOnPageOf(const Building& building) const;
    Advice upgrade(const Building& building, const std::string& words);
    std::optional<Advice> showShortage(const Building& building, Commodities missing, const std::string& way,
                                       const std::string& words);
    Advice comeHome() const;
    Advice hurry(const Building& building);

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    TutorialStates m_state = TutorialStates::NotActive;
    std::set<std::string> m_read;  // since this state began
    int m_stockAtStart = -1;
    bool m_hasMenuOpened = false;  // in this state
    QElapsedTimer m_sinceState;    // began
    QElapsedTimer m_sinceAsked;    // for the next one
    IPoint m_selected = IPoint::minusOne(), m_carried = IPoint::minusOne();
    std::unique_ptr<LayerData> m_layers;
    struct {
        IPoint from, goal;
        std::optional<IPoint> place;
    } m_stand;

    int m_volleys = 0, m_troops = 0, m_deploys = 0;  // in this battle
    bool m_hasAttacked = false, m_watches = false;
    Lifetime m_lifetime;
};
