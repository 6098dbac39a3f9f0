/*
 * Decides whether a player is new, shows the prologue and then starts the guide. Server data leads
 * to SetQuestDialogState, which prepares a welcome, sets the guide's next step or leaves the
 * player alone. On arrival a welcome becomes step 0, and for a hero who has just begun also a
 * pending prologue. The step waits in m_step while a prologue or a story is in the way, and Update
 * tries again until LeadOn can hand it to the guide.
 */
#include "Quests/Newcomer.h"

#include "Help/Help.h"
#include "Interface/Dialog.h"
#include "Minimap/Minimap.h"
#include "Play/Chat/Chat.h"
#include "Play/NpcServices.h"
#include "Play/QuestSteps.h"
#include "Quests/Prologue.h"

namespace {

using Deed = Guide::Deed;

// A row in a person's menu that teaches something. The person is identified by picture and type.
struct Lesson {
    std::uint32_t quest, picture, type;
    Deed deed;
};
// The guide's row also serves LeadOn, which looks for the person, and Update, which points at the
// row.
constexpr Lesson Awakening{454, 1, 1, Deed::MeetsGuide}, MastersLesson{301, 744, 1986, Deed::AsksMaster};

constexpr int Novice = 5;   // fame up to which a player counts as new and gets a guide
constexpr int Notice = 304; // number of a sound
constexpr TextId TutorialText{292, 49}, HowToAsk{292, 51}, GoodLuck{292, 67};

} // namespace

Newcomer::Newcomer(const GameTools& game, const Minimap& minimap, const Help& help, Talk& talk,
                   const Conversation& conversation)
    : m_game{game}, m_minimap{minimap}, m_help{help}, m_talk{talk},
      m_conversation{conversation}, m_packets{game.net.game(), *this} {
    m_packets.ReadAlong({
        {123, 0, [](Newcomer& newcomer, PacketReader in) { newcomer.m_weather = in.u8() & 0x7F; }},
        {123, {1, 2, 3, 4, 11}, [](Newcomer& newcomer, PacketReader in) { newcomer.m_weather = in.sub(); }},
        {212, 19, &Newcomer::RecvCharInfoFametitle},
    });
    m_hooks = {
        game.ui.windows.Provide(
            WindowId::Prologue,
            [this] { return std::make_shared<Prologue>(m_game.ui, m_game, m_weather, *this); }),
        game.quests.OnStep.Add([this] { FollowSteps(); }),
        game.world.OnIntroduced.Add([this] {
            if (m_game.world.own.fame_rank <= Novice) SetQuestDialogState(Idle, MayBeNew);
        }),
        game.world.OnEntered.Add([this] { m_weatherWasFirst = m_welcome == Welcome::OnArrival; }),
        game.world.OnArrived.Add([this] { Arrive(); }),
        game.world.ask.beginsPrologue.Add([this] { return BeginPrologue(); }),
        game.world.ask.questDialogueOpen.Add(
            [this] { return m_welcome == Welcome::OnArrival || m_guide.runs(); }),
        game.places.move.Add(MovePlace::HeroDone, [this] { Update(); }),
        game.places.reset.Add(ResetPlace::QuestDialogue, [this] { m_welcome = Welcome::None; }),
        talk.OnChosen.Add([this](std::uint32_t quest) {
            const NpcCall& partner = m_game.services.partner;
            // The quest alone isn't enough: the row counts as a lesson only with the right person.
            for (const Lesson& lesson : {Awakening, MastersLesson})
                if (lesson.quest == quest && lesson.picture == partner.picture && lesson.type == partner.type)
                    m_guide.Hear(lesson.deed);
        }),
    };
}

// Before the hero arrives: what the server says about the player.

// A famous hero's player knows the game, even if the server has no progress of the tutorial.
void Newcomer::RecvCharInfoFametitle(PacketReader in) {
    constexpr std::uint32_t experienced = 999;
    // The packet may concern another player, and progress that the server has already sent takes
    // precedence over fame.
    if (in.u32() != m_game.world.own.user_id || !m_game.quests.open().empty()) return;
    const bool knows = m_game.world.own.fame_rank > Novice;
    // The number lies beyond the five chapters, so FollowSteps would also read it as knowing the
    // game.
    if (knows) m_game.quests.SendCharQuestChangeValue(experienced);
    SetQuestDialogState(Idle, knows ? KnowsTheGame : MayBeNew);
}

void Newcomer::FollowSteps() {
    // The quest's number selects the chapter: number 3 leads from step 10, and number 5 or more
    // means that the player knows the game. This also continues the guide after steps 1, 4, 9 and
    // 12, which have no ways of their own.
    constexpr std::array chapters = {0, 2, 5, 10, 13}; // first steps of the guide's chapters
    for (const auto& open : m_game.quests.open()) {
        if (open.quest != QuestSteps::Newcomer) continue;
        if (open.number < chapters.size())
            SetQuestDialogState(Leads, chapters[open.number]);
        else
            SetQuestDialogState(Idle, KnowsTheGame);
    }
}

void Newcomer::SetQuestDialogState(int mode, int step) {
    // In this mode the step is one of the guide's; otherwise it is an IdleStep.
    if (mode == Leads) return LeadFrom(step);
    step == MayBeNew ? WelcomeOnArrival() : LeaveAlone();
}

void Newcomer::WelcomeOnArrival() {
    // The call can come more than once, and must not restart a welcome that has already led to the
    // prologue or the guide.
    if (!Watches() && !m_guide.runs()) m_welcome = Welcome::OnArrival;
}

