/*
 * Turns the catalogue of card packs into values that QML can show, and carries out the buying and
 * opening of packs for the shop's screens. The functions keep no state of their own: prices,
 * holdings and requests belong to the CardCollection, which they are given or reach through the
 * canvas. A purchase is first checked against what the player can afford, then sent, and its
 * result comes back later through a callback. Opening tells at once whether it has begun.
 */
#include "screens/store/PacksOnSale.h"

#include "client/Client.h"
#include "client/store/CardCollection.h"
#include "engine/AudioManager.h"
#include "loc/CardTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "model/rules/ErrorCodes.h"
#include "ui/CardLooks.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"
#include "ui/UICanvasManager.h"

using ui::Text;

QVariantMap packOnSale(const CardCollection& collection, const ZelcorCardPackCatalogueEntry& entry)
{
    // The look is found by the entry's name, but the number of packs held by its id.
    const ui::PackLook look = ui::lookOf(GetCardPackEnumFromProfileSystemNameIdent(entry.name));
    // A pack that the game doesn't know has no look, only the catalogue's name.
    return {{"name", look.name.empty() ? Text(escaped(entry.name)) : Text(look.name)},
            {"sprite", Text(look.sprite)},
            {"glow", look.glow},
            {"price", Text(FormatNumberToStringWithCommas(entry.price))},
            {"count", collection.getNumCardPacks(entry.id)}};
}

QVariantList packsOnSale(const CardCollection& collection)
{
    QVariantList packs;
    // Keeps the catalogue's order, because PnlStorefront takes the index of a tapped pack as an
    // index into the same catalogue.
    for (const ZelcorCardPackCatalogueEntry& entry : collection.cardPackCatalogue())
        packs << packOnSale(collection, entry);
    return packs;
}

std::string aureiText(int64_t amount) { return ui::exactAmountWithIcon(Commodities::fakeVavurod, amount); }

void buyPacks(ui::UICanvasManager& canvas, const Lifetime& owner, int32_t packID, int32_t count,
              std::function<void(bool isBought)> then)
{
    CardCollection& collection = canvas.client.cardCollection;
    // Another device may have spent the aurei while the player was deciding.
    if (!collection.CheckIfCanAfford(packID, count)) {
        canvas.client.showError(ErrorCodes::ERROR_CODE__BUYCARDPACK__NOT_ENOUGH_VAVUROD, {});
        // Here `then` runs before buyPacks returns; after a request it runs when the answer
        // arrives.
        return then(false);
    }
    // The guard ties `then` to `owner`, while the note and the sound need nothing but the canvas.
    const auto onAnswer = [&canvas, then = owner.guard(std::move(then))](bool isBought) {
        then(isBought);
        if (!isBought) return;
        ui::ShowNote(canvas, Loc::General::key_PurchaseSuccessful());
        canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::PurchaseCardPack);
    };
    // The player learns the result even if `owner` has ended.
    collection.BuyCardPack(packID, count, Lifetime::forever(), onAnswer);
}

bool openPacks(ui::UICanvasManager& canvas, int32_t packID, int32_t count)
{
    if (!canvas.client.cardCollection.OpenCardPack(packID, count)) return false;
    using enum engine::SoundEffectTypes;
    // One pack has its own sound; 3 or 10 packs share the other.
    canvas.audio.PlaySoundEffect(count == 1 ? OpenOneCardPack : OpenManyCardPacks);
    return true;
}
