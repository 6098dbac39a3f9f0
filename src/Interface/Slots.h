#pragma once
// Slots in any window, for items, skills or goods. A window declares where its slots are, what is in them
// now, and what the player can do with it:
//
//     Slots({.at = {10, 185},
//            .content = [this](int i) { return LookOf(m_bag[i]); }, // or nothing for an empty slot
//            .source = Inventory,
//            .onClick = [this](int i) { ShowDetail(m_bag[i]); },
//            .onUse = [this](int i) { Use(m_bag[i]); },
//            .onDrop = [this](const Carried& what, int to) { m_moves.Begin(what, {Inventory, to}); },
//            .options = {.count = 30, .step = {38, 38}, .columns = 5}});
//
// Icons, amounts, names, dragging and clicks are handled here. Packets and sorting can change the tables
// behind the slots at any time, so nothing is stored: the content is asked for whenever it is needed.

#include "Data/Images.h"
#include "Interface/Canvas.h"
#include "Interface/ScrollModel.h"
#include "Places/Carried.h"

struct SlotContent {
    std::int64_t id = 0; // id of this single thing
    ImgRecord icon = {};
    std::string name = {}; // hover text
    int amount = 1;
    int endurance = 4;    // 4: like new, 0: worn out
    bool grey = false;    // can't be used now
    bool stack = false;   // only a part may be taken, so the slot isn't emptied while it is carried
    bool indoors = false; // can't be dropped on the map
};

enum class SlotShade { Usual, Grey, Rest, Carried, CarriedOutside };
void DrawSlotIcon(const Canvas& canvas, Point at, const SlotContent& content,
                  SlotShade shade = SlotShade::Usual);
void DrawSlotAmount(const Canvas& canvas, Point at, Size slot, int amount);
