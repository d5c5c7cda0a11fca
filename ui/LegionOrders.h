#pragma once

#include "loc/texts/Tooltips.h"
#include "ui/Colours.h"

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

}
