#include "Talk/Talk.h"

#include "Play/Invitations.h"
#include "Play/PlayController.h"
#include "Play/QuestSteps.h"
#include "Support/At.h"
#include "Support/GameText.h"
#include "Talk/NpcMenu.h"
#include "Talk/ServiceTable.h"
#include "Talk/Teleport.h"

namespace {

constexpr int MostRows = 10;
constexpr int UsedByMenu = 26;            // a value of object_kind
constexpr std::uint32_t NoServices = 911; // a type of NPC that only has quests
constexpr int NextRow = 10'000;           // distance between two services of a person in the table of menus

// Quests that open a window at once.
struct Opening {
    std::uint32_t first, last;
    int id, mode; // window and mode for the first quest; the next ones follow
};
constexpr Opening Openings[] = {{1433, 1433, WindowId::Shop, 2},
                                {1434, 1438, WindowId::UxPTCSelCharmEffectUI, 1},
                                {1439, 1439, WindowId::UxPTCDescSetupUI, 1}};

} // namespace

Talk::Talk(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {85, 101, &Talk::RecvCharQuestQstList},
        {85, 102, &Talk::RecvCharQuestQstListEnd},
        {85, 103, &Talk::RecvCharQuestQstTrigger},
        {85, 122, &Talk::RecvCharQuestDlgclose},
        {85, 250, &Talk::RecvCharQuestAllwarp},
        {175, 1, &Talk::RecvWindowNew},
    });
    // These are answers, too, and no window follows them.
    m_packets.ReadAlong(
        {{85, {102, 103, 113, 115, 122, 162}, [](Talk& talk) { talk.m_game.world.choice.Forget(); }}});
    m_places.Attach({
        {ReachedPlace::Npc, &Talk::open_npc_dialog},
        {ReachedPlace::Object, &Talk::TalkToObject},
        {MovePlace::HeroDone, &Talk::Update},
        {ResetPlace::Dialogue, &Talk::close_npc_dialog},
        {LeftPressPlace::TrainingDialogue, &Talk::HoldsBag},
        // A click in another window closes the menu.
        {TransientPlace::QuestFrame,
         [](Talk& talk) {
             const auto menu = talk.m_game.ui.windows.GetWindow(NpcMenu::Id);
             if (menu && !menu->HitTestOpen(talk.m_game.ui.pointer.at)) talk.Leave();
         }},
    });

    auto& services = game.services;
    m_hooks = {
        game.controller.steps.Add(HeroStep::CloseWindows,
                                  [this](HeroFrame& frame) {
                                      if (frame.steps && runs() && m_id != NoCharacter) close_npc_dialog();
                                  }),
        game.world.OnArrived.Add([this] { close_npc_dialog(); }),
        game.world.characters.OnRenumbered.Add([this](std::uint32_t from, std::uint32_t to) {
            if (m_id == from) m_id = to;
        }),
        game.invitations.OnReceived.Add([this] { close_npc_dialog(); }),
        game.services.OnLeave.Add([this] { close_npc_dialog(); }),
        game.ui.windows.Provide<Teleport>(game),
        services.Provide(NpcService::Travel,
                         [this](const NpcCall&) {
                             m_game.quests.Answer(6, "이동 메뉴 버튼 클릭");
                             Travel();
                         }),
        services.Provide(NpcService::Ask, [this](const NpcCall& call) { Ask(call); }),
        services.Provide(NpcService::ChangeName,
                         [this](const NpcCall&) {
                             m_game.net.game().Send({226, 1});
                         }),
    };
}

