/*
 * Runs the conversation about a quest, driven by the server's messages. Lines gather in m_lines, a
 * request for an answer marks the last of them, and the end message shows them all in the Story
 * window. If the base camp's window is open instead, the lines are dropped and the talk is closed.
 * m_ends decides whether the player's reply finishes the talk or sends an answer, and m_waits
 * holds a story back during the prologue. Questions for a typed word and message boxes have paths
 * of their own, with separate texts and answers.
 */
#include "Quests/Conversation.h"

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Minimap/Minimap.h"
#include "Play/Invitations.h"
#include "Play/QuestSteps.h"
#include "Quests/Story.h"
#include "Support/GameText.h"
#include "Support/Lines.h"

namespace {

constexpr std::size_t MostLines = 255, LineLength = 67;
constexpr int WordMode = 15, WordBox = 6; // mode of the question, and its box for typing
constexpr int Middle = 114, FirstLine = 20, LineHeight = 14;
constexpr TextId NoSuchWord{241, 0};

// The server writes a line break as a backslash and an "n".
std::string WithLineBreaks(const std::string& text) { return JoinStrings(SplitString(text, "\\n"), "\n"); }

} // namespace

Conversation::Conversation(const GameTools& game, Minimap& minimap, Talk& talk)
    : m_game{game}, m_minimap{minimap}, m_talk{talk}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {85, 104, "P_CHAR_QUEST", "P_CHAR_QUEST_QST_LIST2", 1, &Conversation::RecvCharQuestQstList2},
        {85, 111, &Conversation::RecvCharQuestMsg},
        {85, 112, &Conversation::RecvCharQuestMsgsay},
        {85, 113, &Conversation::RecvCharQuestEnd},
        {85, 114, &Conversation::RecvCharQuestSigReq},
        {85, 115, &Conversation::RecvCharQuestInputbox},
        {85, 162, &Conversation::RecvCharQuestShowMessageBox},
        {85, 163, &Conversation::RecvCharQuestShowMessageBoxNorp},
    });
    m_hooks = {
        game.ui.windows.Provide<Story>(game.world.files, *this),
        game.ui.windows.AddRows(WindowId::GuildFrontWin, "Quest",
                                [this](Controls& box) { AddQuestion(box); }),
        talk.OnEnd.Add([this](bool heard) { OnTalkEnds(heard); }),
        game.places.reset.Add(ResetPlace::QuestDialogue, [this] { m_named.reset(); }),
        // The hero stands still during a story.
        game.places.move.Add(MovePlace::Picking,
                             [this] {
                                 constexpr Milliseconds moment = 200;
                                 // Tries again to show a story that the prologue held back; Show
                                 // clears the flag once the prologue is gone.
                                 if (m_waits) Show();
                                 // Renewed as long as the story is open, so the block ends by
                                 // itself at most 200 ms after the last renewal.
                                 if (isOpen()) m_game.input.no_step_before = m_game.world.now() + moment;
                             }),
    };
}

void Conversation::RecvCharQuestQstList2(PacketReader in) {
    const auto quest = in.i32();
    m_game.world.log.Print("[CV] Recv_P_CHAR_QUEST_QST_LIST2() long : %d", quest);
    // Checked before anything is stored, so a bad number leaves m_named as it was and sends no
    // request.
    if (quest < 0) throw KtMsgDispatch::E_Error::BadField;
    m_named = static_cast<std::uint32_t>(quest);
    m_game.net.game().Send(PacketWriter{85, 3}.u32(*m_named));
}

void Conversation::RecvCharQuestMsg(PacketReader in) {
    if (!IsHeard()) return;
    const int kind = in.u16();
    const std::string text = in.rest();
    // A line that starts with "#" is read out and also kept as a normal line. When the list is
    // full it is not read out either.
    if (text.starts_with('#') && m_lines.size() < MostLines) {
        m_game.world.log.Print("AdmissionScriptMsg : %s", GameText{text});
        // Clears what an earlier talk left behind; otherwise AnswerReading could finish the talk
        // or send an old answer.
        m_ends = false;
        m_wanted = 0;
        readOut(std::string{CutText(text, 64)});
    }
    Add({.kind = kind, .text = text});
}

void Conversation::RecvCharQuestMsgsay(PacketReader in) {
    if (!IsHeard()) return;
    // Values in braces are evaluated from left to right, so the fields are read in the order of
    // the packet.
    StoryPictures pictures{.scene = in.u16(), .portrait = in.u16(), .figure = in.u16()};
    const auto& hero = m_game.world.hero().identity;
    // Portrait 0 means the hero: class 2 with sex 1 gives 2 + 4 + 1 = 7.
    if (pictures.portrait == 0) pictures.portrait = hero.cls + 4 * hero.sex + 1;
    const std::string text = in.rest();
    OnSaid(text);
    Add({.kind = StoryLine::Speaker, .text = text, .pictures = pictures});
}

void Conversation::Add(StoryLine line) {
    line.text = CutText(line.text, LineLength);
    // Further lines are dropped without an error once the list is full.
    if (m_lines.size() < MostLines) m_lines.push_back(std::move(line));
}

