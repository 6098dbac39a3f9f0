/*
 * Turns the server's weather messages into events of the world and remembers whether the weather
 * is celebrated. With sub 0 a byte carries the order; with the other subs the sub itself is the
 * order, and neither the flag nor OnPetals is involved.
 */
#include "World/Weather.h"

#include "World/Sky/Sky.h"

Weather::Weather(World& world, CFenNetMngr& net, const ClientState& state)
    : m_world{world}, m_log{net.log()}, m_state{state}, m_packets{net.game(), *this},
      m_answer{world.ask.celebratedWeather.Add([this] { return m_celebrated; })} {
    m_packets.Attach({{123, 0, &Weather::RecvWeather}});
    for (const int order : {1, 2, 3, 4, 11, 21, 22}) m_packets.Attach({{123, order, &Weather::RecvOrder}});
}

void Weather::RecvWeather(PacketReader in) {
    constexpr int celebrated = 0x80, storm = 11;
    // The top bit is the flag and the rest the order: 0x83 means celebrated, with order 3.
    const int value = in.u8();
    m_celebrated = value & celebrated;
    int order = value & ~celebrated;
    m_log.Print("RECV::P_WEATHER cmd %d (1:맑음 2:구름 3:비 4:비그침 11:천둥 21:결혼시작 22:결혼끝)", order);
    if (m_state.ScreenState == Screen::EnteringWorld) {
        m_world.OnEntered();
        if (m_world.ask.beginsPrologue()) {
            order = storm;
            m_log.Print("프롤로그 날씨 변경 %d", order);
        }
    }
    m_world.OnWeather(order);
    m_world.OnPetals(order == Sky::Clear);
}
