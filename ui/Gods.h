#pragma once

#include "loc/GodTexts.h"
#include "model/records/GameSettingsDataCore.h"
#include "ui/Colours.h"
#include "ui/IconNames.h"
#include "ui/Text.h"

#include <QQmlEngine>

#include <algorithm>

namespace ui {

/// The seven gods for QML, by their numbers in SenateGods: 0 to 6, or `none`.
class Gods : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
    Q_PROPERTY(int none READ none CONSTANT)
public:
    static int none() { return toInt(SenateGods::none); }
    Q_INVOKABLE QColor colour(int god) const { return GetGodColor(SenateGods(god)); }
    Q_INVOKABLE QColor dye(int house) const { return GetHouseDye(SenateGods(house)); }
    Q_INVOKABLE QColor seatMetal(int ring) const { return GetSeatMetal(ring); }
    Q_INVOKABLE QString portrait(int god) const { return Text(GetVerticalGodImage(SenateGods(god))); }
    /// Returns the god's name in the names of pictures, which aren't translated.
    Q_INVOKABLE QString picture(int god) const { return Text(god == none() ? "" : nameOf(SenateGods(god))); }
    /// Returns the sprite of the god's sign; empty for none.
    Q_INVOKABLE QString sign(int god) const
    {
        const QString name = picture(god);
        return name.isEmpty() ? name : "GodBannerAndIcons-medium-" + name + "Medium";
    }
    /// Returns the sprite of the winner's banner in an epoch. The cloth is more worn in later epochs.
    Q_INVOKABLE QString bannerOfEpoch(int epoch) const
    {
        return Text("HouseGloryScreen/banner" + std::to_string(std::clamp(epoch, 1, kNumEpochs)));
    }
    Q_INVOKABLE QString name(int god) const { return Text(getHouseGodNameShort(SenateGods(god))); }
};

}
