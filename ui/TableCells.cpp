#include "ui/TableCells.h"

#include "loc/Markup.h"
#include "ui/UserSealAndSurround.h"

PersonCell personCell(const Client& client, int64_t userID, const std::string& name)
{
    return {.seal = ui::sealOf(client, userID), .text = escaped(name)};
}
