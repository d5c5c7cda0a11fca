/*
 * Fills the panel for one abandoned forum: the type selects an entry in a table of text functions,
 * and its position there also selects the picture.
 */
#include "screens/profile/AncientForumInfoPanel.h"

#include "loc/texts/General.h"

using namespace Loc::General;

void AncientForumInfoPanel::Init(AncientForumTypes type)
{
    struct Story {
        TextFunction name;
        TextFunction text;
    };
    constexpr Story kStories[] = {{key_AncientForum1Name, key_AncientForum1Description},
                                  {key_AncientForum2Name, key_AncientForum2Description},
                                  {key_AncientForum3Name, key_AncientForum3Description},
                                  {key_AncientForum4Name, key_AncientForum4Description}};
    // Keeps the index inside the table: a type with value 5 would show the second story. The seal
    // gets the type itself.
    const auto number = size_t(type) % std::size(kStories);
    heading.setText(key_AncientForum());
    userSeal.ShowSealAsAncientForum(type);
    txtName.setText(kStories[number].name());
    txt.setText(kStories[number].text());
    // The pictures count from 1, so index 0 loads "ancient1".
    img.setSprite("AncientForumPanelImages/ancient" + std::to_string(number + 1));
}
