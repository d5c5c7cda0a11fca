/*
 * Draws the fixed landscape of the empire map from a table of pictures. The constructor creates
 * the layers, sorts the rows into bands by their y and gives each layer a function that writes the
 * features of its band. After that, update() adapts only opacity and scale to the view's height.
 */
#include "screens/empire/map/CountryLayers.h"

#include "model/rules/RuleTables.h"
#include "screens/empire/map/EmpireZoom.h"
#include "screens/empire/map/GroundShapes.h"

#include <algorithm>

namespace {

constexpr int kBands = 16;      // strips of the map; see CountryLayers::Band
constexpr double kScale = 3.5;  // map units per unit of the pictures
constexpr double kShadowAlpha = 0.2;

RULE_ROW(CountryPicture, (std::string, picture), (double, x), (double, y), (double, scale))
const RuleTable<CountryPicture> kCountry("empire/country");

}

CountryLayers::CountryLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites)
{
    constexpr double kBandHeight = GroundShapes::kHeight / kBands;
    constexpr double kMargin = 14;  // map units; pictures reach out of their band
    // All shadows get their layers first, so that they lie below all pictures.
    for (int i = 0; i < kBands; ++i) m_bands.emplace_back().shadows = &canvas.addLayer(sprites.textures());
    for (int i = 0; i < kBands; ++i) {
        m_bands[i].pictures = &canvas.addLayer(sprites.textures());
        // As y grows northwards, band 0 is the strip that ends at kHeight, and the last band
        // starts near 0.
        const QRectF area(0, GroundShapes::kHeight - (i + 1) * kBandHeight, GroundShapes::kWidth, kBandHeight);
        m_bands[i].pictures->area = m_bands[i].shadows->area = area.adjusted(-kMargin, -kMargin, kMargin, kMargin);
    }
    for (const auto& [name, x, y, scale] : kCountry.rows()) {
        // Counts from the northern edge: y = kHeight gives band 0. At y = 0 the division gives 16,
        // which clamp() brings back to 15, the last band; points off the map end up in the nearest
        // band too.
        const int band = std::clamp(int((GroundShapes::kHeight - y) / kBandHeight), 0, kBands - 1);
        m_bands[band].features.push_back(
            {.picture = &sprites.find(name),
             .position = {float(x), float(y), 0},
             .scale = kScale * scale,
             .hasShadow = name.starts_with("wood") || name.starts_with("mountain")});  // all others lie flat
    }
    // The functions keep references to elements of m_bands and run later, so the vector must not
    // grow or be replaced from here on.
    for (Band& band : m_bands) {
        band.shadows->write = [&band] {
            for (const Feature& feature : band.features)
                if (feature.hasShadow)
                    addShadow(*band.shadows, *feature.picture, feature.position, kRight, kAhead, kShadowAlpha,
                              feature.scale);
        };
        band.pictures->write = [&band] {
            for (const Feature& feature : band.features)
                addPicture(*band.pictures, *feature.picture, feature.position, engine::kUntinted, feature.scale);
        };
    }
}

void CountryLayers::update(double height)
{
    // Shadows fade by this and by their own factor: 0.5 and 0.5 leave 0.25.
    const double opacity = opacityBelow(eZoomDistances::subregionLineThreshold, height);
    for (const Band& band : m_bands) {
        band.pictures->opacity = opacity;
        band.shadows->opacity = opacity * opacityOfShadows(height);
        band.pictures->scale = scaleOfPictures(height, /*growth=*/0.25);
    }
}