// Some services have to be confirmed first.
void Talk::Ask(const NpcCall& call) {
    constexpr int nearZone = 24; // in this zone travelling has another name
    const auto hero = m_game.world.hero().identity.serial;
    const struct {
        PacketWriter packet;
        int texts;
        int lines;
    } rows[] = {
        // in the order of NpcQuestion
        {PacketWriter{97, 1}.u32(call.npc), m_game.world.zones.number() == nearZone ? 243 : 242, 4},
        {PacketWriter{75, 120}.u8(call.npc), 244, 5},
        {PacketWriter{76, 11}.u32(hero).upTo(30), 328, 4},
        {PacketWriter{76, 13}.u32(hero), 329, 4},
    };
    const auto& [packet, texts, lines] = rows[call.argument - 1];
    auto& ui = m_game.ui;
    ui.windows.ShowWindow(0, WindowId::MakeChannelChattingRoom); // both windows have the same place
    ui.windows.Ask(WindowId::Miscellaneous,
                   {.lines = GameLines(ui, {texts, 0}, lines),
                    .yes = [this, answer = packet] { m_game.net.game().Send(answer); }},
                   call.argument);
}

// In some wars certain people don't talk.
bool Talk::is_npc_talk_blocked(const char_type& npc) const {
    const int war = m_game.world.hero().identity.war();
    return isSilent(npc) || war == 1 ||
           (war == 2 && (npc.identity.proto == 213 || npc.identity.proto == 214));
}

bool Talk::HasQuestTalk(const char_type& npc) const {
    const auto& menus = m_game.world.data.profile.questMenus;
    const auto picture = static_cast<std::int32_t>(npc.identity.pos);
    return npc.identity.agi != 0 || std::ranges::count(menus, picture, &Profile::QuestMenu::quest) > 0;
}

void Talk::play_npc_greeting(std::uint32_t picture) {
    constexpr std::uint32_t mute = 10'065;
    const auto& sounds = m_game.world.data.npcs.sounds;
    const auto found = sounds.find(picture);
    if (found == sounds.end() || found->second.attack == -1 || picture >= mute) return;
    auto& sound = m_game.world.sound;
    if (m_greeting) sound.StopNpcSound(*m_greeting);
    m_greeting = found->second.attack;
    sound.PlayNpcSound(*m_greeting);
}

void Talk::open_npc_dialog(const char_type& npc) {
    constexpr int remodels = 5;
    const auto making = m_game.ui.windows.GetWindow(WindowId::Fabrication);
    if (m_game.world.ask.worksAtTrade() || is_npc_talk_blocked(npc) || (making && making->mode() == remodels))
        return;
    const bool waitsInVain =
        m_state == State::Asked && m_rows.empty() && !m_menu.IsOnItsWay(m_game.world.now());
    if (npc.id() == m_id && IsBusy() && !waitsInVain) return;

    close_npc_dialog();
    m_id = npc.id();
    m_quest = 0;
    m_game.services.partner = {.npc = PlainId(m_id), .picture = npc.identity.pos, .type = npc.identity.proto};
    play_npc_greeting(partner().picture);
    for (const int id : {WindowId::ProvideInfo, WindowId::HelpBook}) m_game.ui.windows.ShowWindow(0, id);
    if (npc.role.object_kind == UsedByMenu) { // an object of this client, which the server doesn't know
        AddOwnServices();
        return m_rows.empty() ? Serve(0) : OpenMenu();
    }
    if (IsLocalObject(m_id) || !HasQuestTalk(npc)) return Serve(0);

    AskForMenu();
}

// An answer doesn't say whose menu it is, so the next person is asked when the last one has answered, or is silent.
void Talk::AskForMenu() {
    m_state = State::Waiting;
    if (!m_menu.IsOnItsWay(m_game.world.now())) SendClick();
}

void Talk::SendClick() {
    m_menu.Ask(m_game.world.now(), m_id);
    AwaitAnswer();
    m_state = State::Asked;
    m_game.world.log.Print("SEND::P_CHAR_QUEST_CLICK_NPC %d", partner().npc);
    m_game.net.game().Send(PacketWriter{85, 2}.u32(partner().npc));
}

bool Talk::IsAnswering() const {
    const auto* whom = m_menu.question();
    return m_state == State::Asked && (!whom || *whom == m_id);
}

