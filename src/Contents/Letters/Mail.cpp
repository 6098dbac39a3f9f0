/*
 * Builds the post box window and connects its controls to PostBox and its parcel. The constructor
 * creates the controls of all three pages once, and the modes in their options decide on which
 * page they appear. Show leads to OnOpen, which opens or closes the parcel and empties the form.
 * Texts and pictures are given as functions that fetch the current letter data, while Send passes
 * the contents of the edit boxes to the parcel.
 */
#include "Letters/Mail.h"

#include "Graphic/TextCodes.h"
#include "Interface/OwnText.h"
#include "Play/Items/ItemDetail.h"

namespace {

enum Box { RecipientBox = 67, TitleBox, TextBox, GoldBox, LetterBox };

constexpr ButtonLook Tab{"CommonUIBtn", 10, {0, 1, 2, 3}, {97, 22}};
constexpr ButtonLook Small{"CommonUIBtn", 0, {0, 1, 2, 3}, {50, 22}};
// Positions of two such buttons, and of their text.
constexpr Point Left{154, 434}, Right{214, 434}, Middle{28, 5};

constexpr Point Icon{44, 130};
// Rows has to equal the visible count of m_scroll in the header. Row 2, for example, has its
// picture at y = 130 + 2 * 57 = 244.
constexpr int Rows = 5, Step = 57;
constexpr Point LetterSlot{28, 361}, FormSlot{27, 338}; // position of the first slot
constexpr int SlotStep = 45;

} // namespace

Mail::Mail(Ui& ui, const GameTools& game, PostBox& post)
    : window{ui, {.id = Id, .images = {{"Mail", "data\\inter\\Mail.dat"}}, .background = {"Mail"}}},
      m_post{post} {
    AddFrame();
    AddList(game);
    AddLetter(game);
    AddForm(game);
}

