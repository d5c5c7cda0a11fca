#pragma once

#include "ui/BehaviourPanel.h"
#include "ui/Samples.h"

/// The list of samples. A tap opens one.
class PnlGallery : public ui::Panel<"gallery/PnlGallery"> {
public:
    using Panel::Panel;
    void Init(const ui::Samples& samples);

private:
    Group m_samples{content, "samples"};
};
