#pragma once
// Draws a loaded picture of whatever kind it is.
//
//     DrawImgRecord(target, {x, y}, record);
//     DrawImgRecord(target, {x, y}, gauge, {.width = gauge.size.width * hp / maxHp});
//     DrawImgRecord(target.Clipped(list), {x, y}, icon, {.anchor = Anchor::Centre});

#include "Data/Images.h"
#include "Graphic/RenderTarget.h"
#include "Graphic/Scale.h"

#include <optional>

// Which point of the picture lies at the given place. The numbers are those of the data; any other means the
// top left corner.
enum class Anchor { TopLeft, LeftMiddle, RightMiddle, Centre, BottomMiddle };

struct ImageStyle {
    Anchor anchor = Anchor::TopLeft;
    std::optional<int> width = {}; // a gauge shows only its left part
};

Point GetImgRecordAlignedPos(Anchor anchor, const ImgRecord& record, Point at);

void DrawImgRecord(const RenderTarget& target, Point at, const ImgRecord& record,
                   const ImageStyle& style = {});

// With an opacity of 0 to 255. Plain blocks can't be translucent: they are there from 128 on.
void DrawImgRecordAlpha(const RenderTarget& target, Point at, const ImgRecord& record, int alpha,
                        Scale scale = {});