void Mail::AddFrame() {
    // The comparison marks the first tab on both the List and Reading pages, and the second only
    // while writing. Neither tab works while the parcel is leaving, so the form stays in view
    // until the server has answered or the wait is over.
    const auto tab = [this](bool writes) {
        return RowOptions{.enabled = [this] { return !m_post.parcel.isLeaving(); },
                          .checked = [this, writes] { return (mode() == Writing) == writes; }};
    };
    // The button handlers keep copies of this function, because the local one is gone when
    // AddFrame returns.
    const auto open = [this](Mode page, const char* log) {
        m_ui.log.Write(log);
        Show(page);
    };
    Buttons({{512, TopRight(-2, 3), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {500, {29, 66}, Tab, [open] { open(List, "[우편물수신]"); }, tab(false)},
             {501, {145, 66}, Tab, [open] { open(Writing, "[우편물발신]"); }, tab(true)}});
    Texts({{OwnText("邮局"), {143, 12}, Align::Centre, "$6"},
           {OwnText("收到的信"), {72, 71}, Align::Centre},
           {OwnText("写信"), {188, 71}, Align::Centre}});
}

void Mail::AddList(const GameTools& game) {
    const RowOptions here{.modes = {List}}, rows{.count = Rows, .step = {0, Step}, .modes = {List}};
    const auto chosen = [this] { return m_post.chosen().has_value(); };
    // The picture chooses a letter, the sender's name starts a reply and the title opens the
    // letter. The areas for the last two start at the same points as their texts below, so move
    // them together. A row becomes a letter by adding m_scroll.first: with first = 3, row 1 is
    // letter 4.
    Buttons({
        {"Icon%d", Icon, Area(30, 30), [this](int row) { m_post.Choose(m_scroll.first + row); }, rows},
        {513, {128, 131}, Area(102, 15), [this](int row) { Reply(row); }, rows},
        {518, {128, 148}, Area(102, 15), [this](int row) { m_post.Read(m_scroll.first + row); }, rows},
        {502, Left, Small, [this] { m_post.ReturnChosen(); }, {.modes = {List}, .enabled = chosen}},
        {503, Right, Small, [this] { m_post.DeleteChosen(); }, {.modes = {List}, .enabled = chosen}},
    });
    // The reference to the game data is kept in the function, so that data has to outlive the
    // window. A letter without an item has serial 0 and gets an empty picture record.
    const auto thing = [this, &data = game.world.data](int row) {
        const auto serial = At(row).thing;
        return serial == 0 ? ImgRecord{} : data.itemPictures.Icon(data.itemImages.IconOf(serial));
    };
    // An empty row shows nothing instead of a count of days.
    const auto days = [this](int row) {
        return At(row).empty() ? "" : Sprintf(OwnText("%d天")(), At(row).days);
    };
    Pictures({{thing, Icon, rows}});
    auto names = rows;
    names.width = 112;
    Texts({{[this](int row) { return At(row).sender; }, {128, 131}, Align::Left, "$6", names},
           {[this](int row) { return At(row).title; }, {128, 148}, Align::Left, "", names},
           {days, {100, 139}, Align::Centre, "$4", rows},
           {OwnText("退回"), Left + Middle, Align::Centre, "", here},
           {OwnText("删除"), Right + Middle, Align::Centre, "", here}});
    Scroll(m_scroll, {{523, 524, 525}, {244, 118}, {244, 398}, {}, here});
}

void Mail::AddLetter(const GameTools& game) {
    const RowOptions here{.modes = {Reading}}, words{.modes = {Reading}, .width = 170};
    // The functions below keep this reference and read through it later. That requires content()
    // to return the same lasting object, whose fields change when another letter is read.
    const auto& letter = m_post.content();
    Buttons({{506, Left, Small, [this] { Show(List); }, here},
             {"Gold", {98, 334}, Area(145, 16), [this] { m_post.TakeGold(); }, here}});
    Texts({{OwnText("寄信人"), {84, 106}, Align::Right, "", here},
           {[&letter] { return letter.sender; }, {92, 106}, Align::Left, "$6", words},
           {OwnText("标题"), {84, 129}, Align::Right, "", here},
           {[&letter] { return letter.title; }, {92, 129}, Align::Left, "", words},
           {[&letter] { return letter.date; }, {92, 150}, Align::Left, "$4", here},
           {OwnText("金钱"), {84, 335}, Align::Right, "", here},
           {[&letter] { return Money(letter.gold); }, {98, 335}, Align::Left, "", here},
           {OwnText("返回"), Left + Middle, Align::Centre, "", here}});
    Edits({{LetterBox, Rect::at({20, 176}, {220, 140}), {}, {}, {Reading}}});
    Slots(
        game.moves.SlotsOf(ItemContainer::Letter,
                           {.at = LetterSlot,
                            .where = [] { return ItemDetail::Letter; },
                            .options = {.count = Parcel::Slots, .step = {SlotStep, 0}, .modes = {Reading}}}));
}

void Mail::AddForm(const GameTools& game) {
    // Sending is possible only while the parcel is open, so a second press during an attempt does
    // nothing. The cancel button and its text also appear on the Reading page, beside the button
    // that goes back.
    const RowOptions here{.modes = {Writing}},
        open{.modes = {Writing}, .enabled = [this] { return m_post.parcel.isOpen(); }};
    Buttons({{504, Left, Small, [this] { Send(); }, open},
             {505, Right, Small, [this] { Hide(); }, {.modes = {Reading, Writing}}}});
    Texts({{OwnText("收信人"), {84, 106}, Align::Right, "", here},
           {OwnText("标题"), {84, 129}, Align::Right, "", here},
           {OwnText("金钱"), {84, 384}, Align::Right, "", here},
           {OwnText("发送"), Left + Middle, Align::Centre, "", here},
           {OwnText("取消"), Right + Middle, Align::Centre, "", {.modes = {Reading, Writing}}}});
    for (const int box : {RecipientBox, TitleBox, TextBox}) Edits({{box, {}, {}, {}, {Writing}}});
    Edits({{GoldBox, {}, {}, {}, {Writing}, {}, [this] { return ui().ask.money(); }}});
    Slots(
        game.moves.SlotsOf(m_post.parcel.place(),
                           {.at = FormSlot,
                            .where = [] { return ItemDetail::Letter; },
                            .options = {.count = Parcel::Slots, .step = {SlotStep, 0}, .modes = {Writing}}}));
}

void Mail::OnOpen(int mode) {
    // Leaving the Reading page ends the reading, and a page other than Writing closes the parcel,
    // which gives its items back unless it is leaving. The boxes are emptied whenever the form
    // opens, so fill them in after Show, as Reply does.
    if (mode != Reading) m_post.StopReading();
    if (mode != Writing) return m_post.parcel.Close();
    m_post.parcel.Open();
    for (const int box : {RecipientBox, TitleBox, TextBox, GoldBox}) ui().edits[box].SetText("");
    ui().edits.focus_edit(RecipientBox);
}

void Mail::OnClose() {
    m_post.StopReading();
    m_post.parcel.Close();
    m_scroll.MoveTo(0);
}

void Mail::DrawContent(const Canvas& canvas) {
    constexpr Colour hollow = Argb(0x50000000);
    if (mode() == List) {
        for (int row = 0; row < Rows; ++row)
            if (m_post.chosen() == m_scroll.first + row)
                canvas.Fill(Rect::at(Icon + Point{-6, Step * row - 4}, {204, 44}), hollow);
        return;
    }
    const Point first = mode() == Writing ? FormSlot : LetterSlot;
    for (int slot = 0; slot < Parcel::Slots; ++slot)
        canvas.Fill(Rect::at(first + Point{SlotStep * slot, 0}, {35, 35}), hollow);
    if (mode() == Writing) return;
    auto& box = ui().edits[LetterBox]; // the text may arrive after the window has opened
    box.readOnly = true;
    // The comparison avoids setting the same text again on each drawing.
    if (box.text() != m_post.content().text) box.SetText(m_post.content().text);
}

void Mail::Reply(int row) {
    const auto& letter = At(row);
    if (letter.official) return m_post.Refuse(PostBox::IsOfficial);
    if (letter.sender.empty()) return;
    // Copied because letter refers into the post box, on which Show acts through OnOpen. The box
    // is filled last, since OnOpen empties it.
    const auto sender = letter.sender;
    Show(Writing);
    ui().edits[RecipientBox].SetText(sender);
}

void Mail::Send() {
    auto& edits = ui().edits;
    // Parcel::Send checks the words. The boxes are left as they are, so the player can complete
    // them after a refusal.
    m_post.parcel.Send({.to = edits[RecipientBox].text(),
                        .title = edits[TitleBox].text(),
                        .text = edits[TextBox].text(),
                        .gold = edits[GoldBox].number()});
}
