/*
 * Lays out the window about another player from data that OthersEquipment holds and from the
 * container of viewed items. The callbacks read both anew whenever they are called, so an answer
 * from the server appears without anything being copied into the window. Clicking an item hands it
 * back to OthersEquipment for its details, and closing the window makes OthersEquipment forget the
 * player.
 */
#include "OthersEquipment/OthersEquipView.h"

#include "OthersEquipment/OthersEquipment.h"

OthersEquipView::OthersEquipView(Ui& ui, const GameTools& game, OthersEquipment& equipment)
    : window{ui, {.id = Id, .background = {"gamein", 4, 0}, .at = {0, 127}, .size = {230, 333}}},
      m_equipment{equipment} {
    AddSlots(game);
    GameButtons({{36, [this] { Hide(); }}, {35, [this] { Hide(); }, {.key = Key::Escape}}});
    Pictures({{[this](int) {
                   const auto& person = m_equipment.person();
                   // The portraits are numbered in rows of four: row 1, column 2 gives picture 6.
                   return PictureId{"gamein", 2, 4 * person.row + person.column};
               },
               {15, 20},
               {.when = [this] {
                   const auto& person = m_equipment.person();
                   // Without a name no answer has been stored yet, and numbers from 8 on have no
                   // portrait here.
                   return !person.name.empty() && 4 * person.row + person.column < 8;
               }}}});
    AddTexts();
}

void OthersEquipView::AddSlots(const GameTools& game) {
    struct Slot {
        int record; // slot in the container of viewed items
        Point at;
    };
    // The records are not continuous: 11 to 13 have no place in this window.
    constexpr Slot slots[] = {{0, {66, 134}},  {1, {28, 172}},  {2, {66, 172}},   {3, {104, 172}},
                              {4, {28, 210}},  {5, {66, 210}},  {6, {104, 210}},  {7, {66, 248}},
                              {8, {164, 172}}, {9, {164, 210}}, {10, {164, 134}}, {14, {104, 134}},
                              {15, {28, 134}}};
    const World& world = game.world;
    const auto item = [&world](int record) -> const equip_data& {
        return world.items[{ItemContainer::Viewed, record}];
    };
    // Each slot is added on its own, with its record as the first number, so the callbacks receive
    // the record itself as i and not the position in the table.
    for (const auto& [record, at] : slots)
        Slots({.at = at,
               .content = [&world, item](int i) -> std::optional<SlotContent> {
                   const equip_data& worn = item(i);
                   if (worn.empty()) return {};
                   return SlotContent{.id = worn.id,
                                      .icon = world.data.itemPictures.Icon(worn.icon_index),
                                      .name = worn.name,
                                      .endurance = worn.endurance};
               },
               .onClick = [this, item](int i) { m_equipment.Read(item(i)); },
               .size = {38, 38},
               .options = {.first = record}});
}

void OthersEquipView::AddTexts() {
    const auto person = [this]() -> const OthersEquipment::Person& { return m_equipment.person(); };
    const RowOptions besidePicture{.width = 92};
    Texts({{[person] { return person().name; }, {182, 28}, Align::Centre, "$9$P", besidePicture},
           {[person] { return person().title; }, {182, 45}, Align::Centre, "$8", besidePicture},
           {[person] { return person().more; }, {182, 60}, Align::Centre, "$8", besidePicture}});
    constexpr Point values[] = {{74, 90}, {74, 106}, {182, 90}, {182, 106}};
    // The callback copies i, because it runs long after the loop has moved on.
    for (std::size_t i = 0; const Point at : values) {
        Texts({{[person, i] { return person().values[i]; }, at, Align::Centre, "$9$P"}});
        ++i;
    }
}

void OthersEquipView::OnOpen(int) { m_ui.windows.close_all_windows(0, Id); }
// Forgetting also clears the wanted player, so an answer that comes after closing doesn't open the
// window again.
void OthersEquipView::OnClose() { m_equipment.Forget(); }
