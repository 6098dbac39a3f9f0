/*
 * Carries one piece of work from its request to its end, with m_work filled as long as it lasts. A
 * click sends a request, and the server's ready packet starts the work, with or without such a
 * click. Update reports once when the given time is over, and the end packet puts the hero to
 * rest. Steps, arrival, death or a change of tool stop the work earlier, without a packet to the
 * server.
 */
#include "LifeSkills/LifeSkills.h"

#include "Play/PlayController.h"
#include "World/Items/WornItems.h"

namespace {

constexpr ItemSpot ToolSlot{ItemContainer::Worn, 4};

// Costumes have no pictures for these kinds of work.
bool IsSeenPlainly(int type) {
    const auto skill = static_cast<LifeSkill>(type);
    return skill == LifeSkill::Fishing || skill == LifeSkill::Farming || skill == LifeSkill::Herbs ||
           skill == LifeSkill::Felling;
}

} // namespace

LifeSkills::LifeSkills(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    m_packets.Attach({
        {143, 1, &LifeSkills::RecvLifeReady},
        {143, 2, [](LifeSkills&) {}}, // the result arrives as an item
        {143, 3, &LifeSkills::RecvLifeEnd},
    });
    m_places.Attach({
        {MovePlace::LifeSkills, &LifeSkills::Update},
        {ResetPlace::LifeSkills, &LifeSkills::Stop},
    });
    auto& controller = game.controller;
    m_hooks = {
        controller.attack.places.Add(AttackPlace::LifeSkill,
                                     [this](const AttackWish& wish) { return TakeClick(wish); }),
        controller.steps.Add(HeroStep::ActionTarget, [this](HeroFrame& frame) { LeaveAlone(frame); }),
        controller.steps.Add(HeroStep::CloseWindows,
                             [this](const HeroFrame& frame) {
                                 if (frame.steps) Stop();
                             }),
        game.world.ask.worksAtTrade.Add([this] { return m_work.has_value(); }),
        game.world.OnArrived.Add([this] { Stop(); }),
        game.world.OnDeath.Add([this] { Stop(); }),
        game.world.items.OnChange.Add([this] {
            // This runs at changes of any items, so the tool's id is compared with the one noted
            // at the start. A second tool of the same kind has another id and stops the work too.
            if (m_work && m_work->tool != m_game.world.items[ToolSlot].id) Stop();
        }),
    };
}

const LifeTool* LifeSkills::tool() const { return FindLifeTool(m_game.world.items[ToolSlot].serial); }

// The hero only walks to objects that the tool can't work on.
void LifeSkills::LeaveAlone(HeroFrame& frame) const {
    const int zone = frame.zone.number();
    if (!frame.target || !IsWorkplace(zone)) return;
    const LifeTool* needed = FindToolFor(zone, frame.target->identity.proto);
    // Tools are compared by address, so both lookups have to return entries of the same table.
    // Without a tool in hand the target is never hostile; with one, it stays so if it needs this
    // tool or none is known for it.
    if (!tool() || (needed && needed != tool())) frame.hostile = false;
}

bool LifeSkills::TakeClick(const AttackWish& wish) {
    // Stops, skills and clicks outside a workplace are left to others. Every other click counts as
    // taken, even when the tool is missing or its work doesn't begin with a click and nothing is
    // sent.
    if (wish.use == AttackUse::Stop || wish.skill || !IsWorkplace(m_game.world.zones.number())) return false;
    if (const LifeTool* held = tool(); held && BeginsWithClick(held->skill)) {
        SendLifeReady(static_cast<int>(held->skill), wish.target);
        m_game.world.sounds.SetWorkedObject(wish.target);
    }
    return true;
}

void LifeSkills::SendLifeReady(int type, std::uint32_t target) {
    m_game.world.log.Print("SEND:P_LIFE_READY Type %d Target %d", type, target);
    m_game.net.game().Send(PacketWriter{143, 1}.u8(type).u32(target));
}

void LifeSkills::SendLifeResult(int type) {
    m_game.world.log.Print("SEND:P_LIFE_RESULT Type %d", type);
    m_game.net.game().Send(PacketWriter{143, 2}.u8(type));
}

void LifeSkills::Update() {
    // With a start at 5000 and a check time of 3000, the report goes out in the first update from
    // 8000 on. The work itself remains until the server ends it, and the checked flag prevents a
    // second report.
    if (!m_work || m_work->checked || m_game.world.now() < m_work->since + m_work->checkTime) return;
    m_work->checked = true;
    SendLifeResult(m_work->type);
}

void LifeSkills::RecvLifeReady(PacketReader in) {
    const int type = in.u8(), state = in.u8();
    const auto checkTime = in.u32();
    World& world = m_game.world;
    world.log.Print("RECV:P_LIFE_READY State %d Type %d CheckTime %d", state, type, checkTime);
    // State 0 means that there is no work, and whatever was going on is ended. Any other state
    // starts it and replaces earlier work, including its checked flag.
    if (state == 0) {
        Rest();
        // The hero drops the tool when marked as a murderer.
        if (world.hero().identity.pk_level > 0) TakeOff(world, m_game.itemRequests, ToolSlot);
        return;
    }
    m_work = {.type = type, .since = world.now(), .checkTime = checkTime, .tool = world.items[ToolSlot].id};
    world.hero().animation.works = IsSeenPlainly(type);
    // The hook locks the three skill buttons for as long as it is held; Stop lets go of it.
    m_skills = m_game.ui.held.Buttons({"WellPaper::MainF2", "WellPaper::MainF3", "WellPaper::MainF4"},
                                      ButtonLock::Inert);
}

void LifeSkills::RecvLifeEnd(PacketReader in) {
    const int type = in.u8();
    m_game.world.log.Print("RECV:P_LIFE_END Type %d", type);
    auto& look = m_game.world.hero().animation;
    const auto skill = static_cast<LifeSkill>(type);
    // For these two kinds the attack animation has to be undone as well, or the hero would go on
    // swinging. If he is already doing something else, his action is left alone.
    if (skill == LifeSkill::Gathering || skill == LifeSkill::Mining) {
        look.attack_kind = 0;
        if (look.action == Action::Attacking) look.BeginToStand(m_game.world.now());
    }
    Rest();
}

// Also called when no work is going on, so each step must do no harm when repeated.
void LifeSkills::Stop() {
    m_work.reset();
    m_skills = nullptr;
    m_game.world.hero().animation.works = false;
}

// The hero stays in front of the object and can start again.
void LifeSkills::Rest() {
    Stop();
    const auto& plan = m_game.controller.plan();
    auto& look = m_game.world.hero().animation;
    // Only a hero who still has a target to fight at a workplace goes from fighting back to idle.
    // In other cases his phase belongs to something else and isn't touched.
    if (plan.fights && look.phase == Phase::Fighting && IsWorkplace(m_game.world.zones.number()))
        look.phase = Phase::Idle;
}
