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

// Rows in persons' menus that teach something. A person is identified by picture and type.
struct Lesson {
    std::uint32_t quest, picture, type;
    Deed deed;
};
constexpr Lesson Lessons[] = {{454, 1, 1, Deed::MeetsGuide}, {301, 744, 1986, Deed::AsksMaster}};

// The zone and the strength with which a new hero starts.
constexpr int FirstZone = 0, FirstStrength = 45;
constexpr Rect FirstPlace{50, 272, 55, 277};

enum Mode { Idle, TellsPrologue, Leads };

constexpr int Novice = 5;   // fame up to which a player counts as new and gets a guide
constexpr int Notice = 304; // number of a sound
constexpr TextId TutorialText{292, 49}, HowToAsk{292, 51}, GoodLuck{292, 67};

} // namespace

Newcomer::Newcomer(const GameTools& game, const Minimap& minimap, const Help& help, Talk& talk)
    : m_game{game}, m_minimap{minimap}, m_help{help}, m_talk{talk}, m_packets{game.net.game(), *this} {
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
            if (m_game.world.own.fame_rank <= Novice) SetQuestDialogState(Idle, 1);
        }),
        game.world.ask.beginsPrologue.Add([this] { return BeginPrologue(); }),
        game.world.ask.questDialogueOpen.Add([this] { return m_isNew || m_guide.runs(); }),
        game.world.OnArrived.Add([this] { Arrive(); }),
        game.places.move.Add(MovePlace::HeroDone, [this] { Update(); }),
        game.places.reset.Add(ResetPlace::QuestDialogue, [this] { m_isNew = m_sawNothing = false; }),
        talk.OnChosen.Add([this](std::uint32_t quest) {
            const NpcCall& partner = m_game.services.partner;
            for (const auto& lesson : Lessons)
                if (lesson.quest == quest && lesson.picture == partner.picture && lesson.type == partner.type)
                    m_guide.Hear(lesson.deed);
        }),
    };
}

void Newcomer::FollowSteps() {
    constexpr std::array chapters = {0, 2, 5, 10, 13}; // first steps of the guide's chapters
    for (const auto& open : m_game.quests.open())
        if (open.quest == QuestSteps::Newcomer) {
            const bool told = open.number < chapters.size();
            SetQuestDialogState(told ? Leads : Idle, told ? chapters[open.number] : 0);
        }
}

void Newcomer::OfferTutorial(int question) {
    const auto answer = [this, question](bool yes) {
        if (yes || question != WantsTutorial) m_game.ui.playSound(Notice);
        if (question == WantsTutorial) return OfferTutorial(yes ? ConfirmsYes : ConfirmsNo);
        m_game.world.Tell(question == ConfirmsNo && !yes ? GoodLuck : HowToAsk, NoticeColour::Green);
        if (yes) m_game.chat.SubmitChatLine("/charmark on");
    };
    Ui& ui = m_game.ui;
    auto wants = Question::YesOrNo(GameLines(ui, TutorialText, 2), answer);
    wants.unanswered = {}; // stays open until the player answers
    ui.windows.Ask(WindowId::TutorialStart, std::move(wants), question);
}

void Newcomer::SetQuestDialogState(int mode, int step) {
    const bool watches = m_sawNothing || m_game.ui.windows.IsShown(Prologue::Id);
    switch (mode) {
    case Idle:
        if (step == 0) {
            m_isNew = false;
            m_next.reset();
            m_guide.Stop();
        } else if (!watches && !m_guide.runs()) {
            m_isNew = true;
        }
        break;
    case Leads:
        m_isNew = false;
        m_next = step;
        if (!watches) LeadOn();
        break;
    default: // the prologue asks this question itself
        break;
    }
}

// The hero has entered the world.
void Newcomer::Arrive() {
    if (!std::exchange(m_isNew, false) || !m_game.quests.open().empty()) return;
    const World& world = m_game.world;
    const Cell at = world.hero().motion.at;
    m_next = 0;
    m_sawNothing = m_game.state.ScreenState == Screen::EnteringWorld && world.zones.number() == FirstZone &&
                   world.own.stats[0] == FirstStrength && FirstPlace.contains({at.x, at.y});
    if (!m_sawNothing) LeadOn();
}

bool Newcomer::BeginPrologue() {
    if (!std::exchange(m_sawNothing, false)) return false;
    m_game.ui.windows.ShowWindow(1, Prologue::Id);
    return true;
}

bool Newcomer::EndPrologue() {
    if (!m_game.ui.windows.IsShown(Prologue::Id)) return false;
    m_game.ui.windows.Find<Prologue>(Prologue::Id)->Skip();
    return true;
}

// With the first step the guide starts a conversation, if the guide is in sight.
void Newcomer::LeadOn() {
    if (!m_next) return;
    const int step = *std::exchange(m_next, {});
    m_guide.Begin(step);
    if (step != 0) return;
    m_pointsAtRow = true;
    m_game.ui.edits.focus_edit(EditControlTable::Chat);
    for (const char_type& who : m_game.world.characters.others())
        if (who.identity.pos == Lessons[0].picture && who.identity.proto == Lessons[0].type)
            return m_talk.open_npc_dialog(who);
}

void Newcomer::Update() {
    if (!m_guide.runs()) return;
    if (m_minimap.visible()) m_guide.Hear(Deed::OpensMap);
    if (m_help.isOpen()) m_guide.Hear(Deed::AsksForHelp);
    if (m_help.isBookOpen()) m_guide.Hear(Deed::ReadsBook);
    const auto row = m_pointsAtRow ? m_talk.FindRow(Lessons[0].quest) : std::nullopt;
    if (!row) return;
    m_pointsAtRow = false;
    if (Display* display = m_game.ui.display()) display->MovePointer(*row);
}

// A famous hero's player knows the game, whatever the server says.
void Newcomer::RecvCharInfoFametitle(PacketReader in) {
    constexpr std::uint32_t experienced = 999;
    const auto* who = m_game.world.characters.find_char_index(in.u32());
    if (!who || !m_game.world.characters.IsHero(*who) || !m_game.quests.open().empty()) return;
    const bool knows = m_game.world.own.fame_rank > Novice;
    if (knows) m_game.quests.SendCharQuestChangeValue(experienced);
    SetQuestDialogState(Idle, knows ? 0 : 1);
}
