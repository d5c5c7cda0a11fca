#pragma once

#include "screens/empire/HomeOffer.h"
#include "screens/empire/modes/ReachMode.h"

namespace ui {
class UICanvasManager;
}

/// The player looks for a place for one of his cities. Provinces that are closed to it are grey; whatever he taps opens
/// as always, and a city offers its plots.
class ChooseHomeMode : public ReachMode {
public:
    ChooseHomeMode(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& offer);

    const HomeOffer offer;

    bool begin() override;
    bool tap(QPointF) override { return false; }
    void stepBack() override;
    void end() override;

private:
    ui::UICanvasManager& m_canvas;
    EmpireMap& m_map;
};

/// Lets him look for one, on the empire map.
void lookForHome(ui::UICanvasManager& canvas, EmpireMap& map, const HomeOffer& offer);
/// Who has no city is told what to do, and led to one that has room.
void lookForFirstHome(ui::UICanvasManager& canvas, EmpireMap& map);

/// What the map offers a place to just now: the city that he looks for one for, or the one that he plays.
HomeOffer currentOffer(const ui::UICanvasManager& canvas);