void Conversation::RecvCharQuestSigReq(PacketReader in) {
    // The answer belongs to the line that came last, so a request before the first line is
    // ignored. m_wanted keeps a copy for AnswerReading, which has to work after the lines are
    // cleared.
    if (m_talk.runs() && !m_lines.empty()) m_wanted = m_lines.back().answer = in.u16();
}

void Conversation::RecvCharQuestEnd(PacketReader in) {
    // Without lines there is no story to show, so the message only ends the talk.
    if (!IsHeard() || m_lines.empty()) return EndQuestTalk();
    // Stored before the base camp's case below, because AnswerReading looks at it when that window
    // closes.
    m_ends = in.u8() != 0;
    if (m_game.ui.windows.IsShown(WindowId::BaseCamp)) {
        m_lines.clear();
        return m_talk.close_npc_dialog();
    }
    if (int& kind = m_lines.back().kind; kind == StoryLine::Says) kind = StoryLine::Ends;
    Show();
}

// The server has finished the conversation. An open question can still be answered.
void Conversation::EndQuestTalk() {
    if (endsPrologue()) return;
    const auto question = m_game.ui.windows.GetWindow(WindowId::GuildFrontWin);
    // Only the dialog in the mode for typed words counts as an open question; the same window also
    // serves other questions.
    if (!question->IsOpenFlag() || question->mode() != WordMode) return Leave();
    m_game.ui.windows.ShowWindow(0, Story::Id);
    Finish();
}

void Conversation::Show() {
    auto& windows = m_game.ui.windows;
    // While the prologue is shown, the lines stay in m_lines and the hook for picking calls this
    // method again later.
    m_waits = windows.IsShown(WindowId::Prologue);
    if (m_waits) return;
    m_minimap.Hide();
    for (const int help : {WindowId::HelpMode, WindowId::HelpBook}) windows.ShowWindow(0, help);
    if (!isOpen()) windows.ShowWindow(1, Story::Id);
    // Asked a second time, because the window may have refused to open.
    if (isOpen())
        windows.Find<Story>(Story::Id)->Tell(MakePages(m_lines));
    else
        Leave(); // something else fills the screen
}

void Conversation::Answer() {
    // Read before the lines are cleared; 0 if there are none.
    const int answer = m_lines.empty() ? 0 : m_lines.back().answer;
    if (m_ends) return Leave();
    SendAnswer(answer);
    m_lines.clear();
    m_game.ui.windows.Find<Story>(Story::Id)->Wait();
    // The next story can come before the second half of a double click, which mustn't answer it unread.
    m_game.ui.presses.Changed();
}

// Called when the base camp's window closes. The exchange also resets m_ends, so the end of one
// talk can't finish the next.
void Conversation::AnswerReading() { std::exchange(m_ends, false) ? Finish() : SendAnswer(m_wanted); }

void Conversation::SendAnswer(int answer) {
    m_talk.AwaitAnswer();
    // The packet takes the number of the quest before Finish clears m_named.
    m_game.net.game().Send(PacketWriter{85, 4}.u32(quest()).u16(answer));
    Finish();
}

// For the next answer the server names the quest again.
void Conversation::Finish() {
    m_talk.SendCharQuestSub1();
    m_named.reset();
}

// When the server has just named a quest, its conversation is only beginning.
void Conversation::OnTalkEnds(bool heard) {
    if (m_named && !heard && !hasStory()) return;
    m_named.reset();
    // Must fall together with the lines, or the hook for picking would go on to show a story that
    // has none.
    m_waits = false;
    m_lines.clear();
    m_game.ui.windows.ShowWindow(0, Story::Id);
}

void Conversation::RecvCharQuestInputbox(PacketReader in) {
    constexpr std::size_t longest = 127;
    if (!m_talk.runs()) return;
    // The number is read before the text, as values in braces are evaluated in order. The text is
    // split at the line breaks first, because MakeRoomForWord works on single lines.
    m_question = {.id = in.at(8).u16(), .lines = SplitLines(WithLineBreaks(in.rest(longest)))};
    MakeRoomForWord();
    AskForWord();
}

void Conversation::AddQuestion(Controls& box) {
    constexpr int most = 4;
    const auto line = [this](int i) {
        const auto number = static_cast<std::size_t>(i);
        // The dialog always has four rows of text; a shorter prompt leaves the others empty, and a
        // longer one loses its last lines.
        return number < m_question.lines.size() ? m_question.lines[number] : std::string{};
    };
    box.Texts({{line,
                {Middle, FirstLine},
                Align::Centre,
                "",
                {.count = most, .step = {0, LineHeight}, .modes = {WordMode}}}});
    box.Edits({{.slot = WordBox,
                .onChange = [this](EditBox& typed) { m_word = typed.text(); },
                .modes = {WordMode},
                .at = [this] { return m_question.answer; }}});
}

