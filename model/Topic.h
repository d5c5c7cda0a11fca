#pragma once

/// What a game consists of, for whoever hears of changes. Of the deeds of one topic one is on its way at a time.
enum class Topic {
    City,       // the city's image: an update, or a deed written into it
    CityShown,  // another city, or none
    Balances,   // coins and points
    Research,
    Legions,
    Explorers,
    Cities,  // the player's own
    Empire,  // who owns what
    Cards,
    Reports,
    Mail,
    Chat,
    Alliance,
    Politics,
    Senate,
    Quests,
    Tutorial,
    Settings,
    Account,  // who is logged in, his Vavurod and card points
    Worlds,   // the list to choose from
    Loading,  // how far entering the game has come
    Count
};
