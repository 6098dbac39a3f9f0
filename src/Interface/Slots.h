#pragma once
// What slots hold, in any window: items, skills, goods. A window says where its slots are, what lies in them
// now and what may happen to it:
//
//     Slots({.at = {10, 185},
//            .content = [this](int i) { return LookOf(m_bag[i]); }, // or nothing
//            .source = Inventory,
//            .onClick = [this](int i) { ShowDetail(m_bag[i]); },
//            .onUse = [this](int i) { Use(m_bag[i]); },
//            .onDrop = [this](const Carried& what, int to) { m_moves.Begin(what, {Inventory, to}); },
//            .options = {.count = 30, .step = {38, 38}, .columns = 5}});
//
// Icons, amounts, names, drags and clicks are done here. Packets and sorting change the tables behind the
// slots at any time, so nothing in them is remembered: it is asked for whenever it is needed.

#include "Data/Images.h"
#include "Interface/Canvas.h"
#include "Interface/ScrollModel.h"
#include "Places/Carried.h"

struct SlotContent {
    std::int64_t id = 0; // of this very thing
    ImgRecord icon = {};
    std::string name = {}; // said under the pointer
    int amount = 1;
    int endurance = 4;    // 4 is like new, 0 worn out
    bool grey = false;    // can't be used now
    bool stack = false;   // a part of it may be carried away: the rest stays in sight
    bool indoors = false; // can't be put down on the map
};

enum class SlotShade { Usual, Grey, Rest, Carried, CarriedOutside };
void DrawSlotIcon(const Canvas& canvas, Point at, const SlotContent& content,
                  SlotShade shade = SlotShade::Usual);
void DrawSlotAmount(const Canvas& canvas, Point at, Size slot, int amount);
