#pragma once

#include "loc/Numbers.h"
#include "model/rules/SenateEnums.h"
#include "ui/Controls.h"
#include "ui/PoliticsPanelEnums.h"

#include <map>
#include <vector>

namespace ui {

/// The cloth of a house: `GodBanner { objectName: "godBanner" }`.
struct GodBanner : Kind<"god"> {
    using Kind::Kind;
    /// It can't be tapped afterwards: UpdateListener comes second.
    void SetGod(SenateGods god, bool showGodImg = true, bool showFrill = true) const
    {
        set("pressable", false);
        set("god", toInt(god));
        set("showGodImg", showGodImg);
        set("showFrill", showFrill);
    }
    /// A number on it; an empty text hides it.
    void SetText(const Text& text) const { set("num", text); }

    // The game doesn't use these yet.
    void SetBannerScale(BannerScale scale) const { set("bScale", toInt(scale)); }
    void UpdateListener(bool isInteractable, Action listener) const
    {
        onTapped("clicked()", std::move(listener));
        set("pressable", isInteractable);
    }
};

/// The seven houses with an amount each: `HouseBannersCont { objectName: "houses" }`. Where glory is sent, a tap
/// chooses who gets some.
struct HouseBannersCont : Kind<"amounts"> {
    using Kind::Kind;
    void Setup(ParentPanelType parent) const { set("pressable", parent == ParentPanelType::deliverGloryToHouses); }

    /// Only those are shown, with their amounts; one below 0 has no number.
    void UpdateAllGodBannerNumbers(const std::map<SenateGods, int>& amounts) const
    {
        QVariantList texts;
        for (int god = 0; god < toInt(SenateGods::none); ++god) {
            const auto amount = amounts.find(static_cast<SenateGods>(god));
            texts << (amount == amounts.end() ? QVariant()
                      : amount->second < 0    ? QVariant(QString())
                                              : QVariant(Text(FormatNumberToStringWithCommas(amount->second))));
        }
        set("amounts", texts);
    }
    /// Those that are shown and chosen.
    std::vector<SenateGods> selected() const
    {
        std::vector<SenateGods> gods;
        const auto amounts = value("amounts").toList(), chosen = value("chosen").toList();
        for (int god = 0; god < toInt(SenateGods::none); ++god)
            if (amounts.value(god).isValid() && chosen.value(god).toBool())
                gods.push_back(static_cast<SenateGods>(god));
        return gods;
    }
    void onPick(Action action) const { onTapped("picked(int)", std::move(action)); }

    // The game doesn't use this yet.
    void DisplayHouseBannersAsFullyOpaque() const { set("chosen", QVariantList(toInt(SenateGods::none), true)); }
};

/// `GodProfileAndName { objectName: "god" }`
struct GodProfileAndName : Kind<"god"> {
    using Kind::Kind;
    void SetGod(SenateGods god) const { set("god", toInt(god)); }

    // The game doesn't use this yet.
    /// Grey while he isn't among the active ones.
    void SetActive(bool isActive) const { set("active", isActive); }
};

}
