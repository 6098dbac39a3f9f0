/*
 * Sends the hero's steps, turns and zone requests to the server and carries out its move orders. A
 * zone request does not move the hero by itself: that happens when packet 12/0 arrives, which may
 * also name the current zone. The entry number of the last successful arrival goes out with the
 * next request.
 */
#include "World/HeroTravel.h"

#include "Network/ErrorReports.h"
#include "World/Wounds.h"

HeroTravel::HeroTravel(World& world, CFenNetMngr& net)
    : m_world{world}, m_net{net}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {12, 0, &HeroTravel::RecvCharMoveZone},
        {35, 0, [](HeroTravel& travel, PacketReader in) { travel.m_world.soundMode = in.u8(); }},
    });
}

void HeroTravel::SendOcharMove(Cell from, Cell to, int direction) {
    m_net.game().Send(PacketWriter{11, 0}.u16(from.x).u16(from.y).u16(to.x).u16(to.y).u8(direction));
}

void HeroTravel::SendOcharDir(int direction) { m_net.game().Send(PacketWriter{40, 0}.u8(direction)); }

void HeroTravel::SendCharMoveZone(Cell at, int zone) {
    m_world.log.Print("SEND::P_CHAR_MOVE_ZONE zone: %d, x: %d, y: %d", zone, at.x, at.y);
    m_world.BeginTurn(); // what the player has asked for before has nothing to do with the next place
    m_net.game().Send(PacketWriter{12, 0}.u16(at.x).u16(at.y).u16(zone).u16(m_entry));
}

void HeroTravel::RecvCharMoveZone(PacketReader in) {
    const Cell at{in.u16(), in.u16()};
    const int zone = in.u16();
    const auto entry = in.u32();
    for (XLog* log : {&m_world.log, &m_net.networkLog()})
        log->Print("존번호 %d, X = %d, Y = %d", zone, at.x, at.y);
    // Listeners run before ChangeZone, while the old zone is still the current one. A move within
    // the same zone does not notify them.
    if (zone != m_world.zones.number()) OnDeparture(zone);
    // When loading fails, the hero's cell and the entry number stay as they were, and no arrival
    // message goes out.
    if (!ChangeZone(zone)) return SendUserZoneCheck(m_net, zone);

    m_entry = entry;
    if (m_world.hero().animation.action == Action::Dying) RiseAgain(m_world.hero(), m_world.now());
    set_char_position(m_world.hero(), at);
    m_world.view.arrived = m_world.now();
    m_world.view.camera = CellOrigin(at) - HeroOnScreen;
    m_world.OnArrived();
    m_world.log.Write("SEND::P_CHAR_TELEPORT_DONE");
    m_net.game().Send(PacketWriter{97, 3});
}

void set_char_position(char_type& character, Cell at) {
    // Saved first because the reset below wipes it. A temporary speed is lost: base 5 with speed 8
    // ends as 5 for both.
    const int speed = character.motion.base_speed;
    character.motion = {};
    character.motion.StandOn(at);
    character.motion.speed = character.motion.base_speed = speed;
    character.effect_target = 0;
    character.trail.reset();
    character.fade.In();
}
