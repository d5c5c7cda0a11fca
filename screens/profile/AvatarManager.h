#pragma once

#include "client/account/AvatarData.h"

#include <QQuickImageProvider>

/// Draws likenesses for panels: image://avatar/BYTES/VIEW, as picture() names them.
class AvatarManager : public QQuickImageProvider {
public:
    AvatarManager() : QQuickImageProvider(Image) {}

    /// `DisplayBustOnly` leaves the background out.
    static QString picture(const AvatarData& avatar, FieldOfView view, bool DisplayBustOnly = false);
    static int GetBustCount(BustCategory category);
    /// How many lights a pack has to choose from.
    static int GetLightCount(LightingPack pack);

    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;

private:
    QImage draw(const AvatarData& avatar, FieldOfView view, bool isBustOnly, int resolution);
};
