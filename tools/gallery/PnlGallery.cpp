#include "tools/gallery/PnlGallery.h"

#include "ui/UICanvasManager.h"

void PnlGallery::Init(const ui::Samples& samples)
{
    for (const auto& sample : samples.all) {
        const Button row(m_samples.add());
        row.setText(sample.name);
        row.onClick([this, sample] { sample.show(canvas); });
    }
}
