/*
 * Builds small windows with a yes and a no answer and passes what the player enters to Guild or
 * MarkUpload. Founding a guild takes two of them: the first checks the typed name and stores it in
 * the guild's newName, the second asks for confirmation and then calls Found. A window's message
 * is 0 for no text, otherwise one more than the row of the text to show.
 */
#include "Guild/GuildDialogs.h"

namespace {

constexpr TextId Yes{463, 8}, No{463, 9}, FoundTitle{470, 20}, NameLabel{173, 0}, ConfirmText{463, 12},
    CancelText{471, 1}, MarkTitle{463, 23}, PictureLabel{463, 24}, MarkAdvice{464, 24};

enum Box { NameBox = 6, PathBox = 97 };
constexpr int Messages = 473;

const std::array<TextSource, 2> YesAndNo{{Yes, No}};

} // namespace

GuildDialog::GuildDialog(Ui& ui, int id, const ImageFileName& images, int picture)
    : window{ui,
             {.id = id, .images = {images}, .background = {images.key, 0, picture}, .at = {{0, -60}, 1, 1}}} {
}

void GuildDialog::AddAnswers(int y, const std::array<TextSource, 2>& words, ButtonAction yes,
                             ButtonAction no) {
    // The action no is copied because two buttons need it, while yes has one user and can be
    // moved.
    Buttons({{"Exit", TopRight(0, 1), CloseButton, no},
             {"Ok", {37, y}, LargeButton, std::move(yes), {.key = Key::Enter}},
             {"Cancel", {148, y}, LargeButton, no, {.key = Key::Escape}}});
    // The words are centred 51 to the right of each button's left edge: 37 + 51 = 88 and 148 + 51
    // = 199.
    Texts({{words[0], {88, y + 6}, Align::Centre}, {words[1], {199, y + 6}, Align::Centre}});
}

GuildMakeUI::GuildMakeUI(Ui& ui, Guild& guild)
    : GuildDialog{ui, Id, {"GuildMakeUI", "data\\inter\\Guild_Make.dat"}}, m_guild{guild} {
    AddAnswers(
        240, YesAndNo, [this] { TakeName(); }, [this] { Hide(); });
    Edits({{NameBox, Rect::at({88, 126}, {120, 14}), [this](EditBox&) { TakeName(); }}});
    Texts({{FoundTitle, {142, 61}, Align::Centre},
           {NameLabel, {46, 126}, Align::Centre},
           {[this] { return Text(Messages, static_cast<int>(message) - 1); },
            {142, 168},
            Align::Centre,
            "",
            {.when = [this] { return message != 0; }}}});
}

void GuildMakeUI::OnOpen(int) {
    ui().edits[NameBox].SetText("");
    ui().edits.focus_edit(NameBox);
}

// A refused name empties the box and leaves the window open with the text of row 0.
void GuildMakeUI::TakeName() {
    constexpr std::uint32_t wrongName = 1, isThisRight = 2;
    auto& box = ui().edits[NameBox];
    if (box.empty() || !m_guild.IsName(box.text())) {
        message = wrongName;
        box.SetText("");
        return;
    }
    m_guild.newName = box.text();
    Hide();
    // The name and the message must both be in place before ShowWindow, because GuildCheckUI
    // composes its lines in OnOpen and doesn't look at them again.
    ui().windows.GetWindow(GuildCheckUI::Id)->message = isThisRight;
    ui().windows.ShowWindow(GuildCheckUI::Founding, GuildCheckUI::Id);
}

GuildCheckUI::GuildCheckUI(Ui& ui, Guild& guild)
    : GuildDialog{ui, Id, {"GuildCheckUI", "data\\inter\\Guild_Check.dat"}}, m_guild{guild} {
    AddAnswers(
        205, YesAndNo, [this] { Confirm(); }, [this] { Hide(); });
}

void GuildCheckUI::OnOpen(int mode) {
    m_lines.clear();
    if (message == 0) return;
    const auto& seat = m_guild.seat();
    const bool founds = mode == Founding;
    // The text is filled with the hero and the new name when founding, otherwise with the chief
    // and the name of the existing guild.
    m_lines =
        SplitString(Text(Messages, static_cast<int>(message) - 1, founds ? m_guild.heroName() : seat.chief,
                         founds ? m_guild.newName : seat.name),
                    "\n");
}

// Forgetting the name here keeps a cancelled founding from leaving it behind for the next time.
void GuildCheckUI::OnClose() {
    message = 0;
    m_guild.newName.clear();
}

void GuildCheckUI::DrawOver(const Canvas& canvas) {
    constexpr int middle = 142, line = 18;
    // Starts half a line higher for each line, so the block stays centred: one line is drawn at
    // 96, three at 78, 96 and 114.
    Point at{middle, 105 - line / 2 * static_cast<int>(m_lines.size())};
    for (const auto& text : m_lines) {
        canvas.Text(at, text, Align::Centre);
        at.y += line;
    }
}

// Hide comes last because closing clears newName, which Found still needs.
void GuildCheckUI::Confirm() {
    if (mode() == Dissolving)
        m_guild.Dissolve();
    else if (m_guild.newName.empty())
        return;
    else
        m_guild.Found(m_guild.newName);
    Hide();
}

GuildMarkRegistUI::GuildMarkRegistUI(Ui& ui, MarkUpload& upload)
    : GuildDialog{ui, Id, {"GuildMarkRegistUI", "data\\inter\\PrivateTrainingCenterInter.dat"}, 4},
      m_upload{upload} {
    AddAnswers(
        241, {{ConfirmText, CancelText}}, [this] { Register(); }, [this] { Hide(); });
    Edits({{PathBox, Rect::at({109, 126}, {140, 20}), [this](EditBox&) { Register(); }}});
    Texts({{MarkTitle, TopMiddle(0, 61), Align::Centre},
           {[this] { return Text(PictureLabel) + " : "; }, {33, 126}},
           {MarkAdvice, {30, 166}, Align::Left, "", {.count = 2, .step = {0, 15}}}});
}

void GuildMarkRegistUI::OnOpen(int) {
    auto& box = ui().edits[PathBox];
    box.SetText(m_upload.LastPath());
    ui().edits.focus_edit(PathBox);
}

void GuildMarkRegistUI::Register() {
    // The path is copied out of the box before the window closes.
    const auto path = ui().edits[PathBox].text();
    Hide();
    m_upload.Choose(path);
}
