#pragma once

#include "model/rules/EmpireMapEnums.h"
#include "model/rules/SenateEnums.h"

#include <QColor>

#include <string>

/// Fonts, and colours of houses, gods and regions, which are the same in the whole game.
namespace ui {

// Fonts of ui/controls/Style.qml, which loads them, for texts on maps.
inline constexpr const char* kWrittenFont = "Linux Libertine O";
inline constexpr const char* kCarvedFont = "Quattrocento";
constexpr int kAnySize = -1;  // of a QFont, for Lettering and Numerals, which choose it

// Its colours, for classes that choose among them.
inline constexpr const char* kParchment = "#f1e5cb";
inline constexpr const char* kBronzeLight = "#ecd39c";
inline constexpr const char* kBronze = "#ad8348";
inline constexpr const char* kDusk = "#2b1722";
inline constexpr const char* kTyrian = "#72204f";
inline constexpr const char* kLaurel = "#5c7440";
inline constexpr const char* kClay = "#a5432a";
inline constexpr const char* kStone = "#dfd3bd";
inline constexpr const char* kLeaf = "#49602f";
inline constexpr const char* kInk = "#2e1b18";
inline constexpr const char* kIvory = "#fbf3e1";
inline constexpr const char* kGold = "#f0cf86";
inline constexpr const char* kNews = "#009100";
inline constexpr const char* kUrgent = "#b40000";

/// Returns the text in red, for goods that the player lacks and for reasons why something isn't possible.
std::string inRed(const std::string& text);
/// Returns the text in bold green, for good news about a row of a table.
std::string inGreen(const std::string& text);

/// Returns the god's colour; sand for none.
QColor GetGodColor(SenateGods god);
/// Returns the colour of the house's god in a stronger shade, for small signs on marble. SenateGods::none gives cream,
/// for alliances without a house; -1, which means no alliance, gives a dark colour.
QColor GetHouseDye(SenateGods house);
/// Returns the metal of a senate seat's rim. In the circle each ring has one: gold, platinum, silver, copper, iron. The
/// seats of the chambers, ring -1, have bronze.
QColor GetSeatMetal(int ring);
/// Returns the region's colour; white for none.
QColor GetProvinceZoneColor(ProvinceZones region);
/// Returns a pale colour of the map, or of a god, in the shade that texts on parchment need.
QColor forText(QColor pale);

}