// A person's offer ends with the hero's next step.
void Talk::AwaitAnswer() {
    std::optional<World::Offer> offer;
    if (m_id != NoCharacter) offer.emplace(m_game.world);
    m_game.world.choice.Await();
}

void Talk::TalkToObject(const char_type& object) {
    constexpr int speaks = 3;
    const int kind = object.role.object_kind;
    if (kind == speaks || kind == UsedByMenu) open_npc_dialog(object);
}

void Talk::Serve(int choice) {
    NpcCall call = partner();
    call.choice = choice;
    const auto offer = IsLocalObject(m_id) ? FindOfferOfObject(call) : FindOffer(call);
    m_state = offer ? State::Served : State::Alone;
    if (!offer) return;
    call.argument = offer->argument;
    m_game.services.Serve(offer->service, call);
}

void Talk::Travel() {
    if (const auto open = m_game.ui.windows.GetWindow(Teleport::Id); open && open->IsOpenFlag()) return;
    m_game.ui.windows.close_all_windows(KeepInformation, NpcMenu::Id);
    m_game.ui.windows.ShowWindow(1, Teleport::Id);
    m_state = State::Served; // also when the server has ended the conversation
}

// The person's own services come first in the menu and are numbered from 1.
void Talk::AddOwnServices() {
    constexpr std::uint32_t innkeeper = 212;
    constexpr int innkeepersFirst = 3 * NextRow;
    const auto& profile = m_game.world.data.profile;
    const auto type = static_cast<std::int32_t>(partner().type);
    int number = static_cast<int>(partner().picture) + (partner().type == innkeeper ? innkeepersFirst : 0);
    for (; m_rows.size() < MostRows; number += NextRow) {
        const auto* menu = profile.FindQuestMenu(number, type);
        if (!menu) return;
        m_rows.push_back({{}, std::string{CutText(menu->text, 32)}});
    }
}

void Talk::RecvCharQuestQstList(PacketReader in) {
    const auto quest = in.u32();
    const auto text = in.text(20);
    m_game.world.log.Print("RECV::P_CHAR_QUEST_QST_LIST questnum %d menu %s menu num %d", quest,
                           GameText{text}, m_rows.size());
    if (!IsAnswering()) return; // the player no longer wants to talk, or is with somebody else
    if (m_rows.empty() && partner().type != NoServices) AddOwnServices();
    if (m_rows.size() < MostRows) m_rows.push_back({quest, text});
}

// After a late answer, or one that never came, the person is asked once more.
void Talk::RecvCharQuestQstListEnd() {
    const bool answers = IsAnswering();
    m_menu.Take();
    if (m_state != State::Asked) return;
    if (!answers) return SendClick();
    if (m_rows.empty()) AddOwnServices();
    if (m_rows.empty()) return close_npc_dialog();
    OpenMenu();
}

// The server starts a conversation that needs no person, so it also continues when the hero walks away.
void Talk::RecvCharQuestQstTrigger(PacketReader in) {
    m_menu.Take();
    CloseMenu();
    m_state = State::Served;
    m_id = NoCharacter;
    m_quest = in.u32();
}

void Talk::OpenMenu() {
    const char_type* npc = m_game.world.characters.find_char_index(m_id);
    if (!npc) return close_npc_dialog(); // the person has left
    NpcMenu::Choices choices{
        .rows = {}, .onChoose = [this](int row) { Choose(row); }, .onLeave = [this] { Leave(); }};
    for (const MenuRow& row : m_rows) choices.rows.push_back(row.text);
    auto& windows = m_game.ui.windows;
    windows.AddWindow(std::make_shared<NpcMenu>(m_game.ui, npc->screen(), choices));
    windows.ShowWindow(1, NpcMenu::Id);
    m_state = State::Choosing;
}

