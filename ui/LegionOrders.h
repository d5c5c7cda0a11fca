#pragma once

#include "loc/Markup.h"
#include "loc/texts/Battles.h"
#include "loc/texts/Tooltips.h"
#include "model/rules/Legions.h"
#include "ui/Colours.h"
#include "ui/RadialUIHelper.h"

namespace ui {

/// A button in the ring of a legion or another army: its picture, its hint and its colour.
struct OrderLook {
    const char* sprite;
    TextFunction title;
    TextFunction body;
    const char* face = kTyrian;  // kClay for attacks
};

// The orders that a legion can get in a city as well as on the empire map.
namespace orders {
using namespace Loc::Tooltips;
inline constexpr OrderLook kMove{"IcnMove", key_LegionUIMoveTitle, key_LegionUIMoveBody};
inline constexpr OrderLook kFort{"IcnFort", key_LegionUIFortTitle, key_LegionUIFortBody};
inline constexpr OrderLook kCohorts{"IcnBarracks", key_LegionUICohortsTitle, key_LegionUICohortsBody};
inline constexpr OrderLook kGoHome{"IcnHome", key_LegionUIGoHomeTitle, key_LegionUIGoHomeBody};
/// Leads back to the ring's first buttons.
inline constexpr OrderLook kBack{"IcnBack", key_LegionUIBackTitle, key_LegionUIBackBody, kDusk};
}

/// Shows on the ring's button with the look `kCohorts` how many of the legion's places for cohorts are empty.
inline void showEmptyPlaces(const RadialUIHelper& ring, int function, const Legion& legion)
{
    const int places = countEmptyPlaces(legion);
    const std::string note = fill(Loc::Battles::key_EmptyPlacesForCohorts(), {std::to_string(places)});
    ring.setBubble(function, bubbleText(places));
    ring.button(function).setHint(orders::kCohorts.title(), places ? note : orders::kCohorts.body());
}

}
