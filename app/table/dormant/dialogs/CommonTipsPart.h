#pragma once

#include "table/dormant/dialogs/TipsPart.h"

/// The tip box with RichTextMarkup for its message. It has no price form, always a cross, and every button closes it.
class CommonTipsPart : public TipsPart {
public:
    using TipsPart::TipsPart;

    QString getPartId() const override { return PanelId::RichTipBox; }
    bool isRich() const override { return true; }

private:
    void fill(const TipsInfo &info) override
    {
        TipsPart::fill({.info_txt = info.info_txt,
                        .left_click = info.left_click,
                        .mid_click = info.mid_click,
                        .right_click = info.right_click,
                        .close_click = info.close_click,
                        .left_txt = info.left_txt,
                        .right_txt = info.right_txt});
    }
};

/// It has no row in the registry.
class CommonVerticalTipsPart : public CommonTipsPart {
public:
    using CommonTipsPart::CommonTipsPart;

    bool isVertical() const override { return true; }
};