void Talk::Choose(int row) {
    const MenuRow chosen = At(m_rows, row);
    CloseMenu();
    if (!chosen.quest) return Serve(row + 1);
    m_state = State::Served;
    const std::uint32_t quest = m_quest = *chosen.quest;
    OnChosen(quest);
    for (const auto& [first, last, id, mode] : Openings)
        if (first <= quest && quest <= last)
            m_game.ui.windows.ShowWindow(mode + static_cast<int>(quest - first), id);
    AwaitAnswer();
    m_game.net.game().Send(PacketWriter{85, 3}.u32(quest));
}

std::optional<Point> Talk::FindRow(std::uint32_t quest) const {
    const auto menu = m_game.ui.windows.GetWindow(NpcMenu::Id);
    const auto row = std::ranges::find(m_rows, quest, &MenuRow::quest);
    if (!menu || row == m_rows.end()) return {};
    const button_type& button = menu->Button("Row%d", static_cast<int>(row - m_rows.begin()));
    return button.area().origin() + Point{button.size.width / 2, button.size.height / 2};
}

void Talk::SendCharQuestSub1() { m_game.net.game().Send({85, 1}); }

void Talk::Leave() {
    SendCharQuestSub1();
    End(true);
}

// Windows that the conversation has opened stay open.
void Talk::End(bool heard) {
    CloseMenu();
    if (!IsBusy()) m_state = State::Alone;
    OnEnd(heard);
}

void Talk::CloseMenu() {
    m_rows.clear();
    m_game.ui.windows.ShowWindow(0, NpcMenu::Id);
    m_game.ui.windows.RemoveWindow(NpcMenu::Id);
    if (m_state != State::Served) m_state = State::Alone;
}

// The server opens a window instead of a conversation.
void Talk::RecvWindowNew(PacketReader in) {
    const int id = in.u16(), mode = in.u16();
    const auto message = in.u32();
    const auto before = m_state;
    if (before == State::Asked) m_menu.Take();
    Leave();
    if (mode != 0 && !m_game.world.choice.Arrives()) return;
    if (before != State::Alone) m_state = State::Served; // and it closes together with the conversation
    if (const auto shown = m_game.ui.windows.GetWindow(id); shown && message != 0) shown->message = message;
    m_game.ui.windows.ShowWindow(mode, id);
}

bool Talk::IsBusy() const {
    return m_state == State::Waiting || m_state == State::Asked || m_state == State::Choosing ||
           (m_state == State::Served && m_game.ui.windows.IsAnyOpen(ClosedByTalk));
}

void Talk::close_npc_dialog() {
    OnEnd(false);
    if (m_state == State::Alone) return;
    m_state = State::Alone;
    CloseMenu();
    auto& windows = m_game.ui.windows;
    windows.Close(ClosedByTalk);
    // These close with it, although the conversation also goes on without them.
    for (const int id : {WindowId::PartySystem, WindowId::OthersEquipView}) windows.ShowWindow(0, id);
    m_game.places.transients.Run(TransientPlace::UnionPanels);
}

// The bag is blocked during conversations in a training centre, and while charms are being chosen.
bool Talk::HoldsBag(const MouseInput& press) const {
    constexpr std::array centres{787, 788, 924};
    const auto& windows = m_game.ui.windows;
    const auto isOver = [&](int id) {
        const auto bag = windows.GetWindow(id);
        return bag && bag->HitTestOpen(press.at);
    };
    if (!IsBusy()) return false;
    return windows.IsShown(WindowId::CharmsEffectManagementUI) ||
           (std::ranges::count(centres, m_game.world.zones.number()) > 0 &&
            (isOver(WindowId::Inventory) || isOver(WindowId::AccessoryRing)));
}

void Talk::Update() {
    if (m_state == State::Waiting) AskForMenu();
    if (m_state == State::Choosing && !m_game.world.characters.find_char_index(m_id))
        Leave(); // the person has gone
    const bool busy = IsBusy();
    if (busy == (m_lock != nullptr)) return;
    m_lock =
        busy ? m_game.ui.held.Buttons({BarButtonId::HeroInfo, BarButtonId::CloseHeroInfo}, ButtonLock::Inert)
             : nullptr;
}
