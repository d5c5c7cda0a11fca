#pragma once

#include <QCache>
#include <QImage>

#include <functional>

class QQmlEngine;

namespace ui {

/// Provides generated pictures to QML:
///     image://icon/[SHEET/]NAME[@tint][~pixels]  assets/icons/SHEET/NAME.svg in this size, its black parts tinted
///     image://seal/DESIGN                        a player's seal, see ui/ShieldManager.h
///     image://stone/marble | parchment           seamless backgrounds
///     image://stone/shadow | halo                soft shadows: a square to be stretched, a disc
void addPictures(QQmlEngine& engine);

/// Mixes two colours. `share` is the part of the second one, from 0 to 1.
QRgb mixed(QRgb from, QRgb to, double share);

/// Returns a transparent picture to draw on.
QImage emptyPicture(QSize size);

/// Returns the side in pixels of a square picture for a request. `usual` is used if the request has no size.
int sideFor(const QSize& wanted, int usual = 128);

/// Returns a picture from the cache, or draws it. The cache's size is in kilobytes.
QImage cached(QCache<QString, QImage>& cache, const QString& key, const std::function<QImage()>& draw);

}
