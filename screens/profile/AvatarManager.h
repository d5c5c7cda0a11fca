#pragma once

#include "client/account/AvatarData.h"

#include <QQuickImageProvider>

/// Draws avatars for QML files, which load them from "image://avatar/BYTES/VIEW". With "/bust" at the end of the
/// address, the avatar has no background. `picture` returns the address.
class AvatarManager : public QQuickImageProvider {
public:
    AvatarManager() : QQuickImageProvider(Image) {}

    /// `DisplayBustOnly` leaves the background out.
    static QString picture(const AvatarData& avatar, FieldOfView view, bool DisplayBustOnly = false);
    static int GetBustCount(BustCategory category);
    /// Returns how many directions of light this pack has.
    static int GetLightCount(LightingPack pack);

    QImage requestImage(const QString& id, QSize* size, const QSize& wanted) override;

private:
    QImage draw(const AvatarData& avatar, FieldOfView view, bool isBustOnly, int resolution);
};
