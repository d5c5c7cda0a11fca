#pragma once

#include "screens/battle/map/BattleBrush.h"

struct ShardArmy_Army;

/// The ground of a battle with everything that never moves: the map's rocks and trees, the enemy's camp, and the woods
/// around. The same map always looks the same.
class Battlefield {
public:
    Battlefield(BattleSprites& sprites, const ShardArmy_Army& army);

    /// Writes two layers that blend: grass everywhere, and earth where it is worn.
    void layGround(engine::MapLayer& meadow, engine::MapLayer& earth) const;
    void draw(BattleBrush& brush) const;

private:
    struct Thing {
        const Sides* sides;
        QVector3D position;
        float facing = 0;
        float scale = 1;
    };
    void add(const std::string& name, double x, double y, double scale = 1, double facing = 0);
    void addObstacles(int mapID);
    void addCamp();
    void addEdge();
    void addWoods();
    bool isFree(double x, double y, double distance) const;
    double wear(double x, double y) const;

    BattleSprites& m_sprites;
    std::vector<Thing> m_things;
    std::vector<QVector3D> m_fires;
    std::vector<QPointF> m_posts;  // where the defenders stand
    int m_seed;
};
