#pragma once
// Draws a loaded picture of any kind.
//
//     DrawImgRecord(target, {x, y}, record);
//     DrawImgRecord(target, {x, y}, gauge, {.width = gauge.size.width * hp / maxHp});
//     DrawImgRecord(target.Clipped(list), {x, y}, icon, {.anchor = Anchor::Centre});

#include "Data/Images.h"
#include "Graphic/RenderTarget.h"
#include "Graphic/Scale.h"

#include <optional>

// Which point of the picture is placed at the given position. The values are those in the data files; any
// other value means the top left corner.
enum class Anchor { TopLeft, LeftMiddle, RightMiddle, Centre, BottomMiddle };

struct ImageStyle {
    Anchor anchor = Anchor::TopLeft;
    std::optional<int> width = {}; // draws only the left part, for gauges
};

Point GetImgRecordAlignedPos(Anchor anchor, const ImgRecord& record, Point at);

void DrawImgRecord(const RenderTarget& target, Point at, const ImgRecord& record,
                   const ImageStyle& style = {});

// Draws with an opacity of 0 to 255. Blocks can't be translucent: they are only drawn from 128 on.
void DrawImgRecordAlpha(const RenderTarget& target, Point at, const ImgRecord& record, int alpha,
                        Scale scale = {});