void Newcomer::LeadFrom(int step) {
    // Only a welcome before arrival is cancelled. A pending prologue still comes first, and LeadOn
    // keeps the step until it is over.
    if (m_welcome == Welcome::OnArrival) m_welcome = Welcome::None;
    m_step = step;
    LeadOn();
}

void Newcomer::LeaveAlone() {
    if (m_welcome == Welcome::OnArrival) m_welcome = Welcome::None;
    // Without this the next Update could start the guide again.
    m_step.reset();
    m_guide.Stop();
}

// The hero has entered the world.
void Newcomer::Arrive() {
    // The flag counts for one arrival only, even if no welcome is waiting.
    const bool weatherWasFirst = std::exchange(m_weatherWasFirst, false);
    if (m_welcome != Welcome::OnArrival) return;
    m_welcome = Welcome::None;
    // Progress may have come after the welcome was prepared, and then the player isn't new.
    if (!m_game.quests.open().empty()) return;
    m_step = 0;
    const bool enters = weatherWasFirst || m_game.state.ScreenState == Screen::EnteringWorld;
    // If the weather came first, waiting for it would hold the prologue back, so only a story can
    // still delay it.
    if (enters && HasJustBegun()) m_welcome = weatherWasFirst ? Welcome::AfterStory : Welcome::WithWeather;
    // With a prologue pending this does nothing yet; otherwise the guide begins at once.
    LeadOn();
}

// The hero still has the strength of a new one, and stands where all new heroes do.
bool Newcomer::HasJustBegun() const {
    constexpr int firstZone = 0, firstStrength = 45;
    constexpr Rect firstPlace{50, 272, 55, 277};
    const World& world = m_game.world;
    const Cell at = world.hero().motion.at;
    return world.zones.number() == firstZone && world.own.stats[0] == firstStrength &&
           firstPlace.contains({at.x, at.y});
}

// The prologue, and the question at its end.

bool Newcomer::BeginPrologue() {
    if (m_welcome != Welcome::WithWeather) return false;
    // ShowPrologue requires this state. If a story is still being told the state stays, and Update
    // opens the prologue later; the result is true in both cases.
    m_welcome = Welcome::AfterStory;
    ShowPrologue();
    return true;
}

void Newcomer::ShowPrologue() {
    if (m_welcome != Welcome::AfterStory || m_conversation.hasStory()) return;
    // Cleared before the window opens, so the prologue is shown once. From then on Watches relies
    // on the window.
    m_welcome = Welcome::None;
    m_game.ui.windows.ShowWindow(1, Prologue::Id);
}

bool Newcomer::Watches() const {
    return m_welcome == Welcome::WithWeather || m_welcome == Welcome::AfterStory ||
           m_game.ui.windows.IsShown(Prologue::Id);
}

bool Newcomer::EndPrologue() {
    if (!m_game.ui.windows.IsShown(Prologue::Id)) return false;
    // The window is known to be shown here, so the result of Find needs no check.
    m_game.ui.windows.Find<Prologue>(Prologue::Id)->Skip();
    return true;
}

void Newcomer::OfferTutorial(int question) {
    // The answer comes after this function has returned, so the question is captured by value.
    const auto answer = [this, question](bool yes) {
        m_game.ui.playSound(Notice);
        // The first answer leads to a second question: yes opens ConfirmsYes and no opens
        // ConfirmsNo.
        if (question == WantsTutorial) return OfferTutorial(yes ? ConfirmsYes : ConfirmsNo);
        // Good luck is wished only for a no to ConfirmsNo. The other answers explain how to ask,
        // and a yes to either confirmation also sends the chat command.
        m_game.world.Tell(question == ConfirmsNo && !yes ? GoodLuck : HowToAsk, NoticeColour::Green);
        if (yes) m_game.chat.SubmitChatLine("/charmark on");
    };
    Ui& ui = m_game.ui;
    auto wants = Question::YesOrNo(GameLines(ui, TutorialText, 2), answer);
    wants.unanswered = {}; // stays open until the player answers
    ui.windows.Ask(WindowId::TutorialStart, std::move(wants), question);
}

// The guide.

// With the first step the guide starts a conversation, if the guide is in sight.
void Newcomer::LeadOn() {
    if (!m_step || Watches() || m_conversation.hasStory()) return;
    // Taking the step out makes it begin once, although Update calls this again and again.
    const int step = *std::exchange(m_step, {});
    m_guide.Begin(step);
    if (step != 0) return;
    // The row appears only when the conversation is open, so Update looks for it later.
    m_pointsAtRow = true;
    m_game.ui.edits.focus_edit(EditControlTable::Chat);
    for (const char_type& who : m_game.world.characters.others())
        if (who.identity.pos == Awakening.picture && who.identity.proto == Awakening.type)
            return m_talk.open_npc_dialog(who);
}

void Newcomer::Update() {
    ShowPrologue();
    LeadOn();
    if (!m_guide.runs()) return;
    // These reports repeat while the map or the help is open, and the guide ignores them unless
    // its step waits for them. A map that was open before step 2 therefore counts too.
    if (m_minimap.visible()) m_guide.Hear(Deed::OpensMap);
    if (m_help.isOpen()) m_guide.Hear(Deed::AsksForHelp);
    if (m_help.isBookOpen()) m_guide.Hear(Deed::ReadsBook);
    const auto row = m_pointsAtRow ? m_talk.FindRow(Awakening.quest) : std::nullopt;
    if (!row) return;
    // The pointer is moved once, so that the player can move it freely afterwards.
    m_pointsAtRow = false;
    if (Display* display = m_game.ui.display()) display->MovePointer(*row);
}
