#pragma once

class QQmlEngine;

namespace ui {

/// Gives templates the pictures that need no pixels of their own:
///     image://icon/[SHEET/]NAME[@tint]     assets/icons/SHEET/NAME.svg at the size asked for, black parts in the tint
///     image://seal/DESIGN                  a player's seal, see ui/ShieldManager.h
///     image://stone/marble | parchment     seamless grounds
///     image://stone/shadow | halo          soft shadows: a square to be stretched from its middle, a disc
void addPictures(QQmlEngine& engine);

}
