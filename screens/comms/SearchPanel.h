#pragma once

#include "model/rules/MailEnums.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"
#include "ui/Search.h"
#include "ui/Segments.h"

#include <set>

class BehaviourPnlCommunications;

// clang-format off

/// A player, or all members of an alliance or of a god's house, who are written to together.
RECORD(RecipientRow, Record,
    (std::string, id),
    (std::string, name),  // a player's; empty for all members
    (std::string, text),  // what the row shows, without markup
    (int32_t, kind, toInt(MailType::Normal)),
    (bool, isFavourite),
    (bool, isInRecipientsList),  // the right list
    // A name that stays in the left list after it was chosen, so that the others don't move under the pointer
    (bool, isAlreadyChosen))

// clang-format on

/// The choice of a letter's recipients: up to 32 players, or all members of the player's alliance or house.
class SearchPanel : public ui::Panel<"comms/SearchPanel"> {
public:
    using Panel::Panel;
    void Init(BehaviourPnlCommunications& frame);
    /// Stores a changed choice with the letter, though the player hasn't confirmed it.
    void keepChoice() const;

private:
    enum class List { Recent, City, Alliance, House, Favourites, Found };
    void setUpListButtons();
    void show(List list);
    void populateSearchList();
    std::vector<std::string> listedNames() const;
    /// Adds a player to the recipients, or addresses the letter to all members if the row stands for them.
    void ShouldAddToRecipientList(const RecipientRow& row);
    void toggleFavourites(const std::string& name);
    void addressLetter() const;
    RecipientRow rowOf(const std::string& name, bool isInRecipientsList) const;

    ui::Search m_search{root, "searchResultsSection/inpSearch"};
    ui::Segments m_listButtons{root, "searchResultsSection/pnlCityAlliance"};
    Label m_heading{root, "searchResultsSection/txtSearchResults"};
    Label m_count{root, "recipientsSection/txtRecipients"};
    ui::Rows<RecipientRow> m_results{root, "searchResultsSection/SearchList"};
    ui::Rows<RecipientRow> m_chosen{root, "recipientsSection/RecipientsList"};
    Button m_ok{root, "recipientsSection/btnOk"};

    BehaviourPnlCommunications* m_frame = nullptr;  // outlives this view
    List m_list = List::Recent;
    std::vector<List> m_lists;         // the list that each button opens
    std::vector<std::string> m_found;  // names that the search has found
    std::vector<std::string> m_recipients;
    std::set<std::string> m_justChosen;  // names chosen since the list was opened
};
