#pragma once

#include "base/Find.h"
#include "loc/Numbers.h"
#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"
#include "ui/PoliticsPanelEnums.h"

#include <map>
#include <vector>

namespace ui {

/// The banner of a house: `GodBanner { objectName: "godBanner" }`.
struct GodBanner : Kind<"god"> {
    using Kind::Kind;
    /// The banner can't be tapped until UpdateListener allows it. `showFrill`: with its golden rod and hem.
    void SetGod(SenateGods god, bool showGodImg = true, bool showFrill = true) const
    {
        enable(false);
        set("god", toInt(god));
        set("showGodImg", showGodImg);
        set("showFrill", showFrill);
    }
    /// Shows a number on the banner; an empty text hides it.
    void SetText(const Text& text) const { set("num", text); }

    // Unused part of the agreed interface:
    void SetBannerScale(BannerScale scale) const { set("bScale", toInt(scale)); }
    void UpdateListener(bool isInteractable, Action listener) const
    {
        onTapped("clicked()", std::move(listener));
        enable(isInteractable);
    }
};

/// The banners of the seven houses, each with an amount: `HouseBannersCont { objectName: "houses" }`. Where glory is
/// delivered, taps choose the houses that get some.
struct HouseBannersCont : Kind<"amounts"> {
    using Kind::Kind;
    void Setup(ParentPanelType parent) const { set("pressable", parent == ParentPanelType::deliverGloryToHouses); }

    /// Shows only these houses with their amounts; an amount below 0 is hidden.
    void UpdateAllGodBannerNumbers(const std::map<SenateGods, int>& amounts) const
    {
        QVariantList texts;
        for (const SenateGods god : kAllGods) {
            const int* amount = findIn(amounts, god);
            if (!amount) texts << QVariant();  // hides the banner
            else if (*amount < 0) texts << QVariant(QString());
            else texts << QVariant(Text(FormatNumberToStringWithCommas(*amount)));
        }
        set("amounts", texts);
    }
    /// Returns the houses that are shown and chosen.
    std::vector<SenateGods> selected() const
    {
        const auto amounts = value("amounts").toList();
        const auto chosen = value("chosen").toList();
        return allWhere(kAllGods, [&](SenateGods god) {
            return amounts.value(toInt(god)).isValid() && chosen.value(toInt(god)).toBool();
        });
    }
    void onToggle(Action action) const { onTapped("toggled(int)", std::move(action)); }

    // Unused part of the agreed interface:
    /// Chooses all houses: banners that aren't chosen are faded.
    void DisplayHouseBannersAsFullyOpaque() const { set("chosen", QVariantList(toInt(SenateGods::none), true)); }
};

/// The portrait and name of a god: `GodProfileAndName { objectName: "god" }`.
struct GodProfileAndName : Kind<"god"> {
    using Kind::Kind;
    void SetGod(SenateGods god) const { set("god", toInt(god)); }

    // Unused part of the agreed interface:
    /// Greys the god out if inactive.
    void SetActive(bool isActive) const { set("active", isActive); }
};

}