// The typed word replaces the "_" in the prompt, so that line becomes longer.
void Conversation::MakeRoomForWord() {
    constexpr int column = 6;
    const std::string room(13, ' ');
    // Used when no line has a "_": the box is centred below the prompt. Two lines give x = 114 -
    // 39 = 75 and y = 20 + 28 = 48.
    m_question.answer = {Middle - column * static_cast<int>(room.size()) / 2,
                         FirstLine + LineHeight * static_cast<int>(m_question.lines.size())};
    for (int i = 0; std::string & line : m_question.lines) {
        const auto mark = line.find('_');
        // A "_" at the very start of a line is not taken as the mark.
        if (mark != std::string::npos && mark > 0) {
            line[mark] = ' ';
            line += room;
            const int width = column * static_cast<int>(line.size());
            // The line is centred, so its start depends on its new length. "Say _" grows from 5 to
            // 18 characters and is 108 wide; it starts at 60, and the mark at index 4 puts the box
            // at 84. If several lines have a mark, the last one decides.
            m_question.answer = {Middle - width / 2 + column * static_cast<int>(mark),
                                 FirstLine + LineHeight * i + 1};
        }
        ++i;
    }
}

void Conversation::AskForWord() {
    m_game.invitations.cancel_pending_requests();
    // Otherwise the word typed for an earlier question could be sent again.
    m_word.clear();
    // No and closing send an empty word with 0xFFFF in place of the question's number, and so skip
    // the checks in TakeWord.
    const auto refuse = [this] { SendWord("", 0xFFFF); };
    const auto box = m_game.ui.windows.Find<Dialog>(WindowId::GuildFrontWin);
    box->Ask({.yes = [this] { TakeWord(); }, .no = refuse, .close = refuse}, WordMode);
    m_game.ui.edits.focus_edit(WordBox);
}

void Conversation::TakeWord() {
    constexpr int anything = 141;
    constexpr std::size_t longest = 31;
    std::string word{CutText(m_word, longest)};
    // This question accepts whatever was typed, even nothing, because the fixed word passes the
    // check below.
    if (m_question.id == anything) word = "z";
    if (!word.empty() && !word.ends_with('$') && word.find("$0") == word.npos)
        return SendWord(word, m_question.id);
    m_game.world.Tell(NoSuchWord);
    // Asks the same question again with an empty box; nothing has been sent yet.
    AskForWord();
}

void Conversation::SendWord(const std::string& word, int question) {
    m_talk.AwaitAnswer();
    m_game.net.game().Send(PacketWriter{85, 4}.u32(quest()).u16(question).text(word, 64));
}

void Conversation::RecvCharQuestShowMessageBox(PacketReader in) {
    constexpr std::size_t longest = 128;
    in.skip(2);
    m_boxAnswer = in.u16();
    m_box = CutText(WithLineBreaks(in.rest()), longest);
    m_game.world.log.Print("[::RECV::] [P_CHAR_QUEST_SHOW_MESSAGE_BOX] %s", GameText{m_box});
    ShowBox();
}

// Shows the same text, but with another ending.
void Conversation::RecvCharQuestShowMessageBoxNorp(PacketReader in) {
    constexpr std::size_t half = 64;
    const std::string text = in.text(half);
    m_game.world.log.Print("[::RECV::] [P_CHAR_QUEST_SHOW_MESSAGE_BOX_NORP] %s", GameText{text});
    // The new ending replaces what follows the first 64 characters, so a shorter text has nothing
    // to replace and stays as it is.
    if (m_box.size() < half) return;
    m_box = std::string{CutText(m_box, half)} + text;
    const auto box = m_game.ui.windows.GetWindow(GameMessageBox::Id);
    // The text is kept in any case, but a box that the player has closed doesn't open again.
    if (box->IsOpenFlag() && box->mode() == GameMessageBox::Quest) ShowBox();
}

void Conversation::ShowBox() {
    // Both numbers are copied into the answers, because a new message can change them while the
    // box is still open.
    const auto quest = m_talk.quest();
    const auto answer = static_cast<std::uint16_t>(m_boxAnswer);
    const auto keep = [this, quest, answer] {
        // Refusing sends the number after that of the answer: 8 if accepting would send 7. Closing
        // the box does the same.
        m_game.net.game().Send(PacketWriter{85, 6}.u32(quest).u16(answer + 1u).chars(" ", 72).upTo(130));
    };
    const auto give = [this, quest, answer] {
        constexpr Milliseconds pause = 1000; // a second answer at once would give twice as many items
        constexpr std::size_t amounts = 18;
        const auto now = m_game.world.now();
        if (!m_given.IsOver(now)) return;
        m_given = {now + pause};
        PacketWriter packet{85, 6};
        packet.u32(quest).u16(answer);
        const auto gifts = m_game.quests.gifts();
        for (std::size_t i = 0; i < gifts.size(); ++i) {
            // A zero stands between the 18th and the 19th number, so 20 gifts are written as 18, a
            // zero and 2. With 18 or fewer there is no zero.
            if (i == amounts) packet.u32(0);
            packet.u32(gifts[i]);
        }
        m_game.net.game().Send(packet.upTo(130));
    };
    m_game.ui.windows.ShowMessageBox(GameMessageBox::Quest,
                                     {.lines = {m_box}, .yes = give, .no = keep, .close = keep});
}
